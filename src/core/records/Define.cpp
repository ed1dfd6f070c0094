/*
 * Fills the tables that describe enumerations, records and the kinds of a base class, on behalf of
 * the templates in Define.h. Names of values are cut out of compiler text and stay views into it,
 * while members are appended one by one and named after they were added.
 */
#include "core/records/Define.h"

namespace game::detail {

void collectNames(std::vector<EnumNames::Entry>& into, std::string_view text, int64_t first, size_t count) {
    // The list stands in braces or, from some compilers, in angle brackets.
    const bool braces = text.find("= <") == std::string_view::npos;
    text.remove_prefix(text.rfind(braces ? "= {" : "= <") + 3);
    text = text.substr(0, braces ? std::min(text.find("};"), text.find("}]")) : text.rfind(">]"));
    for (size_t i = 0; i < count; ++i) {
        const std::string_view item = text.substr(0, text.find(", "));
        // The last item has no separator behind it, hence the limit to what is left.
        text.remove_prefix(std::min(text.size(), item.size() + 2));
        // A value without a name is written as a number behind its type in parentheses.
        const std::string_view name = item.substr(item.rfind("::") + 2);
        if (name.find(')') == std::string_view::npos) into.push_back({first + int64_t(i), name});
    }
}

// The reference holds only until another member is added, which may move them.
MemberInfo& addMember(RecordInfo& record, const TypeInfo& type, size_t offset) {
    MemberInfo& member = record.Members.emplace_back();
    member.Type = &type;
    member.Offset = offset;
    return member;
}

void addBase(RecordInfo& record, const RecordInfo& base, size_t offset) {
    for (MemberInfo member : base.Members) {
        // Counts from the derived class: offset 8 in a base that starts at 16 becomes 24.
        member.Offset += offset;
        record.Members.push_back(std::move(member));
    }
}

void addKind(KindList& kinds, std::string_view nameSpace, const TypeInfo& type, int tag, ptrdiff_t offset) {
    std::string name(nameSpace);
    if (!name.empty()) name += '.';
    name += type.Name;
    kinds.Items.push_back({std::move(name), &type, tag, offset});
}

void nameMember(RecordInfo& record, std::string_view name) {
    record.Members.back().Name = name;
}

void keep(const TypeInfo& (*)()) {}

}  // namespace game::detail
