#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "core/records/TypeInfo.h"

namespace game {

// Records in the binary MessagePack format, as the location editor stores scenarios. A record is the list
// of its members in the order of the description; one that may be of several kinds stands in a pair with
// the number of its kind (`Kinds` in core/records/Define.h). Operations are not stored, dates neither.

// Thrown when bytes can't be read as the wanted record. Its message quotes nothing of them.
class MessagePackError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

std::string WriteMessagePack(const void* record, const TypeInfo& type);
void ReadMessagePack(std::string_view bytes, void* record, const TypeInfo& type);

template <class T>
std::string WriteMessagePack(const T& record) {
    return WriteMessagePack(&record, typeInfo<T>());
}

template <class T>
T ReadMessagePack(std::string_view bytes) {
    T record;
    ReadMessagePack(bytes, &record, typeInfo<T>());
    return record;
}

}  // namespace game
