#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/Game.h"
#include "core/records/Decimal.h"
#include "core/records/Enum.h"
#include "core/records/Link.h"
#include "core/records/Table.h"
#include "engine/base/Guid.h"
#include "engine/base/Math.h"
#include "engine/base/Time.h"

namespace game {

// What a record looks like as data. Saved files, messages to the server, the configuration, scenarios and
// comparisons all come from this one description:
//
//     struct DailyBonusData {
//         int Day = 0;
//         DateTime LastClaim;
//
//         static constexpr auto members() {
//             return fields<&DailyBonusData::Day, &DailyBonusData::LastClaim>;
//         }
//     };
//
// Its members are called in the data as they are here. One with another name there is given with it, and
// `describe` puts several parts together:
//
//     return describe(base<GameObject>(), fields<&Trader::Location>, &Trader::AllProposals, "Proposals");
//
// The record is then listed in one source file, which makes the code behind it (core/records/Define.h).
//
// A member can be a bool, number, text, enumeration, Guid, DateTime, Duration, Decimal, vector or colour
// of the engine, another record, an optional, a std::vector or a Table of these. A record that may be
// missing, shared or of several kinds is held by a shared_ptr, or by a Link where records refer to one
// another in circles.
//
// A member that is called like its type names it in full: `game::Duration Duration`.
//
// A member that is zero is not written, and a zero that is read is not assigned: the member keeps what the
// constructor gave it. So a member that the constructor sets and that may later be zero wants `always`.
//
// These count as members too, and `always` and `onlyRead` may also stand among `fields`:
//
//     &Delivery::IsComplete, "IsComplete"                    an operation: written, ignored on reading
//     property(&Task::Count, &Task::SetCount), "Count"       read through one operation, set by another
//     always(&Building::KeyType), "KeyType"                  written and assigned also when it is zero
//     onlyRead(&User::OldName), "OldName"                    never written
//
// And `structure` makes the record a plain value, which is left out when all of it is zero.
template <class... Parts>
constexpr auto describe(Parts... parts) {
    // Nothing is done with the parts before a source file defines the record, so that a description costs
    // next to nothing in all the others.
    return [=](auto&& take) { (take(parts), ...); };
}

namespace detail {

template <class T>
struct BasePart {};
struct StructurePart {};
template <auto... Members>
struct FieldsPart {
    constexpr void operator()(auto&& take) const { take(*this); }
};
template <class Member>
struct AlwaysPart {
    Member Place;
};
template <class Member>
struct OnlyReadPart {
    Member Place;
};
template <class Getter, class Setter>
struct PropertyPart {
    Getter Get;
    Setter Set;
};

}  // namespace detail

// Members by the names that they have in the code. A member that is renamed there is renamed in every file.
template <auto... Members>
inline constexpr detail::FieldsPart<Members...> fields;

template <class T>
constexpr detail::BasePart<T> base() {
    return {};
}
template <class Member>
constexpr detail::AlwaysPart<Member> always(Member member) {
    return {member};
}
template <class Member>
constexpr detail::OnlyReadPart<Member> onlyRead(Member member) {
    return {member};
}
template <class Getter, class Setter>
constexpr detail::PropertyPart<Getter, Setter> property(Getter getter, Setter setter) {
    return {getter, setter};
}
inline constexpr detail::StructurePart structure;

}  // namespace game
