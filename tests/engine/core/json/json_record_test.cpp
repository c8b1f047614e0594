/*
 * Turns records into JSON text and back, and checks what happens to text that is incomplete,
 * loosely written or wrong. A record lists its members once in Fields, which serves both reading
 * and writing, so the two cannot drift apart. Player and Team together cover enums, maps, sets,
 * pointers, dates and free values. The later tests look at JsonValue alone and at dates in ISO
 * 8601.
 */
#include "engine/core/json/json_record.h"

#include "engine/core/clock.h"

#include <map>
#include <set>

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace engine {
namespace {

using namespace std::chrono_literals;

enum class Role { Guest = -1, Member, Leader = 5 };
// Found through the type of its argument. It repeats the enum's text, so a changed enumerator has
// to be changed here too.
constexpr std::string_view EnumNames(Role) {
    return "Guest = -1, Member, Leader = 5";
}

struct Player {
    std::string name;
    Role role = Role::Member;
    int score = 15;

    void Fields(JsonFields& fields) {
        // Reading throws if this member is absent, while an absent member of the other kind keeps
        // its value.
        fields.Required("name", name);
        fields("role", role);
        fields("score", score);
    }
    bool operator==(const Player&) const = default;
};

struct Team {
    // A default that is not empty, so that a member left out can be told from one set to null.
    std::optional<std::string> motto = "none yet";
    std::vector<Player> players;
    OrderedMap<std::string, int64_t> rewards;
    std::map<int, std::vector<bool>> steps;
    std::set<Role> admitted;
    std::shared_ptr<Player> founder;
    float rate = 0;
    Moment endUtc;
    JsonValue extra;
    JsonPresence mottoWas = JsonPresence::Absent;

    void Fields(JsonFields& fields) {
        const JsonPresence presence = fields("motto", motto);
        // Writing runs through here as well and must leave what was noted on reading as it is.
        if (fields.IsReading()) mottoWas = presence;
        fields("players", players);
        fields("rewards", rewards);
        fields("steps", steps);
        // Written by name in this member alone; "role" follows the options of the call.
        fields("admitted", admitted, JsonEnums::Names);
        fields("founder", founder);
        fields("rate", rate);
        fields("end", endUtc);
        fields("extra", extra);
        // Written from the other members and ignored on reading, as there is no member to put it
        // in.
        fields.Derived("Size", players.size());
    }
};

std::string ErrorOfReading(std::string_view text) {
    try {
        FromJsonText<Team>(text);
    } catch (const JsonError& error) {
        return error.what();
    }
    // Returned instead of failing here, so that the caller's comparison shows which text was
    // wrongly accepted.
    return "no error";
}

TEST(JsonRecordTest, WritesBackWhatItReadInTheSameOrderAndKinds) {
    // 9007199254740993 is 2^53 + 1, which a double cannot hold, so it survives only as an integer.
    // "z" before "a" shows that the order is kept, and 7, a role without a name, stays a number
    // among names.
    const std::string text =
        R"({"motto":"é\n","players":[{"name":"Ann","role":5,"score":3}],"rewards":{"z":9007199254740993,"a":1},)"
        R"("steps":{"-2":[true,false]},"admitted":["Guest","Leader",7],"founder":{"name":"Bo","role":0,)"
        R"("score":0},"rate":0.1,"end":"2025-03-01T12:00:00.25Z","extra":{"b":[1,1.0,"1",null],"a":{}},"Size":1})";
    const auto team = FromJsonText<Team>(text);
    EXPECT_EQ(team.players, (std::vector<Player>{{"Ann", Role::Leader, 3}}));
    EXPECT_EQ(team.endUtc, Moment(2025y / 3 / 1, 12h + 250ms));
    // Whole numbers and fractions stay different kinds, or 1.0 would be written back as 1.
    EXPECT_EQ(team.extra["b"], (JsonArray{1, 1.0, "1", nullptr}));
    // Looking up a name in a list, or in null, gives null, so lookups can be chained without
    // checks.
    EXPECT_TRUE(team.extra["b"]["no"]["such"].IsNull());
    EXPECT_EQ(ToJsonText(team), text);
}

TEST(JsonRecordTest, TellsAbsentFromNullFromEmpty) {
    const auto read = [](std::string_view text, JsonNulls nulls = JsonNulls::Write) {
        const auto team = FromJsonText<Team>(text, {.nulls = nulls});
        return std::pair(team.mottoWas, team.motto.value_or("no value"));
    };
    using testing::Pair;
    EXPECT_THAT(read("{}"), Pair(JsonPresence::Absent, "none yet"));
    EXPECT_THAT(read(R"({"motto":null,"players":null})"), Pair(JsonPresence::Null, "no value"));
    // With Omit a null on reading is noted but leaves the default alone, whereas above it emptied
    // the member.
    EXPECT_THAT(read(R"({"motto":null})", JsonNulls::Omit), Pair(JsonPresence::Null, "none yet"));
    EXPECT_THAT(read(R"({"motto":""})"), Pair(JsonPresence::Present, ""));

    // The founder is an empty pointer: written as null by default, and left out with Omit.
    EXPECT_NE(ToJson(Team()).Find("founder"), nullptr);
    EXPECT_EQ(ToJson(Team(), {.nulls = JsonNulls::Omit}).Find("founder"), nullptr);
    EXPECT_EQ(FromJsonText<std::optional<Player>>("null"), std::nullopt);
}

TEST(JsonRecordTest, ReadsWhatLaxPeersSend) {
    // An exact name wins over one that differs in case, so "NAME" is passed over, but "Role" is
    // taken as nothing fits better. Numbers and text are converted into each other, and the
    // unknown "new" is ignored.
    EXPECT_EQ(FromJsonText<Player>(R"({"NAME":"no","name":12,"Role":"leader","score":"7","new":[]})"),
              (Player{"12", Role::Leader, 7}));
    // The three bytes in front are a UTF-8 byte order mark, which is skipped. 2.0 counts as whole,
    // unlike 1.5 in the next test.
    EXPECT_EQ(FromJsonText<Player>("\xef\xbb\xbf{\"name\":\"\",\"score\":2.0}").score, 2);
    EXPECT_EQ(ToJsonText(Player{"a\xff"}, {.enums = JsonEnums::Names, .layout = JsonLayout::Indented}),
              "{\n  \"name\": \"a\uFFFD\",\n  \"role\": \"Member\",\n  \"score\": 15\n}");
}

TEST(JsonRecordTest, NamesTheMemberThatDoesNotFit) {
    const std::pair<std::string, std::string> cases[]{
        {R"({"players":[{"name":""},{"name":"","score":[]}]})",
         "players[1].score: expected a whole number, found a list"},
        {R"({"founder":{"name":"","score":3000000000}})", "founder.score: expected a number from"},
        {R"({"founder":{"name":"","score":1.5}})", "founder.score: expected a whole number"},
        {R"({"founder":{}})", "founder.name: it is missing"},
        {R"({"admitted":["King"]})", "admitted[0]: expected"},
        {R"({"steps":{"x":[]}})", "steps.x: expected a whole number"},
        {R"({"end":"2025-02-30"})", "end: expected a date"},
        {"null", "expected an object, found null"},
        {"{\n\"password\": \"secret", "line 2, column"},
        {std::string(100000, '['), "nested more than 64 deep"},
    };
    for (const auto& [text, error] : cases) {
        EXPECT_THAT(ErrorOfReading(text), testing::HasSubstr(error));
        // The text with the password breaks off inside its value; the message may give the place
        // but must not quote the content.
        EXPECT_THAT(ErrorOfReading(text), testing::Not(testing::HasSubstr("secret")));
    }
}

TEST(JsonValueTest, ReadsWhatIsLongButNothingThatGrowsOutOfAllProportion) {
    constexpr int many = 30'000;
    std::string object = "{\"first\":0", endless = "[0";
    for (int i = 0; i < many; ++i) {
        object += fmt::format(",\"{}\":{}", i, i);
        // Nine empty lists a round make 270,000 values out of three characters each, far more
        // memory than text.
        endless += ",[],[],[],[],[],[],[],[],[]";
    }
    EXPECT_THROW(JsonValue::Parse(endless + "]"), JsonError);

    // Searched from the front, its names would take many times as long.
    JsonValue read = JsonValue::Parse(object + ",\"first\":7}");
    EXPECT_EQ(read.Members().size(), many + 1);
    EXPECT_EQ(read.Members().begin()->second, 7);
    EXPECT_EQ(read["29999"], 29999);
    EXPECT_EQ(read.Members().erase("first"), 1);
    // Erasing the front member moves the others, and a lookup by name has to follow them.
    EXPECT_EQ(read["29999"], 29999);
    EXPECT_EQ(read["first"], nullptr);
    EXPECT_EQ(JsonValue::Parse(read.ToText()), read);
}

TEST(IsoDateTest, ShowsAndReadsTheClockOfAnyZone) {
    VirtualTime time{Moment()};
    time.SetTimeZone("America/St_Johns");
    const Moment noon(2025y / 1 / 10, 12h);
    // The zone is three and a half hours behind UTC, so an offset with minutes is covered, and a
    // negative one.
    EXPECT_EQ(ToIso8601(noon, DateKind::Local), "2025-01-10T08:30:00-03:30");
    EXPECT_EQ(ToIso8601(noon, DateKind::Utc, SecondFraction::Full), "2025-01-10T12:00:00.0000000Z");
    EXPECT_EQ(ParseIso8601("2025-01-10T21:00:00+09:00"), noon);
    // A nanosecond is finer than a tick and is dropped. The "Z" outweighs the kind that is passed
    // along.
    EXPECT_EQ(ParseIso8601("2025-01-10T12:00:00.000000001Z", DateKind::Local), noon);
    // Without a zone in the text the kind decides: 08:30 here is noon in UTC, and with no kind
    // given, as below, the time is read as UTC.
    EXPECT_EQ(ParseIso8601("2025-01-10 08:30", DateKind::Local), noon);
    EXPECT_EQ(ParseIso8601("2025-01-10 12:00"), noon);
    // Refused: no text, a month of one digit, hour 24, a point without digits, and a letter after
    // the date.
    for (const char* text : {"", "2025-1-10", "2025-01-10T24:00:00", "2025-01-10T12:00:00.", "2025-01-10x"})
        EXPECT_EQ(ParseIso8601(text), std::nullopt) << text;
}

}  // namespace
}  // namespace engine
