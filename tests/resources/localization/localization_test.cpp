/*
 * Checks how texts and fonts are found by key and language, and who hears of a change of language.
 * The fixture writes a small text table, points the resource root at it and stores Korean as the
 * language, which Initialize then takes up. Tests that need further tables write them before the
 * first lookup, and the on-screen test follows a label through changes while it is active and
 * inactive.
 */
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/scene.h"
#include "resources/localization/locale.h"
#include "resources/localization/localized_components.h"
#include "support/folders.h"

#include <filesystem>
#include <fstream>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace resources {
namespace {

using engine::DeviceLanguage;
using testing::ElementsAre;

// Each row stands for a rule. The doubled backslash reaches the lookup as a backslash and an n,
// which becomes a line break just as [newline] does. The first "ok" wins over the second. "long"
// has four values for three languages: it can still be read, but the rows after it are not.
constexpr const char* table = R"([
    {"key": "Language", "values": ["English", "Korean", "english"]},
    {"key": "ok", "values": ["OK", "확인"]},
    {"key": "hello", "values": ["Hello\\nthere[newline]you", ""]},
    {"key": "ok", "values": ["Okay"]},
    {"key": "long", "values": ["1", "2", "3", "4"]},
    {"key": "late", "values": ["never read"]}
])";

class Listener : public ILocalizationListener {
public:
    explicit Listener(std::vector<std::pair<DeviceLanguage, DeviceLanguage>>& changes) : changes(changes) {}
    void OnChangeLanguage(DeviceLanguage from, DeviceLanguage to) override { changes.emplace_back(from, to); }

private:
    std::vector<std::pair<DeviceLanguage, DeviceLanguage>>& changes;
};

class LocalizationTest : public testing::Test {
protected:
    LocalizationTest() {
        foundation::Singletons::Reset();
        std::filesystem::create_directories(folder.Path() / "texts");
        std::filesystem::create_directories(folder.Path() / "tables");
        std::ofstream(folder.Path() / "texts" / "game.json") << table;
        engine::Resources::SetRoot(folder.Path());
        // The tests expect to begin in Korean, so this must be stored before a manager is
        // initialized.
        preferences.SetInt("QORVIMODULE_LOCALIZATION_LANGUAGE", static_cast<int>(DeviceLanguage::Korean));
    }
    ~LocalizationTest() override {
        foundation::Singletons::Reset();
        engine::Resources::SetRoot({});
    }

    TemporaryFolder folder;
    engine::Preferences preferences;
};

TEST_F(LocalizationTest, FindsTextsInTheLanguageThenInEnglish) {
    LocalizationHelper::Initialize();
    const BaseLocalizationManager& manager = LocalizationHelper::Manager();
    EXPECT_EQ(manager.GetString("ok"), "확인");
    // The Korean value is empty, so GetString goes on to the English one, while TryGetString gives
    // the empty text as it stands.
    EXPECT_EQ(manager.GetString("hello"), "Hello\nthere\nyou");
    EXPECT_EQ(manager.TryGetString("hello"), "");
    // A key without a text comes back as itself, or as the given default. TryGetString alone tells
    // it apart from an empty text.
    EXPECT_EQ(manager.GetString("late"), "late");
    EXPECT_EQ(manager.GetString("late", ""), "");
    EXPECT_EQ(manager.TryGetString("late"), std::nullopt);
    // Unknown reads the third column, headed "english" in lower case, hence "3".
    LocalizationHelper::ChangeLanguage(DeviceLanguage::Unknown);
    EXPECT_EQ(manager.GetString("long"), "3");
}

TEST_F(LocalizationTest, TellsListenersAndRemembersTheLanguage) {
    // Declared before the listener and the manager, so it outlives both: the listener holds a
    // reference to it.
    std::vector<std::pair<DeviceLanguage, DeviceLanguage>> changes;
    Listener listener(changes);
    BaseLocalizationManager manager;
    manager.AddListener(listener);
    manager.Initialize();
    manager.ChangeLanguage(DeviceLanguage::English);
    // The language is already English, so nobody is told: two entries are expected for three
    // calls.
    manager.ChangeLanguage(DeviceLanguage::English);
    EXPECT_THAT(changes, ElementsAre(std::pair(DeviceLanguage::Unknown, DeviceLanguage::Korean),
                                     std::pair(DeviceLanguage::Korean, DeviceLanguage::English)));
    // The number is written out so that a renumbered enum, which would misread settings already
    // stored, fails here.
    EXPECT_EQ(preferences.GetInt("QORVIMODULE_LOCALIZATION_LANGUAGE"), 10);
    EXPECT_EQ(BaseLocalizationManager().GetLanguage(), DeviceLanguage::English);
}

TEST_F(LocalizationTest, TextsOnScreenFollowTheLanguage) {
    const engine::FrameLoop loop(engine::MakeVirtualClock());
    engine::SceneAssets assets;
    engine::Scene scene(assets);
    LocalizationHelper::Initialize();
    // No key is given to the component; it takes the object's name.
    engine::SceneObject& object = scene.Root().AddChild("ok");
    const engine::TextLabel& label = object.Add<engine::TextLabel>();
    object.Add<LocalizationText>();
    EXPECT_EQ(label.Text(), "확인");
    // An inactive text misses the change and keeps its Korean, then catches up when it is
    // activated.
    object.SetActive(false);
    LocalizationHelper::ChangeLanguage(DeviceLanguage::English);
    EXPECT_EQ(label.Text(), "확인");
    object.SetActive(true);
    EXPECT_EQ(label.Text(), "OK");
    LocalizationHelper::ChangeLanguage(DeviceLanguage::Korean);
    EXPECT_EQ(label.Text(), "확인");
}

TEST_F(LocalizationTest, SharedTextsComeByLocale) {
    // The region gives the locale, so sv_SE becomes SE and not SV. LANGUAGE is removed so that the
    // machine's own setting has no say.
    setenv("LANG", "sv_SE.UTF-8", 1);
    unsetenv("LANGUAGE");
    // The quoted comma belongs to the text. The SE row has no third cell, and "other" then gives
    // its key back, not the EN text.
    std::ofstream(folder.Path() / "tables" / "StringTable.csv") << "locale,restore_message,other\n"
                                                                   "EN,Restored,Other\n"
                                                                   "SE,\"Klart, tack\"\n";
    EXPECT_EQ(Locale::Name(), "SE");
    EXPECT_EQ(Locale::GetString("restore_message"), "Klart, tack");
    EXPECT_EQ(Locale::GetString("other"), "other");
    LocaleString text;
    text.SetAll("Hi");
    EXPECT_TRUE(text.Set("SE", "Hej"));
    EXPECT_FALSE(text.Set("FI", "Hei"));
    EXPECT_EQ(text.ToString(), "Hej");
}

TEST_F(LocalizationTest, ALanguageMayBringItsOwnFont) {
    // The key leads to the font in two steps: title_font gives "Round" for Korean, and the asset
    // named "Round" gives the font "Body".
    std::ofstream(folder.Path() / "texts" / "assets.json")
        << R"({"fontAssets": [{"name": "Round", "font": "Body"}]})";
    std::ofstream(folder.Path() / "texts" / "fonts.json")
        << R"([{"key": "Language", "values": ["Korean"]}, {"key": "title_font", "values": ["Round"]}])";
    LocalizationHelper::Initialize();
    ASSERT_TRUE(LocalizationHelper::GetFont("title_font"));
    EXPECT_EQ(LocalizationHelper::GetFont("title_font")->font, "Body");
}

}  // namespace
}  // namespace resources
