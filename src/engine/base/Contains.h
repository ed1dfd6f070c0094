#pragma once

#include <algorithm>
#include <functional>

namespace engine {

// Whether the list has the value, or an entry with such a member.
template <class Member = std::identity>
bool Contains(const auto& list, const auto& value, Member member = {}) {
    return std::ranges::find(list, value, member) != std::ranges::end(list);
}

}  // namespace engine
