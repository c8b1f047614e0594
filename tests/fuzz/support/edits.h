#pragma once

#include "engine/core/json/json_record.h"
#include "engine/core/random.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace fuzz {

// One change of a reply or a stored value.
struct Edit {
    void Fields(engine::JsonFields& fields);

    // The place, then members and indices; "*" is every one of them. It leads on into a text that is JSON.
    std::vector<std::string> at;
    engine::JsonValue put{};
    bool remove = false;
};

// An input that can be read, and written by hand:
//
//     [{"at": ["stored PREMIUM_PASS_USER_DATA", "totalCount"], "put": -1},
//      {"at": ["reply hollicot/LoadItems", "result"], "remove": true}]
struct Edits {
    // None of a text that is something else.
    static Edits Parse(std::string_view text);
    std::string ToText() const;

    bool Touch(std::string_view placePrefix) const;
    // Null when it is removed. An edit of something that isn't there does nothing.
    engine::JsonValue Apply(std::string_view place, engine::JsonValue value) const;

    std::vector<Edit> list;
};

// What stands in the place of a text after an edit: another type as its JSON, and nothing for null.
std::string AsText(const engine::JsonValue& value);

// Makes up edits that are likely to hurt: extreme numbers and dates, odd texts, empty and long lists, wrong
// types, missing members. Most keep the type, since those get past the reader to where the value is used.
class Mutator {
public:
    // The sample has a member for each place, with what normally stands there.
    explicit Mutator(const engine::JsonValue& sample);

    Edits Mutate(Edits edits, unsigned seed);

private:
    struct Spot {
        std::vector<std::string> at;
        engine::JsonValue value;
    };

    void Collect(std::vector<std::string> at, const engine::JsonValue& value);
    Edit AnyEdit(const Spot& spot);
    engine::JsonValue OfSameKind(const engine::JsonValue& value);
    engine::JsonValue OddNumber(int64_t usual);
    engine::JsonValue OddList(engine::JsonArray items);
    engine::JsonValue OddObject(engine::JsonObject members);
    std::string OddText(std::string usual);
    bool OneIn(int times) { return random.Next(0, times) == 0; }
    template <typename Range>
    const auto& AnyOf(const Range& range) {
        return *(std::begin(range) + random.Next(0, static_cast<int>(std::size(range))));
    }

    std::vector<Spot> spots;
    // What stands elsewhere under the same name: other ranks, ids and kinds that exist.
    std::map<std::string, std::vector<engine::JsonValue>> namesakes;
    engine::Random random{0};
};

}  // namespace fuzz
