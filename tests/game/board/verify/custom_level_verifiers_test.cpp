/*
 * Runs the level verifiers on small staged boards and compares the messages they return. A test
 * places its entities or goals, starts the play and then calls CheckLevel on the board. Faults are
 * told apart by errors and warnings, and by the count as well as the text.
 */
#include "game/board/verify/custom_level_verifiers.h"

#include "../support/blocker_play.h"
#include "game/board/pieces/blockers/custom_roll_up.h"
#include "game/board/pieces/blockers/simple_blockers.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace board;
using enum EntityIndex;
using testing::IsEmpty;

TEST(CustomLevelVerifiersTest, AStripIsStraightAndHasBothEndsToItself) {
    using Places = std::vector<Coordinate>;
    const char* const broken = "끊어진";
    const char* const bent = "직선";
    struct Case {
        const char* what;
        std::vector<Places> strips;
        std::vector<const char*> errors;
    };
    // Errors are counted by break and not by strip: ending on the middle of another strip gives
    // two, ending on its first tile gives one. Strips that merely touch, end to end or side by
    // side, give none.
    const Case cases[]{
        {"two strips end to end", {{{0, 0}, {1, 0}}, {{2, 0}, {3, 0}}}, {}},
        {"two side by side", {{{0, 0}, {1, 0}, {2, 0}}, {{0, 1}, {1, 1}, {2, 1}}}, {}},
        {"a single tile", {{{1, 1}}}, {}},
        {"one across another", {{{0, 1}, {1, 1}, {2, 1}}, {{1, 0}, {1, 1}, {1, 2}}}, {broken, broken}},
        {"one that ends on another", {{{0, 1}, {1, 1}, {2, 1}}, {{1, 0}, {1, 1}}}, {broken, broken}},
        {"one that ends on the beginning of another", {{{2, 0}, {3, 0}}, {{0, 0}, {1, 0}, {2, 0}}}, {broken}},
        {"a bend", {{{0, 0}, {1, 0}, {1, 1}}}, {bent}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        // A new board for each case keeps the strips of one from disturbing the next.
        BlockerPlay play({"....", "....", "...."});
        for (const Places& strip : each.strips)
            play.Drag(ROLL_UP, strip);
        play.Start();
        std::vector<testing::Matcher<std::string>> errors;
        for (const char* const error : each.errors)
            errors.push_back(testing::HasSubstr(error));
        // The match is complete but unordered, so a case with no expected errors fails on any
        // message.
        EXPECT_THAT(CustomRollUpVerify().CheckLevel(*play.board).errorMessages,
                    testing::UnorderedElementsAreArray(errors));
    }
}

TEST(CustomLevelVerifiersTest, ARingHasNoEndThatCouldBeRolledUp) {
    using enum Direction;
    BlockerPlay play({".."});
    // The two middles point at each other: right from (0,0) leads to (1,0), and left from there
    // leads back. A search for an end would go round for ever, so the verifier must stop by itself
    // and still report the strip.
    play.Put<CustomRollUp>(0, 0, PathType::MIDDLE, RIGHT, RIGHT);
    play.Put<CustomRollUp>(1, 0, PathType::MIDDLE, LEFT, LEFT);
    play.Start();
    EXPECT_THAT(CustomRollUpVerify().CheckLevel(*play.board).errorMessages,
                testing::Contains("[Tile(0,0)] 끊어진 RollUp 장치가 있습니다."));
}

TEST(CustomLevelVerifiersTest, ADispenserSuppliesOnlyWhatItThrows) {
    BlockerPlay play({"..", ".."});
    play.Goal(MissionIndex::DESTROY_ENTITY, MOVABLE_BLOCKER_PIECE, 5);
    Entity& biscuit = *play.Goal(MissionIndex::DESTROY_ENTITY, MOVABLE_BLOCKER_PIECE, 5).MissionEntity();
    // Both goals name the same entity index; the display type alone makes this one a different
    // demand.
    biscuit.SetDisplayType(static_cast<int>(CustomMovableBlockerPiece::Type::BISQUIT));
    play.Start();
    // Verifies the board afresh at each call, so an entity put down after the start counts too.
    const auto errors = [&] {
        return CustomDestroyEntityMissionVerify().CheckLevel(*play.board).errorMessages;
    };
    EXPECT_EQ(errors().size(), 2u);
    play.Put(0, 0, *play.board->CreateEntity(MISSION_ENTITY_SPREADER));
    // The spreader meets one of the two goals, and the other still lacks a source.
    EXPECT_EQ(errors().size(), 1u);
}

TEST(CustomLevelVerifiersTest, WhatSharesATileWithACreatorIsOnlyWarnedOf) {
    BlockerPlay play({"C", "1", "1"});
    // Row 2 is the top of this three-row picture, so the shade lands on the creator's tile.
    play.Put(0, 2, *play.board->CreateEntity(NORMAL_SHADE));
    play.Start();
    // The two verifiers must each give one warning and let the level pass without an error.
    for (const LevelVerifyResult& result : {CustomCreatorVerify().CheckLevel(*play.board),
                                            CustomInvisibleTileVerify().CheckLevel(*play.board)}) {
        EXPECT_EQ(result.warningMessages.size(), 1u);
        EXPECT_THAT(result.errorMessages, IsEmpty());
    }
}

}  // namespace
}  // namespace game
