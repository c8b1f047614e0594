#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/custom_level_initializer.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace board;

class CustomEntityCatalogueTest : public testing::Test {
protected:
    // Through both forms of a level file, and back.
    void ExpectToBeStored(const std::function<void(StillBoard&)>& paint) {
        StillBoard painted(game), fromText(game), fromRecord(game);
        CustomLevelInitializer().LoadDefaultLevel(painted, 2, 3);
        paint(painted);
        ASSERT_EQ(JsonSerializationManager::Load(fromText, JsonSerializationManager::Save(painted)).message,
                  "");
        const std::string record = RecordSerializationManager::Save(fromText);
        ASSERT_EQ(RecordSerializationManager::Load(fromRecord, record).message, "");
        EXPECT_TRUE(RecordSerializationManager::Save(fromRecord) == record);
        for (const Entity* entity : painted.GetTile(0, 0)->Entities())
            EXPECT_TRUE(fromRecord.GetTile(0, 0)->HasEntityByCompareTo(entity));
    }

    const std::shared_ptr<const CustomGameInitializer> game = std::make_shared<CustomGameInitializer>();
};

TEST_F(CustomEntityCatalogueTest, HasTheKindsThatLevelsName) {
    std::vector<int> kinds;
    for (const auto& [kind, entity] : game->EntityTemplates())
        kinds.push_back(static_cast<int>(kind));
    EXPECT_THAT(kinds, testing::UnorderedElementsAreArray({1,   2,   3,   4,   6,   7,   8,    9,    13,  17,
                                                           20,  21,  22,  24,  25,  26,  27,   28,   29,  101,
                                                           102, 111, 118, 123, 124, 125, 128,  130,  133, 151,
                                                           201, 304, 308, 309, 310, 910, 3301, 3302, 9997}));
}

TEST_F(CustomEntityCatalogueTest, AllThatThePaletteOffersCanBeSaved) {
    const std::vector<Entity*>& palette = game->ForPlacementEntities();
    ASSERT_EQ(palette.size(), 31u * 7);
    EXPECT_EQ(palette[static_cast<size_t>(game->FirstSelectedEntityForPlacement())]->GetColor(),
              ColorIndex::RANDOM);
    for (Entity* brush : palette) {
        if (brush->Index() == EntityIndex::BLANK_MODIFIER) continue;
        SCOPED_TRACE(brush->ToString());
        ExpectToBeStored(
            [&](StillBoard& level) { brush->Clone(level.Arena())->Apply(level, level.GetTile(0, 0)); });
    }
}

TEST_F(CustomEntityCatalogueTest, EveryGoalOfTheMenuCanBeSaved) {
    ASSERT_EQ(game->Missions().size(), 40u);
    for (const auto& [label, mission] : game->Missions()) {
        SCOPED_TRACE(label);
        ExpectToBeStored([&](StillBoard& level) {
            level.Missions()[1] = mission ? mission->Clone(level.Arena()) : nullptr;
        });
    }
}

}  // namespace
}  // namespace game
