/*
 * Drives the framework's game through its saving, its level checks and its fly away targets,
 * mostly on boards of one or two rows. The play tests draw a board as text, put entities on chosen
 * tiles with PutKind, set goals and then either start the play or hand the board to Errors. Errors
 * copies the board into a still level and returns what the checks say about it. The conversion
 * tests need no play and work on a StillBoard directly. In the pictures the first string is the
 * top row, while y counts from the bottom, so y 1 is the upper row of two.
 */
#include "board/setup/framework_game.h"

#include "board/abilities/fly_away/fly_away_abilities.h"
#include "board/abilities/fly_away/fly_away_attack_strategy.h"
#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/content_converter.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "board/level/json/json_serializer.h"
#include "board/level/model/global_settings.h"
#include "board/level/verify/level_verify.h"
#include "support/framework_play.h"
#include "support/mixed_level.h"

#include <gmock/gmock.h>

// What has to hold for all kinds together.

namespace board {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Creates the entity on the play's own board, which keeps it; callers get a reference to change it
// further.
Entity& PutKind(FrameworkPlay& play, int x, int y, EntityIndex kind) {
    Entity& entity = *play.board->CreateEntity(kind);
    play.Put(x, y, entity);
    return entity;
}

// As the level tools see it.
std::vector<std::string> Errors(FrameworkPlay& play) {
    // The scores are set before the board is saved, so the level that gets checked has them too.
    // The check runs on a still copy made by way of JSON, and a load that reports a message fails
    // the calling test.
    play.Setting<ScoreParameter>(GlobalSettingIndex::SCORE).scores = {1, 2, 3};
    StillBoard level(play.game);
    EXPECT_EQ(JsonSerializationManager::Load(level, JsonSerializationManager::Save(*play.board)).message, "");
    return LevelVerifyUtility::CheckLevel(level).errorMessages;
}

// Goes from the painted binary level to a board, from there through JSON to a second board, and
// compares the two by their binary form.
TEST(FrameworkGameTest, EveryKindSurvivesSavingAndLoadingInBothForms) {
    const auto game = std::make_shared<const FrameworkGame>();
    for (const EntityIndex kind : AllKinds(*game)) {
        // The kind is listed twice beside the shade, so about two strokes in three paint it, some
        // 5 of 8. A mole needs a tile that an earlier stroke has shaded, hence its 60 strokes.
        SCOPED_TRACE(Name(kind));
        // Moles are put on shade only.
        const std::string painted = MixedLevel(game, std::array{kind, kind, EntityIndex::NORMAL_SHADE},
                                               kind == EntityIndex::MOVING_MOLE_PIECE ? 60 : 8, 1);
        StillBoard fromBinary(game), fromText(game);
        ASSERT_EQ(RecordSerializationManager::Load(fromBinary, painted).message, "");
        ASSERT_EQ(
            JsonSerializationManager::Load(fromText, JsonSerializationManager::Save(fromBinary)).message, "");
        // Compared inside EXPECT_TRUE so that a difference does not print two binary strings.
        EXPECT_TRUE(RecordSerializationManager::Save(fromText) ==
                    RecordSerializationManager::Save(fromBinary));
        // Without this count the test would also pass for a kind that no stroke managed to put
        // down. Kinds on Layer::NONE do not stay on a tile, so for them the count has to be zero.
        const bool staysOnTile = game->templates.at(kind)->Layer() != Layer::NONE;
        EXPECT_EQ(fromText.GetEntityCount(kind) > 0, staysOnTile);
    }
}

TEST(FrameworkGameTest, ARecordWithoutAColourHoldsTheFirst) {
    StillBoard level(std::make_shared<const FrameworkGame>());
    const JsonSerializer serializer;
    // The parameters name a durability but no colour; the entity made from them must still answer
    // with colour 0.
    const EntityData data{EntityIndex::FIXED_DURABLE_COLOR_BLOCKER_PIECE, 0, R"({"Durability": 2})"};
    EXPECT_EQ(ContentConverter(level, serializer).CreateEntity(data, level.Arena())->GetColor(),
              ColorIndex(0));
}

// A creator or a spreader would bring it onto the board.
TEST(FrameworkGameTest, WhatTakesEndlessHitsIsLeftOutAlsoInsideOtherRecords) {
    StillBoard level(std::make_shared<const FrameworkGame>());
    const JsonSerializer serializer;
    ContentConverter content(level, serializer);
    const EntityData endless{EntityIndex::MOVABLE_BLOCKER_PIECE, 0, R"({"Durability": 3276801})"};
    EXPECT_FALSE(content.CreateTemplate(endless, UnknownKind::Missed));
}

TEST(FrameworkGameTest, ReverseGravityThatEndsAboveTheFloorKeepsWhatItDraws) {
    // The piece lies at y 0 and the panel above it at y 1. After the start the piece has to be
    // found in the upper row and the lower one empty.
    FrameworkPlay play({".", "1"});
    PutKind(play, 0, 1, EntityIndex::REVERSE_GRAVITY_PANEL);
    play.Start();
    EXPECT_THAT(play.Picture(), ElementsAre("1", "."));
}

TEST(FrameworkGameTest, ChecksFindKindsThatDoNotGoTogether) {
    using enum EntityIndex;
    // Both kinds go onto the same tile, first before second. The text is a part of the expected
    // error, and an empty text means that the pair may share a tile.
    const struct {
        EntityIndex first, second;
        std::string_view error;
    } cases[]{
        {BOSS_PIECE, FIXED_SPECIAL_RECT_BLOCKER_PIECE, "보스장치"},
        {DURABLE_COVER, FIXED_BLOCKER_PIECE, "DURABLE_COVER"},
        {NORMAL_SHADE, PERMANENT_BLOCKER_PIECE, "shade"},
        {NORMAL_SHADE, FIXED_BLOCKER_PIECE, ""},
        {BOSS_PIECE, BLOCKER_LOCK, ""},
    };
    for (const auto& [first, second, error] : cases) {
        // A new play for each pair keeps the entities of one case out of the next.
        FrameworkPlay play({"01", "10"});
        PutKind(play, 0, 0, first);
        PutKind(play, 0, 0, second);
        if (error.empty()) {
            EXPECT_THAT(Errors(play), IsEmpty()) << Name(second);
        } else {
            // A bad pair may cause further errors beside the expected one, whereas a good pair
            // must cause none.
            EXPECT_THAT(Errors(play), Contains(HasSubstr(error)));
        }
    }
}

TEST(FrameworkGameTest, ChecksKnowWhatBossesAndPanelsMake) {
    FrameworkPlay play({"012", "120"});
    // Nothing on the board is or makes the wanted blocker yet, so the goal of 5 cannot be met and
    // the check names that kind. Once the boss stands there the same goal passes, because the
    // blockers a boss makes count as a source.
    play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::MOVABLE_BLOCKER_PIECE, 5);
    EXPECT_THAT(Errors(play), ElementsAre(HasSubstr("MOVABLE_BLOCKER_PIECE")));
    PutKind(play, 0, 0, EntityIndex::BOSS_PIECE);
    EXPECT_THAT(Errors(play), IsEmpty());

    Entity& panel = PutKind(play, 2, 0, EntityIndex::CREATE_SPECIAL_PIECE_PANEL);
    // Gives the outcome at place 1 the probability 1 and the others 0. The expectations below rely
    // on the outcomes standing in the same order as specialPieceEntities: entry 1 can then appear,
    // entry 2 cannot.
    auto& outcomes = FrameworkPlay::RecordOf<MysteryParameter>(panel).generatableEntities;
    for (size_t place = 0; place < outcomes.size(); ++place)
        outcomes[place].probability = place == 1;
    StillBoard level(play.game);
    ASSERT_EQ(RecordSerializationManager::Load(level, RecordSerializationManager::Save(*play.board)).message,
              "");
    EXPECT_TRUE(LevelVerifyUtility::IsSpawnable(level, *play.game->specialPieceEntities[1].entity));
    EXPECT_FALSE(LevelVerifyUtility::IsSpawnable(level, *play.game->specialPieceEntities[2].entity));
}

TEST(FrameworkGameTest, FlyAwaysRankTheRealKinds) {
    using enum EntityIndex;
    // The upper row holds one candidate per column and the lower row is closed, so a column number
    // is enough to tell the targets apart.
    FrameworkPlay play({"0....", "#####"});
    PutKind(play, 1, 1, MOVABLE_TURN_INVINCIBLE_BLOCK_PIECE);
    PutKind(play, 2, 1, FIXED_BLOCKER_PIECE);
    PutKind(play, 3, 1, MOVABLE_BLOCKER_PIECE);
    PutKind(play, 4, 1, TIME_BOMB_PIECE);
    play.Goal(MissionIndex::DESTROY_ENTITY, MOVABLE_BLOCKER_PIECE);
    play.Start();
    // One turn left makes the bomb the most urgent target, ahead of the wanted blocker.
    play.At(4, 1).GetEntity<ITimeBomb>()->SetTimeCount(1);

    FlyAwayAbility ability(1);
    std::vector<int> columns;
    for (const Tile* tile :
         DefaultFlyAwayPieceAttackStrategy().GetTargetTilesOrderByPriority(*play.board, 5, {}, ability))
        columns.push_back(tile->X());
    // From first to last: the bomb about to go off, the wanted blocker, the blocker nobody wants,
    // the plain cube, and the block that is invincible for the turn.
    EXPECT_THAT(columns, ElementsAre(4, 3, 2, 0, 1));
}

TEST(FrameworkGameTest, FlyAwaysGoForAWantedBossAndForTheFarEndOfARollUp) {
    FrameworkPlay play({"01...", "10121"});
    PutKind(play, 0, 0, EntityIndex::BOSS_PIECE);
    play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::BOSS_PIECE, 1);
    const Mission& rollUps = play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::ROLL_UP, 1);
    play.Start();
    FlyAwayAbility ability(1);
    // Asks for a single target afresh at each call, so it follows the changes made to the board in
    // between. An empty answer makes at(0) throw and fails the test.
    const auto best = [&] {
        return DefaultFlyAwayPieceAttackStrategy()
            .GetTargetTilesOrderByPriority(*play.board, 1, {}, ability)
            .at(0);
    };
    EXPECT_TRUE(best()->HasEntity(EntityIndex::BOSS_PIECE));

    // With the first goal cleared, the roll up is left to aim for. It is laid as the editor does
    // it: applied tile by tile, then finished with the whole strip in drag order, which makes (4,
    // 1) its far end.
    play.board->Edit([&] {
        play.board->Missions()[0] = nullptr;
        const std::array strip{&play.At(2, 1), &play.At(3, 1), &play.At(4, 1)};
        for (Tile* tile : strip)
            rollUps.MissionEntity()->Apply(*play.board, tile);
        rollUps.MissionEntity()->DragFinished(*play.board, strip);
    });
    EXPECT_EQ(best(), &play.At(4, 1));
}

}  // namespace
}  // namespace board
