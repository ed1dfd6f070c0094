/*
 * Places the records of a document in shared chunks of memory and destroys them together, the
 * newest first, before the chunks themselves are freed.
 */
#include "core/records/Link.h"

#include <algorithm>

#include "core/records/TypeInfo.h"

namespace game {

constexpr size_t ChunkSize = 64 * 1024;

LinkedDocument::~LinkedDocument() {
    for (auto record = _records.rbegin(); record != _records.rend(); ++record)
        record->Destroy(record->At);
}

void* LinkedDocument::Make(const TypeInfo& type) {
    void* place = Allocate(type.Size);
    type.Construct(place);
    return Keep(place, type.Destroy);
}

void* LinkedDocument::Allocate(size_t size) {
    constexpr size_t Alignment = alignof(std::max_align_t);
    size = (size + Alignment - 1) / Alignment * Alignment;
    if (size > _free) {
        // A larger record gets a chunk of its own size. What was left of the previous chunk stays
        // unused.
        _free = std::max(size, ChunkSize);
        _chunks.push_back(std::make_unique_for_overwrite<std::byte[]>(_free));
    }
    _free -= size;
    // Chunks fill from the back: with 65536 bytes free and an alignment of 16, asking for 40 takes
    // 48 and returns offset 65488.
    return _chunks.back().get() + _free;
}

void* LinkedDocument::Keep(void* record, void (*destroy)(void*)) {
    _records.push_back({record, destroy});
    return record;
}

}  // namespace game
