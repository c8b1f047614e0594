/*
 * Checks the layers that keep typed values by key: a recorder over the engine's preferences, a
 * document that also tracks its keys and version, and a document held in memory. Values are read
 * back with a default for what is absent or doesn't fit. The version counts the calls of SaveAll
 * and travels with the values when a document is turned into JSON and back.
 */
#include "foundation/settings/recorder.h"

#include "foundation/settings/document.h"

#include <gmock/gmock.h>

namespace foundation {
namespace {

using namespace std::chrono_literals;
using engine::DateTime;
using Shelf = std::map<std::string, int>;

TEST(PrefsRecorderTest, KeepsEveryTypeAndReadsItBack) {
    engine::Preferences store;
    PrefsRecorder recorder;
    recorder.Set("flag", true);
    recorder.Set("time", DateTime(2024y / 3 / 5, 7h + 8min + 9s + 4ms));
    recorder.Set("shelf", Shelf{{"bread", 2}});
    recorder.Set("name", std::string("null"));
    // A const char* converts to bool implicitly, so reading the text back shows that the literal
    // was taken as a string.
    recorder.Set("literal", "rye");
    EXPECT_EQ(recorder.Get("literal", std::string()), "rye");
    EXPECT_EQ(store.GetInt("flag"), 1);
    EXPECT_EQ(store.GetString("time"), "2024-03-05 07:08:09");
    EXPECT_TRUE(recorder.Get("flag", false));
    EXPECT_EQ(recorder.Get("time", DateTime()), DateTime(2024y / 3 / 5, 7h + 8min + 9s));
    EXPECT_EQ(recorder.Get("shelf", Shelf()), (Shelf{{"bread", 2}}));
    EXPECT_EQ(recorder.Get("name", std::string()), "null");
}

TEST(PrefsRecorderTest, WhatDoesNotFitGivesTheDefault) {
    engine::Preferences store;
    const PrefsRecorder recorder;
    store.SetInt("flag", 2);
    // This is the month-first form that DateTimePrefs writes; the recorder writes the year first
    // and doesn't read the other.
    store.SetString("time", "03/05/2024 07:08:09");
    store.SetString("shelf", "bread");
    // The stored 2 reads as false although the default is true, so this case doesn't fall back.
    EXPECT_FALSE(recorder.Get("flag", true));
    EXPECT_EQ(recorder.Get("time", DateTime(2000y / 1 / 1)), DateTime(2000y / 1 / 1));
    EXPECT_EQ(recorder.Get("shelf", Shelf{{"cake", 1}}), (Shelf{{"cake", 1}}));
    EXPECT_EQ(recorder.Get("shelf", 7), 7);
    EXPECT_EQ(recorder.Get("absent", 7), 7);
}

TEST(PrefsRecorderTest, WhatCannotBeStoredIsRefused) {
    struct Unsound {
        engine::JsonValue ToJson() const { throw std::runtime_error("no recipe"); }
        static Unsound FromJson(const engine::JsonValue&) { return {}; }
    };
    engine::Preferences store;
    PrefsRecorder recorder;
    EXPECT_TRUE(recorder.Set("shelf", Shelf{{"bread", 2}}));
    // The exception from ToJson comes back as false, and the shelf stored before stays.
    EXPECT_FALSE(recorder.Set("shelf", Unsound()));
    EXPECT_EQ(recorder.Get("shelf", Shelf()), (Shelf{{"bread", 2}}));
}

TEST(PrefsDocumentTest, KnowsItsKeysAndHowOftenItWasSaved) {
    engine::Preferences store;
    store.SetInt("foreign", 1);
    {
        // The scope ends this document, so the next one has to find the version and the keys in
        // the store.
        PrefsDocument document("Guide_");
        document.Set("seen", 3);
        document.SaveAll();
        document.SaveAll();
    }
    PrefsDocument document("Guide_");
    EXPECT_EQ(document.Version(), 2);
    // The document's own two records count as keys and carry the prefix, while "seen" is listed as
    // it was set.
    EXPECT_THAT(document.GetKeys(), testing::UnorderedElementsAre("seen", "Guide_PrefsDocument_Version",
                                                                  "Guide_PrefsDocument_Keys"));
    document.DeleteAll();
    EXPECT_FALSE(store.HasKey("seen"));
    EXPECT_TRUE(store.HasKey("foreign"));
    // DeleteAll removed the version too, so counting starts again at 1.
    document.SaveAll();
    EXPECT_EQ(document.Version(), 1);
    EXPECT_THAT(document.GetKeys(), testing::Not(testing::Contains("seen")));
}

TEST(PrefsDocumentTest, TravelsAsJson) {
    engine::Preferences here;
    PrefsDocument document("", &here);
    document.Set("coins", 12);
    document.Set("volume", 0.5f);
    document.Set("digits", std::string("007"));
    document.Set("shelf", Shelf{{"bread", 2}});
    document.SaveAll();

    engine::Preferences there;
    const auto read = [&](std::string_view text) {
        return *DocumentJsonSerializer::Deserialize<PrefsDocument>(text, "", &there);
    };
    const PrefsDocument copy = read(DocumentJsonSerializer::Serialize(document));
    EXPECT_EQ(copy.Version(), 1);
    EXPECT_EQ(copy.Get("coins", 0), 12);
    EXPECT_EQ(copy.Get("volume", 0.f), 0.5f);
    EXPECT_EQ(copy.Get("digits", std::string()), "007");
    EXPECT_EQ(copy.Get("shelf", Shelf()), (Shelf{{"bread", 2}}));

    // The returned document is dropped, but the values land in the store that copy reads from.
    read(R"({"seen": true, "ticks": 99999999999})");
    EXPECT_TRUE(copy.Get("seen", false));
    // 99999999999 needs more than 32 bits.
    EXPECT_EQ(copy.Get("ticks", int64_t{0}), 99999999999);
    EXPECT_THROW(read("[1]"), engine::JsonError);
}

TEST(MemoryDocumentTest, TravelsAsJsonWithItsRecords) {
    struct Pantry : RecordBase<Shelf> {
        using RecordBase::RecordBase;
        std::string Key() const override { return "pantry"; }
    };
    MemoryDocument document;
    Pantry pantry(document);
    pantry.Record()["bread"] = 2;
    pantry.Save();
    document.Set("volume", 2.5f);
    document.SaveAll();
    const std::string text = DocumentJsonSerializer::Serialize(document);
    // Comparing the whole text fixes the order of the keys as well.
    EXPECT_EQ(text, R"({"pantry":{"bread":2},"volume":2.5,"MemoryDocument_Version":1})");

    const auto copy = DocumentJsonSerializer::Deserialize<MemoryDocument>(text);
    EXPECT_EQ(copy->Version(), 1);
    EXPECT_EQ(Pantry(*copy).Record(), (Shelf{{"bread", 2}}));
    // Read as an int, 2.5 is cut to 2; read as text, it gives the default.
    EXPECT_EQ(copy->Get("volume", 0), 2);
    EXPECT_EQ(copy->Get("volume", std::string("no text")), "no text");
    // Empty text and a JSON null give a null pointer, so callers have to check before use.
    EXPECT_EQ(DocumentJsonSerializer::Deserialize<MemoryDocument>(""), nullptr);
    EXPECT_EQ(DocumentJsonSerializer::Deserialize<MemoryDocument>("null"), nullptr);
}

}  // namespace
}  // namespace foundation
