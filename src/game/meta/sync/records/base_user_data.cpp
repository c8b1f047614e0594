#include "game/meta/sync/records/base_user_data.h"

#include "engine/core/json/json_record.h"
#include "engine/core/stack_trace.h"
#include "game/board/storage/serialize_helper.h"
#include "game/meta/economy/analytics/colored_debugger.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

namespace game {
namespace {

using engine::JsonValue;

const JsonValue& MemberOf(const JsonValue& record, std::string_view name) {
    const JsonValue* const member = record.Find(name);
    if (!member) throw std::logic_error(fmt::format("the record has no member {}", name));
    return *member;
}

}  // namespace

std::string UserData::ToJsonStr() const {
    return SerializeHelper::Serialize(*this).value_or("");
}

void UserData::Fields(engine::JsonFields& fields) {
    Members(fields);
    fields.Derived("Key", Key());
    fields.Derived("ConverterKey", ConverterKey());
    fields.Derived("Index", Index());
}

// With its nulls, so that two records of a kind always have the same members.
JsonValue UserData::MembersAsJson() const {
    engine::JsonFields fields{engine::JsonStyle()};
    const_cast<UserData*>(this)->Members(fields);
    return fields.TakeWritten();
}

std::string UserData::Content() const {
    const std::vector<std::string_view> readings = Readings();
    const JsonValue members = MembersAsJson();
    std::string text;
    for (const auto& [name, value] : members.Members()) {
        if (std::ranges::count(readings, name) == 0) text += value.ToText() + '\n';
    }
    return text;
}

std::string UserData::TextOf(Names names) const {
    const JsonValue members = MembersAsJson();
    std::string text;
    for (std::string_view name : names)
        text += MemberOf(members, name).ToText();
    return text;
}

bool UserData::EqualInAll(const UserData& other) const {
    const JsonValue mine = MembersAsJson(), theirs = other.MembersAsJson();
    return std::ranges::all_of(mine.Members(), [&](const auto& member) {
        const auto& [name, value] = member;
        return EqualIn(mine, theirs, {name});
    });
}

bool UserData::EqualIn(const UserData& other, Names names) const {
    return EqualIn(MembersAsJson(), other.MembersAsJson(), names);
}

bool UserData::EqualIn(const JsonValue& a, const JsonValue& b, Names names) const {
    return std::ranges::all_of(names, [&](std::string_view name) {
        return EqualValues(MemberOf(a, name), MemberOf(b, name), name);
    });
}

void UserData::LogNotEqual(std::string_view nameOfMember) const {
    ColoredDebugger::Log(fmt::format("Imprinta Custom Data {} Compare :: not equal {}",
                                     engine::NameOf(typeid(*this)), nameOfMember),
                         foundation::DebugColor::Cyan);
}

}  // namespace game
