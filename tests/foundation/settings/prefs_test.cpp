/*
 * Checks typed preferences against a bare engine store: how dates are written and parsed, when the
 * integer cache hides the store, and when objects fall back on a default. The typed prefs are
 * given just a key, yet what they write shows up in the fixture's store.
 */
#include "foundation/settings/prefs.h"

#include "foundation/diagnostics/singleton.h"

#include <gtest/gtest.h>

namespace foundation {
namespace {

using namespace std::chrono_literals;
using engine::DateTime;

class PrefsTest : public testing::Test {
protected:
    PrefsTest() { Singletons::Reset(); }
    // Runs before the store is destroyed, since members go after the destructor's body.
    ~PrefsTest() override { Singletons::Reset(); }

    engine::Preferences store;
};

TEST_F(PrefsTest, DatesAreKeptToTheSecond) {
    const DateTime never;
    const DateTimePrefs prefs("Opened", never);
    EXPECT_EQ(prefs.Get(), never);
    prefs.Set(DateTime(2024y / 5 / 17, 14h + 3min + 9s + 5ms));
    EXPECT_EQ(store.GetString("Opened"), "05/17/2024 14:03:09");
    EXPECT_EQ(prefs.Get(), DateTime(2024y / 5 / 17, 14h + 3min + 9s));
    prefs.Set(never);
    EXPECT_EQ(store.GetString("Opened"), "01/01/0001 00:00:00");
    EXPECT_EQ(prefs.Get(), never);
}

TEST_F(PrefsTest, ReadsTheDatesThatOthersWrote) {
    const DateTime fallback(2000y / 1 / 1);
    // Year-first texts are read as well, and slashes with the year last mean month first: 5/7/2024
    // is May 7. An impossible day, hour 24 or trailing text gives the whole fallback.
    const std::pair<const char*, DateTime> cases[] = {
        {"2024-05-17 14:03:09", DateTime(2024y / 5 / 17, 14h + 3min + 9s)},
        {"2024/05/17 14:03:09", DateTime(2024y / 5 / 17, 14h + 3min + 9s)},
        {"2024-05-17T14:03:09", DateTime(2024y / 5 / 17, 14h + 3min + 9s)},
        {"5/7/2024", DateTime(2024y / 5 / 7)},
        {"02/30/2024 00:00:00", fallback},
        {"05/17/2024 24:03:09", fallback},
        {"05/17/2024 14:03:09 soon", fallback},
        {"soon", fallback},
        {"", fallback},
    };
    for (const auto& [text, expected] : cases) {
        store.SetString("Opened", text);
        EXPECT_EQ(DateTimePrefs("Opened", fallback).Get(), expected) << text;
    }
}

TEST_F(PrefsTest, TheCacheKnowsOnlyWhatWentThroughIt) {
    const CachedIntPrefs cached("Coins");
    EXPECT_EQ(cached.Get(3), 3);
    IntPrefs("Coins").Set(5);
    // The default 3 was remembered by the first Get, so the 5 written past the cache stays hidden
    // until Clear.
    EXPECT_EQ(PrefsCacher::GetInt("Coins", 9), 3);
    PrefsCacher::Clear();
    EXPECT_EQ(cached.Get(), 5);
    cached.Set(6);
    EXPECT_EQ(store.GetInt("Coins"), 6);
    EXPECT_EQ(cached.Get(), 6);
}

TEST_F(PrefsTest, ObjectsAreReadOnceAndRemembered) {
    using Shelf = std::map<std::string, int>;
    JsonPrefs<Shelf> prefs("Shelf");
    EXPECT_EQ(prefs.Get({{"bread", 1}}), (Shelf{{"bread", 1}}));
    store.SetString("Shelf", R"({"cake": 2})");
    // Unlike in the integer cache, a default that was handed out isn't remembered.
    EXPECT_EQ(prefs.Get(), (Shelf{{"cake", 2}}));
    prefs.Set({{"pie", 3}});
    EXPECT_EQ(JsonPrefs<Shelf>("Shelf").Get(), (Shelf{{"pie", 3}}));

    // Valid JSON, but "two" is no int.
    store.SetString("Broken", R"({"cake": "two"})");
    EXPECT_EQ(JsonPrefs<Shelf>("Broken").Get({{"bread", 1}}), (Shelf{{"bread", 1}}));
}

}  // namespace
}  // namespace foundation
