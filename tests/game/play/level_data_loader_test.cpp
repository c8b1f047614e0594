/*
 * Loads levels by index from the data set chosen for the player, turns them into what the play
 * page needs and works out how many levels there are. Some tests put their own asset loader into
 * LevelDownloadHelper, which then answers for every path with the same text. The last test is
 * separate and checks that the names in the three themes lead to materials and pictures that
 * exist.
 */
#include "game/play/level_data_loader.h"

#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "engine/graphics/font_material.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/level_download_helper.h"
#include "game/board/progress/player_info.h"
#include "game/play/play_page.h"
#include "game/ui/widgets/theme.h"

#include <gmock/gmock.h>

namespace game {
namespace {

// Members are destroyed in reverse order, so singletonsEnd goes first, while the preferences still
// exist. Keep them in this order.
class LevelDataLoaderTest : public testing::Test {
    engine::Preferences preferences;
    foundation::SingletonsEnd singletonsEnd;
};

TEST_F(LevelDataLoaderTest, ALevelThatTheSetLacksComesFromMaster) {
    DataSetManager::SetPlayer({});
    DataSetManager::SetManualPostfix("B2");

    ASSERT_TRUE(LevelDataLoader::LoadBinaryAsset(0));
    // Set B2 has no level 0 of its own, so the result equals the master's. It does have a level 1,
    // which differs from the master's.
    EXPECT_TRUE(LevelDataLoader::LoadBinaryAsset(0) == LevelDataLoader::LoadBinaryAsset(0, "MASTER"));
    EXPECT_TRUE(LevelDataLoader::LoadBinaryAsset(1) != LevelDataLoader::LoadBinaryAsset(1, "MASTER"));
    // Indexes start at 0, so the maximum is itself the first index without a level.
    EXPECT_FALSE(LevelDataLoader::LoadBinaryAsset(LevelDataLoader::MaxLevel()));
}

TEST_F(LevelDataLoaderTest, GivesALevelReadyToPlayOrNone) {
    DataSetManager::SetPlayer({});
    EXPECT_EQ(LevelDataLoader::LoadLevelAndGetPlayPageParam(9)->levelBytes, LevelDataLoader::LoadLevel(9));
    EXPECT_FALSE(LevelDataLoader::GetLevelData(9)->Missions().empty());
    EXPECT_FALSE(LevelDataLoader::LoadLevelAndGetPlayPageParam(LevelDataLoader::MaxLevel()));
    LevelDownloadHelper::SetAssetLoader([](auto&, auto&) { return "crumbs"; });
    EXPECT_FALSE(LevelDataLoader::GetLevelData(9));
}

TEST_F(LevelDataLoaderTest, WhoHasClearedAllLevelsKeepsTheOldMaximum) {
    const auto maxLevelWith = [](const std::string& count) {
        // The reset comes first so that a count read for an earlier call isn't used again. The
        // highest clear outlives it, as the later results show.
        foundation::Singletons::Reset();
        LevelDownloadHelper::SetAssetLoader([=](auto&, auto&) { return R"({"LevelCount": )" + count + "}"; });
        return LevelDataLoader::MaxLevel();
    };
    EXPECT_EQ(maxLevelWith("10"), 10);
    PlayerInfo::SetHighestClear(10);
    EXPECT_EQ(maxLevelWith("20"), 20);
    PlayerInfo::SetHighestClear(20);
    // A player who has cleared 20 levels keeps a maximum of 20 when the count drops to 15. When
    // the count can't be read as a number, the result is one more than the clears, 20 + 1 = 21.
    EXPECT_EQ(maxLevelWith("15"), 20);
    EXPECT_EQ(maxLevelWith("many"), 21);
}

TEST(ThemeTest, AllThreeNameOnlyWhatExists) {
    const std::filesystem::path& assets = engine::Resources::Root();
    const auto materials = engine::ReadFontMaterials(assets);
    for (const char* const name : {"Normal", "Hard", "SuperHard"}) {
        ASSERT_TRUE(Theme::Load(name)) << name;
        const auto record =
            engine::JsonValue::Parse(*engine::Resources::LoadText(std::string("Theme/") + name));
        for (const auto& [field, json] : record.Members()) {
            const auto value = engine::FromJson<std::string>(json);
            // Fields are recognised by how their names end, and an empty value is passed over. The
            // count has to be exactly 1, so a material listed twice fails as well as a missing
            // one.
            if (field.ends_with("Material") && !value.empty())
                EXPECT_EQ(std::ranges::count(materials, value, &engine::FontMaterial::name), 1) << value;
            if (field.ends_with("Image") && !value.empty())
                EXPECT_TRUE(std::filesystem::exists(assets / "sprites" / (value + ".pixels"))) << value;
        }
    }
}

}  // namespace
}  // namespace game
