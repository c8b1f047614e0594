/*
 * Looks members up by name and kind together. Require builds on Find and turns its null into an
 * exception.
 */
#include "platform/utilities/object_ext.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

namespace platform {

const MemberTable::Member* MemberTable::Find(std::string_view name, MemberKind kind) const {
    const auto found = std::ranges::find_if(
        members, [&](const Member& member) { return member.name == name && member.kind == kind; });
    // Points into the table's own vector, so it holds only while the table lives and gains no
    // members.
    return found == members.end() ? nullptr : &*found;
}

const MemberTable::Member& MemberTable::Require(std::string_view name, MemberKind kind) const {
    if (const Member* const found = Find(name, kind)) return *found;
    throw std::invalid_argument(
        fmt::format("there is no {} \"{}\"", kind == MemberKind::Property ? "property" : "field", name));
}

}  // namespace platform
