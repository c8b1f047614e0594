/*
 * Stores preferences, damages or blocks their file in many ways, and checks what a new object
 * reads from it. Values live in memory until Save, a pause of the application or the destructor
 * writes them, which is why many tests end one object's scope before they look at the file. A save
 * goes through a ".new" file beside the real one and keeps the former version, so a failure leaves
 * something whole to read. Reports reach the fixture through the console and must name the file or
 * entry without showing stored text.
 */
#include "engine/core/preferences.h"

#include "engine/core/application.h"
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "support/folders.h"

#include <cmath>

#include <gmock/gmock.h>

namespace engine {
namespace {

class PreferencesTest : public testing::Test {
protected:
    TemporaryFolder folder;
    // The folder "player" does not exist yet; saving has to create it.
    std::filesystem::path file = folder.Path() / "player" / "preferences.json";
    std::string reported;
    // Writes into the string declared above, which therefore outlives the subscription.
    Subscription listening =
        Console::Listen([this](ConsoleEntry, std::string_view text) { reported += text; });
};

TEST_F(PreferencesTest, KeepsValuesOfEachTypeFromRunToRun) {
    {
        Preferences preferences(file);
        // A stored 0 is not the same as no entry, so the default 7 below must not appear.
        preferences.SetInt("Coins", 0);
        preferences.SetFloat("Volume", 0.1f);
        preferences.SetFloat("Whole", 2);
        // JSON has no number for NaN, yet it has to come back as one.
        preferences.SetFloat("Strange", NAN);
        preferences.SetString("Name", "Zo\xC3\xAB \"\n");
        // The byte is not valid UTF-8; it must neither spoil the other entries nor cause a report.
        preferences.SetString("Broken", "a\xFF");
        preferences.SetInt("Gone", 1);
        preferences.DeleteKey("Gone");
    }
    const Preferences preferences(file);
    // The object made last is the current one.
    EXPECT_EQ(&Preferences::Current(), &preferences);
    EXPECT_EQ(preferences.GetInt("Coins", 7), 0);
    EXPECT_EQ(preferences.GetFloat("Volume"), 0.1f);
    EXPECT_EQ(preferences.GetFloat("Whole"), 2);
    EXPECT_TRUE(std::isnan(preferences.GetFloat("Strange")));
    EXPECT_EQ(preferences.GetString("Name"), "Zo\xC3\xAB \"\n");
    EXPECT_FALSE(preferences.HasKey("Gone"));
    // An entry of another type counts as absent and gives the default.
    EXPECT_EQ(preferences.GetInt("Name", 7), 7);
    EXPECT_EQ(reported, "");
}

TEST_F(PreferencesTest, ADamagedFileIsSetAsideAndNamed) {
    const std::string damaged = "{\n\t\"Coins\": 12,\n\t\"Name\": \"Zo";
    std::filesystem::create_directories(file.parent_path());
    ASSERT_FALSE(ReplaceFile(file, damaged));
    {
        Preferences preferences(file);
        EXPECT_FALSE(preferences.HasKey("Name"));
        preferences.SetInt("Coins", 1);
    }
    EXPECT_EQ(ReadFile(file.string() + ".damaged-1"), damaged);
    EXPECT_THAT(reported, testing::HasSubstr(file.string()));
    // The text breaks off in the third line: a tab, the name in quotes, a colon, a space and three
    // characters of the value make twelve, so the end is column 13.
    EXPECT_THAT(reported, testing::HasSubstr("line 3, column 13"));
    EXPECT_EQ(Preferences(file).GetInt("Coins"), 1);
}

TEST_F(PreferencesTest, DamageCostsOnlyTheLinesThatItHitAndShowsNoSecret) {
    {
        Preferences preferences(file);
        preferences.SetInt("Coins", 1234);
        preferences.SetString("Login", "a secret word");
        preferences.SetInt("Stars", 56);
    }
    const std::string whole = *ReadFile(file);
    // Cuts the file at each possible length, as a crash in the middle of writing might.
    for (size_t length = 0; length < whole.size(); ++length) {
        ASSERT_FALSE(ReplaceFile(file, whole.substr(0, length)));
        const Preferences cut(file);
        // The number counts only once its comma and line break are there. Without them 123 could
        // be the rest of 1234, and a wrong value is worse than none.
        EXPECT_EQ(cut.GetInt("Coins", -1), length > whole.find(",\n") + 1 ? 1234 : -1) << length;
        // Either the whole number or nothing, but never a 5.
        EXPECT_THAT(cut.GetInt("Stars", -1), testing::AnyOf(56, -1)) << length;
    }
    // Four zero bytes in the middle of the login's value; the lines before and after it stay
    // readable.
    ASSERT_FALSE(ReplaceFile(file, std::string(whole).replace(whole.find("word"), 4, 4, '\0')));
    const Preferences holed(file);
    EXPECT_EQ(holed.GetInt("Coins"), 1234);
    EXPECT_FALSE(holed.HasKey("Login"));
    EXPECT_EQ(holed.GetInt("Stars"), 56);
    EXPECT_THAT(reported, testing::Not(testing::HasSubstr("secret")));
}

TEST_F(PreferencesTest, OneBadEntryDoesNotCostTheOthers) {
    // The list is no type of preference, and the score does not fit into 32 bits.
    ASSERT_FALSE(ReplaceFile(file, R"({"Coins": 12, "Lives": [5], "Score": 99999999999})"));
    {
        const Preferences preferences(file);
        EXPECT_EQ(preferences.GetInt("Coins"), 12);
        EXPECT_FALSE(preferences.HasKey("Lives"));
        EXPECT_FALSE(preferences.HasKey("Score"));
        // Even if the game crashes now.
        EXPECT_THAT(*ReadFile(file), testing::HasSubstr("\"Coins\": 12"));
    }
    EXPECT_TRUE(std::filesystem::exists(file.string() + ".damaged-1"));
    EXPECT_THAT(reported, testing::AllOf(testing::HasSubstr("\"Lives\""), testing::HasSubstr("\"Score\"")));
}

// Rather what was stored a moment ago, whole, than nothing, or half of the latest save.
TEST_F(PreferencesTest, AFileThatIsLostIsReplacedByTheOneBeforeIt) {
    {
        Preferences preferences(file);
        preferences.SetString("Login", "secret");
        preferences.SetInt("Coins", 5);
        // This version, with 5 coins, becomes the former one when the destructor saves the 6.
        preferences.Save();
        preferences.SetInt("Coins", 6);
    }
    const std::string whole = *ReadFile(file);
    std::filesystem::remove(file);
    for (const std::string& left :
         {std::string(), std::string(500, '\0'), whole.substr(0, whole.size() - 12)}) {
        {
            const Preferences preferences(file);
            EXPECT_EQ(preferences.GetString("Login"), "secret") << left;
            EXPECT_EQ(preferences.GetInt("Coins"), 5) << left;
        }
        EXPECT_THAT(reported, testing::HasSubstr("The former ones are used"));
        EXPECT_THAT(reported, testing::Not(testing::HasSubstr("secret")));
        // Each round has to bring a report of its own.
        reported.clear();
        // The first round met no file at all; each later one meets what is written here.
        ASSERT_FALSE(ReplaceFile(file, left));
    }
}

// The system may end a paused game without a word.
TEST_F(PreferencesTest, SavesWhenThePlayerLeavesWhoeverElseFails) {
    // Its exception must not keep the preferences from hearing of the pause, and has to be
    // reported.
    const auto failing = Application::OnPause([](bool) { throw std::runtime_error("no sound card"); });
    Preferences preferences(file);
    preferences.SetInt("Coins", 5);
    Application::SetPaused(true);
    // Read while the object still lives, so it was the pause that saved and not the destructor.
    EXPECT_THAT(ReadFile(file), testing::Optional(testing::HasSubstr("\"Coins\": 5")));
    EXPECT_THAT(reported, testing::HasSubstr("no sound card"));
    // The application's state is shared by the whole process, so it is set back for the tests that
    // follow.
    Application::SetPaused(false);
}

TEST_F(PreferencesTest, ABatchIsWrittenWholeOrNotAtAll) {
    Preferences preferences(file);
    const auto grant = [&](int coins, const std::function<void()>& inBetween) {
        // While the batch lives, Save holds back. Its end writes all changes together, and an end
        // through an exception takes them back in memory too.
        const Preferences::Batch batch;
        preferences.SetInt("Coins", coins);
        preferences.Save();
        inBetween();
        preferences.SetInt("Granted", coins);
    };
    // Save has already been called at this point, but half a grant must not reach the disk.
    grant(5, [&] { EXPECT_FALSE(std::filesystem::exists(file)); });
    EXPECT_EQ(Preferences(file).GetInt("Granted"), 5);

    EXPECT_ANY_THROW(grant(9, [] { throw std::runtime_error("no such item"); }));
    // The 9 was set before the exception and is undone, both here and in the file.
    EXPECT_EQ(preferences.GetInt("Coins"), 5);
    EXPECT_EQ(Preferences(file).GetInt("Coins"), 5);

    std::filesystem::remove(file);
    // Both entries already hold 5, so nothing has changed and no file is written.
    grant(5, [] {});
    EXPECT_FALSE(std::filesystem::exists(file));
}

TEST_F(PreferencesTest, ASaveThatFailsLosesNothing) {
    Preferences preferences(file);
    preferences.SetInt("Coins", 1);
    ASSERT_TRUE(preferences.Save());
    // A folder in the way of the new file.
    const std::filesystem::path inTheWay = file.string() + ".new";
    // The inner folder keeps the one in the way from being empty, so it cannot simply be removed
    // or replaced by a file.
    std::filesystem::create_directories(inTheWay / "full");
    preferences.SetInt("Coins", 2);
    EXPECT_FALSE(preferences.Save());
    EXPECT_THAT(reported, testing::HasSubstr(file.string()));
    EXPECT_THAT(*ReadFile(file), testing::HasSubstr("\"Coins\": 1"));

    std::filesystem::remove_all(inTheWay);
    // The failed save left the change pending, so it is written without setting the value again.
    EXPECT_TRUE(preferences.Save());
    EXPECT_THAT(*ReadFile(file), testing::HasSubstr("\"Coins\": 2"));
}

TEST_F(PreferencesTest, AFullDiskTakesTheValuesIntoTheRoomThatWasKeptForThem) {
    const auto saveOnFullDisk = [this](Preferences& preferences, int coins) {
        std::filesystem::create_directories(file.parent_path());
        // Each write to /dev/full fails for lack of space. Creating the link throws if the name is
        // taken, so the second call also needs the first link to be gone.
        std::filesystem::create_symlink("/dev/full", file.string() + ".new");
        preferences.SetInt("Coins", coins);
        return preferences.Save();
    };
    Preferences preferences(file);
    // On the first save no room has been kept yet, so the values cannot be stored. The save that
    // succeeds below keeps some for the next full disk.
    EXPECT_FALSE(saveOnFullDisk(preferences, 1));
    EXPECT_EQ(preferences.LatestTrouble(), Preferences::Trouble::NoRoom);
    EXPECT_TRUE(preferences.Save());
    EXPECT_EQ(preferences.LatestTrouble(), Preferences::Trouble::None);

    EXPECT_TRUE(saveOnFullDisk(preferences, 2));
    // The save succeeded, but into the kept room, and the player can still be warned.
    EXPECT_EQ(preferences.LatestTrouble(), Preferences::Trouble::LittleRoom);
    // Read from the disk by a second object, so the 2 was really stored.
    EXPECT_EQ(Preferences(file, Preferences::Role::Apart).GetInt("Coins"), 2);
}

}  // namespace
}  // namespace engine
