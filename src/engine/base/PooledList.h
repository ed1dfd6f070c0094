#pragma once

#include <cstddef>
#include <utility>
#include <vector>

namespace engine {

// A list that is needed for a moment, but over and over: it uses the memory of an earlier one, and leaves it
// to the next.
template <class T>
class PooledList : public std::vector<T> {
public:
    PooledList() {
        if (Pool().empty()) return;
        this->swap(Pool().back());
        Pool().pop_back();
    }
    explicit PooledList(size_t size) : PooledList() { this->resize(size); }
    explicit PooledList(const std::vector<T>& items) : PooledList() {
        this->assign(items.begin(), items.end());
    }
    PooledList(PooledList&&) noexcept = default;
    ~PooledList() {
        this->clear();
        if (this->capacity() > 0) Pool().push_back(std::move(*this));
    }

private:
    static std::vector<std::vector<T>>& Pool() {
        static thread_local std::vector<std::vector<T>> pool;
        return pool;
    }
};

}  // namespace engine
