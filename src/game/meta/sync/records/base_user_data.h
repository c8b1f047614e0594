#pragma once

#include "game/meta/sync/records/sync_keys.h"
#include "game/meta/sync/records/time_stamp.h"
#include "platform/cloud_save/data_converter.h"

#include <initializer_list>
#include <string_view>
#include <vector>

namespace engine {
class JsonFields;
}

namespace game {

// What all of the game's synced records can do. Each comparison stops at the first member that differs, and
// logs its name.
class UserData : public platform::imprinta::DataObjectBase {
public:
    // Empty, and reported, when the record refuses.
    std::string ToJsonStr() const final;
    std::string Content() const final;
    void Fields(engine::JsonFields& fields);
    // By its kind's own measure. Records of two kinds are never equal.
    virtual bool IsEqualTo(const UserData& other) const = 0;

protected:
    using Names = std::initializer_list<std::string_view>;

    // The one list of them, for writing, reading and comparing.
    virtual void Members(engine::JsonFields& fields) = 0;
    // Those that tell when a timer was last looked after: reading them changes them.
    virtual std::vector<std::string_view> Readings() const { return {}; }

    std::string TextOf(Names names) const;

    bool EqualInAll(const UserData& other) const;
    bool EqualIn(const UserData& other, Names names) const;
    // For the members of a nested record.
    bool EqualIn(const engine::JsonValue& a, const engine::JsonValue& b, Names names) const;
    template <typename Value>
    bool EqualValues(const Value& a, const Value& b, std::string_view nameOfMember) const {
        if (a != b) LogNotEqual(nameOfMember);
        return a == b;
    }

private:
    engine::JsonValue MembersAsJson() const;
    void LogNotEqual(std::string_view nameOfMember) const;
};

// T is the record itself. It names its key as `Kind`, and holds copies: nothing in it is a feature's own.
template <typename T>
class BaseUserData : public UserData {
public:
    // Whether the player would find the two the same.
    virtual bool Equals(const T& other) const { return EqualInAll(other); }
    bool IsEqualTo(const UserData& other) const final {
        const T* const same = dynamic_cast<const T*>(&other);
        return same && Equals(*same);
    }
};

// Of a feature whose rounds, seasons or streaks come and go by themselves. What the player earns or buys
// there shows in other records.
template <typename T>
class BaseTimedUserData : public BaseUserData<T> {
public:
    std::string PlayedPart() const override { return ""; }
};

// None also when another type stands under its key.
template <typename Record>
const Record* FindRecord(const platform::imprinta::DataObjects& records) {
    const auto found = records.find(Record::Kind);
    return found != records.end() ? dynamic_cast<const Record*>(found->second.get()) : nullptr;
}

}  // namespace game
