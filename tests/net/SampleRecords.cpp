/*
 * Gives every kind of type a sample value, guided only by its type information. Fill writes simple
 * values itself and passes records, pointers and tables to the other methods, which call Fill
 * again for what is inside. All of them draw from the counter _next, which makes the values
 * distinct, while _document and _linkDepth carry the state of nested links.
 */
#include "tests/net/SampleRecords.h"

#include <cstring>

#include "core/records/Record.h"

namespace game {

// The memory must already hold a constructed object of the type, because text is assigned to and
// containers are grown in place.
void SampleFiller::Fill(const TypeInfo& type, void* at) {
    const int number = _next++;
    const auto set = [&](const auto& value) { std::memcpy(at, &value, sizeof value); };
    switch (type.Kind) {
        case TypeKind::Bool:
            return set(true);
        case TypeKind::Integer:
            StoreInteger(type, at, number);
            return;
        case TypeKind::Enumeration: {
            const auto values = type.Names().All();
            // The first entry is never chosen, so the enumeration needs at least two. With 4
            // entries and number 7 the index is 1 + 7 % 3 = 2.
            StoreInteger(type, at, values[1 + size_t(number) % (values.size() - 1)].Value);
            return;
        }
        case TypeKind::Float:
            return set(float(number) + 0.25f);
        case TypeKind::Double:
            return set(number + 0.1);
        case TypeKind::Guid: {
            char text[40];
            std::snprintf(text, sizeof text, "0f8fad5b-d9cb-469f-a165-%012d", number);
            return set(*Guid::Parse(text));
        }
        case TypeKind::Date:
            return set(DateTime::FromUnix(1'700'000'000 + number));
        case TypeKind::Duration:
            return set(Duration::Seconds(number));
        case TypeKind::Decimal:
            return set(*Decimal::Parse(std::to_string(number)));
        case TypeKind::Text:
            *static_cast<std::string*>(at) = "text " + std::to_string(number);
            return;
        case TypeKind::Record:
            return FillRecord(type, at);
        case TypeKind::Optional:
            return Fill(*type.Element, type.Optional->Fill(at));
        case TypeKind::Shared:
        case TypeKind::Link:
            return FillPointer(type, at);
        case TypeKind::List:
            return Fill(*type.Element, type.List->Grow(at, 1));
        case TypeKind::Table:
            return FillTable(type, at);
    }
}

void SampleFiller::FillRecord(const TypeInfo& type, void* at) {
    for (const MemberInfo& member : type.Record().Members) {
        // Members with an Access of their own are passed over.
        if (!member.Access) Fill(*member.Type, member.At(at));
    }
}

void SampleFiller::FillPointer(const TypeInfo& type, void* at) {
    const TypeInfo& base = *type.Element;
    // A base that can't be constructed is represented by the last of its kinds.
    const KindInfo* kind = base.Construct ? nullptr : &base.Kinds->Items.back();
    const TypeInfo& made = kind ? *kind->Type : base;
    const ptrdiff_t offset = kind ? kind->Offset : 0;
    if (type.Kind == TypeKind::Shared) {
        const std::shared_ptr<void> owner = MakeShared(made);
        Fill(made, owner.get());
        // Fill works on the whole object, but the pointer must point at its base part, which may
        // begin at an offset.
        type.Pointer->Set(at, static_cast<std::byte*>(owner.get()) + offset, owner, nullptr);
        return;
    }
    // Resources refer to one another, so the links have to end somewhere.
    if (_linkDepth > 3) return;
    // Four links may be nested; a fifth stays unset.
    ++_linkDepth;
    std::unique_ptr<LinkedDocument> begun;
    // Only the outermost link begins a document, and the links inside it make their records in the
    // same one.
    if (!_document) {
        begun = std::make_unique<LinkedDocument>();
        _document = begun.get();
    }
    void* record = _document->Make(made);
    {
        const LinkedDocument::Opened open(*_document);
        Fill(made, record);
    }
    type.Pointer->Set(at, static_cast<std::byte*>(record) + offset, nullptr, _document);
    if (begun.release()) _document = nullptr;  // the link keeps it now
    --_linkDepth;
}

void SampleFiller::FillTable(const TypeInfo& type, void* at) {
    KeyBuffer key;
    const int number = _next++;
    std::string text = std::to_string(number);
    if (type.Key->Names) text = type.Key->Names().All()[size_t(number) % type.Key->Names().All().size()].Name;
    // Only the first digit is used, to keep the last group at 12 characters: number 12 ends in 1.
    // One entry per table means that keys can't collide.
    if (type.Key->Kind == TypeKind::Guid) text = "0f8fad5b-d9cb-469f-a165-00000000000" + text.substr(0, 1);
    key.Parse(*type.Key, text);
    Fill(*type.Element, type.Table->Put(at, key.Get()));
}

}  // namespace game
