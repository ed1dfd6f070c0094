#pragma once

#include "core/records/TypeInfo.h"

namespace game {

// Whether two values are equal in all that their description names, also in what they hold and lead to.
bool EqualValues(const TypeInfo& type, const void* a, const void* b);

template <class T>
bool EqualRecords(const T& a, const T& b) {
    return EqualValues(typeInfo<T>(), &a, &b);
}

// Copies what is described; both then share what pointers lead to.
void CopyValue(const TypeInfo& type, const void* from, void* to);

// Copies shared records too. What was shared within the record is shared within the copy.
void CopyDeeply(const TypeInfo& type, const void* from, void* to);

template <class T>
T DeepCopy(const T& record) {
    T copy;
    CopyDeeply(typeInfo<T>(), &record, &copy);
    return copy;
}

}  // namespace game
