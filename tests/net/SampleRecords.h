#pragma once

#include "core/records/Link.h"
#include "core/records/TypeInfo.h"

namespace game {

// Fills a record of any type with values that are all different and none of them zero, through all that it
// holds, so that a test finds every member that gets lost.
class SampleFiller {
public:
    void Fill(const TypeInfo& type, void* at);

private:
    void FillRecord(const TypeInfo& type, void* at);
    void FillPointer(const TypeInfo& type, void* at);
    void FillTable(const TypeInfo& type, void* at);

    int _next = 1;
    int _linkDepth = 0;
    LinkedDocument* _document = nullptr;
};

template <class T>
T SampleOf() {
    T record;
    SampleFiller().Fill(typeInfo<T>(), &record);
    return record;
}

}  // namespace game
