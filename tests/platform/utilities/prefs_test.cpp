/*
 * Puts records into the preferences, through the helpers or raw, and reads them back through
 * PrefsUtil and PrefsSerializer. Raw writes stand for damaged or foreign records, which the
 * helpers would not write themselves. The fixture supplies both the preferences and the console,
 * whose entries show which failures are reported.
 */
#include "platform/utilities/prefs_serializer.h"
#include "platform/utilities/prefs_util.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

using PrefsTest = PlatformTest;

struct Score {
    int points = 0;
    void Fields(engine::JsonFields& fields) { fields("points", points); }
};
// The flag alone lets PrefsSerializer::Save take the type before HandleNonSerializable is called;
// Score, without it, is refused until then.
struct MarkedScore : Score {
    static constexpr bool isSerializable = true;
};

TEST_F(PrefsTest, TheDefaultStandsInForAnAbsentRecordButNotForADamagedOne) {
    EXPECT_EQ(PrefsUtil::GetObject<Score>("score", Score{1})->points, 1);
    PrefsUtil::SetObject("score", Score{7});
    EXPECT_EQ(preferences.GetString("score"), R"({"points":7})");
    EXPECT_EQ(PrefsUtil::GetObject<Score>("score")->points, 7);
    // An empty text is still a record, so the default of 1 must not hide it. Of the three texts
    // only the last leaves a console entry, which names the key and the field.
    for (const char* text : {"", "null", R"({"points":[]})"}) {
        preferences.SetString("score", text);
        EXPECT_FALSE(PrefsUtil::GetObject<Score>("score", Score{1})) << text;
    }
    EXPECT_THAT(console, testing::ElementsAre(testing::ContainsRegex("score.*points")));
}

TEST_F(PrefsTest, AnyStoredCountCanBeCountedOn) {
    EXPECT_EQ(PrefsUtil::GetCount("wins"), 0);
    // A stored 2147483647 must come back as at least 8 but below the maximum, as one more must
    // still be above 0. A stored -2147483647 must come back as 0 or more.
    for (const auto& [stored, least] :
         {std::pair(7, 7), std::pair(2147483647, 8), std::pair(-2147483647, 0)}) {
        preferences.SetInt("wins", stored);
        EXPECT_GE(PrefsUtil::GetCount("wins"), least);
        EXPECT_GT(PrefsUtil::GetCount("wins") + 1, 0);
    }
}

TEST_F(PrefsTest, DatesComeBackOnlyFromTheirExactForm) {
    const engine::DateTime date(2024y / 5 / 17, 14h), other(2000y / 1 / 1);
    PrefsUtil::SetDateTime("date", date + 250ms);
    // The 250 ms are gone: the record keeps whole seconds.
    EXPECT_EQ(PrefsUtil::GetDateTime("date"), date);
    // One trailing space, or a T in place of the space, is enough to make the record unreadable.
    for (const char* text : {"2024-05-17 14:00:00 ", "2024-05-17T14:00:00"}) {
        preferences.SetString("date", text);
        EXPECT_TRUE(PrefsUtil::GetDateTime("date").IsZero());
        EXPECT_EQ(PrefsUtil::GetDateTime("date", other), other);
    }
}

TEST_F(PrefsTest, SerializedObjectsComeBackAsTheirOwnTypeOnly) {
    const MarkedScore marked{{7}};
    PrefsSerializer::Save("marked", &marked);
    EXPECT_EQ(PrefsSerializer::Load<MarkedScore>("marked").points, 7);
    EXPECT_EQ(PrefsSerializer::Load<int>("absent"), 0);
    EXPECT_TRUE(console.empty());

    const Score plain{8};
    PrefsSerializer::Save("plain", &plain);
    EXPECT_FALSE(preferences.HasKey("plain"));
    PrefsSerializer::HandleNonSerializable();
    PrefsSerializer::Save("plain", &plain);
    EXPECT_EQ(PrefsSerializer::Load<Score>("plain").points, 8);
    // The record was saved as a MarkedScore, so reading it as a Score gives a fresh object with 0
    // points, although the fields are the same.
    EXPECT_EQ(PrefsSerializer::Load<Score>("marked").points, 0);
    EXPECT_EQ(PrefsSerializer::Decode<int>("no Base64"), 0);
    // The refused save, the wrong type and the text that is not Base64; the absent record above
    // left no entry.
    EXPECT_EQ(console.size(), 3u);
}

}  // namespace
}  // namespace platform
