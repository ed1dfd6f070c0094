#pragma once

#include <functional>
#include <utility>

#include "core/events/OneListener.h"
#include "core/managers/BaseHandler.h"

namespace game {

// A record that several share. Tells when another takes its place; OneGameValue tells when a value changes.
template <class T>
class DataHolder {
public:
    T& Data() { return _data; }
    const T& Data() const { return _data; }
    void SetData(T data) {
        _data = std::move(data);
        _changed.Invoke();
    }
    Listeners<>& Changed() { return _changed; }

private:
    OneListener<> _changed;
    T _data{};
};

// A handler that works on its manager's record and has the manager save it.
template <class T>
class DataHolderHandler : public BaseHandler {
public:
    DataHolderHandler(DataHolder<T>& holder, std::function<void()> saveCallback)
        : _holder(holder), _saveCallback(std::move(saveCallback)) {
        holder.Changed().Add(on<&DataHolderHandler::OnDataChanged>(this));
    }

protected:
    virtual void OnDataChanged() {}

    T& Data() const { return _holder.Data(); }
    void SaveData() {
        if (_saveCallback) _saveCallback();
    }

private:
    DataHolder<T>& _holder;
    std::function<void()> _saveCallback;
};

}  // namespace game
