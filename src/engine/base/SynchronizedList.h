#pragma once

#include <mutex>
#include <utility>
#include <vector>

namespace engine {

// A list that one thread fills and another one empties.
template <class T>
class SynchronizedList {
public:
    void Add(T item) {
        const std::lock_guard lock(_root);
        _list.push_back(std::move(item));
    }
    std::vector<T> TakeAll() {
        const std::lock_guard lock(_root);
        return std::exchange(_list, {});
    }

private:
    std::mutex _root;
    std::vector<T> _list;
};

}  // namespace engine
