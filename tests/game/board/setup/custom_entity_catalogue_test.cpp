/*
 * Checks that the entities and goals which the level editor offers are known to the game and
 * survive being stored. The fixture paints something on a small level, takes it through the JSON
 * form and then through the binary one, and compares the result with the painted board. The other
 * tests compare the catalogue with the list of entity kinds and with the score table.
 */
#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "board/setup/framework_game.h"
#include "engine/core/resources.h"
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
        // Three boards in a row: each form is loaded into a new one, so nothing painted earlier
        // can stand in for what a form lost.
        StillBoard painted(game), fromText(game), fromRecord(game);
        CustomLevelInitializer().LoadDefaultLevel(painted, 2, 3);
        paint(painted);
        ASSERT_EQ(JsonSerializationManager::Load(fromText, JsonSerializationManager::Save(painted)).message,
                  "");
        // The record is made from the board that came out of the text. What the text drops is
        // therefore missing at the end as well, and one comparison with the painted tile covers
        // both forms.
        const std::string record = RecordSerializationManager::Save(fromText);
        ASSERT_EQ(RecordSerializationManager::Load(fromRecord, record).message, "");
        // Loading and saving again must give the same bytes.
        EXPECT_TRUE(RecordSerializationManager::Save(fromRecord) == record);
        for (const Entity* entity : painted.GetTile(0, 0)->Entities())
            EXPECT_TRUE(fromRecord.GetTile(0, 0)->HasEntityByCompareTo(entity));
    }

    const std::shared_ptr<const CustomGameInitializer> game = std::make_shared<CustomGameInitializer>();
};

TEST_F(CustomEntityCatalogueTest, EachKindIsTheFrameworksOrTheGames) {
    const FrameworkGame framework;
    // Numbers that other games' levels name.
    const std::set otherGames{EntityIndex::FOLLOWER_ADD_MOVE_PIECE, EntityIndex::GROUP_COLLECT_HIT_PIECE};
    std::vector<std::string_view> missing;
// Expanded once for each kind in the list. The kind must be known to the framework or to the game,
// or be one of the exceptions above; otherwise its name is collected, so that a failure shows all
// the missing ones together.
#define BOARD_ENTITY_INDEX(name, value)                                                     \
    if (constexpr auto kind = EntityIndex::name; !framework.templates.contains(kind) &&     \
                                                 !game->EntityTemplates().contains(kind) && \
                                                 !otherGames.contains(kind))                \
        missing.push_back(#name);
    BOARD_ENTITY_INDICES(BOARD_ENTITY_INDEX)
#undef BOARD_ENTITY_INDEX
    EXPECT_THAT(missing, testing::IsEmpty()) << "add it to FrameworkGame or to CustomEntityCatalogue";
}

TEST_F(CustomEntityCatalogueTest, AllThatThePaletteOffersCanBeSaved) {
    const std::vector<Entity*>& palette = game->ForPlacementEntities();
    EXPECT_EQ(palette[static_cast<size_t>(game->FirstSelectedEntityForPlacement())]->GetColor(),
              ColorIndex::RANDOM);
    for (Entity* brush : palette) {
        if (brush->Index() == EntityIndex::BLANK_MODIFIER) continue;
        SCOPED_TRACE(brush->ToString());
        // The brush belongs to the palette, which all levels share, so a clone in the level's own
        // arena is applied.
        ExpectToBeStored(
            [&](StillBoard& level) { brush->Clone(level.Arena())->Apply(level, level.GetTile(0, 0)); });
    }
}

TEST_F(CustomEntityCatalogueTest, EveryGoalOfTheMenuCanBeSaved) {
    // An entry may hold no mission. It is stored as an empty goal, and must come back through both
    // forms too.
    for (const auto& [label, mission] : game->Missions()) {
        SCOPED_TRACE(label);
        ExpectToBeStored([&](StillBoard& level) {
            level.Missions()[1] = mission ? mission->Clone(level.Arena()) : nullptr;
        });
    }
}

// Another one would count as a cube does.
TEST_F(CustomEntityCatalogueTest, EveryKindThatIsAGoalHasAScoreOfItsOwn) {
    // Without the table value() throws, and the test fails here.
    const std::string table = engine::Resources::LoadText("Plumeth/EntityScores_Match3").value();
    for (const auto& [label, mission] : game->Missions()) {
        if (mission) EXPECT_THAT(table, testing::HasSubstr(Name(mission->MissionEntity()->Index()))) << label;
    }
}

}  // namespace
}  // namespace game
