#include "game/board/verify/custom_level_verifiers.h"

#include "../support/blocker_play.h"
#include "game/board/pieces/blockers/custom_roll_up.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace board;
using enum EntityIndex;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(CustomLevelVerifiersTest, AStripNeedsBothEndsAndARingHasNone) {
    using enum Direction;
    BlockerPlay play({"....", "...."});
    play.Drag(ROLL_UP, {{0, 0}, {1, 0}, {2, 0}});
    play.Start();
    const auto errors = [&] { return CustomRollUpVerify().CheckLevel(*play.board).errorMessages; };
    EXPECT_THAT(errors(), IsEmpty());

    play.At(2, 0).RemoveEntity(Layer::PASS_THROUGH);
    play.Put<CustomRollUp>(2, 1, PathType::MIDDLE, RIGHT, RIGHT);
    play.Put<CustomRollUp>(3, 1, PathType::MIDDLE, LEFT, LEFT);
    EXPECT_THAT(errors(), ElementsAre("[Tile(0,0)] 끊어진 RollUp 장치가 있습니다.",
                                      "[Tile(2,1)] 끊어진 RollUp 장치가 있습니다."));
}

TEST(CustomLevelVerifiersTest, ADispenserSuppliesMacaronsButNoWaffles) {
    BlockerPlay play({"..", ".."});
    play.Goal(MissionIndex::DESTROY_ENTITY, MOVABLE_BLOCKER_PIECE, 5);
    play.Goal(MissionIndex::DESTROY_ENTITY, FIXED_BLOCKER_PIECE, 5);
    play.Start();
    const auto errors = [&] {
        return CustomDestroyEntityMissionVerify().CheckLevel(*play.board).errorMessages;
    };
    EXPECT_EQ(errors().size(), 2u);
    play.Put(0, 0, *play.board->CreateEntity(MISSION_ENTITY_SPREADER));
    EXPECT_THAT(errors(), ElementsAre(testing::HasSubstr("FIXED_BLOCKER_PIECE")));
}

TEST(CustomLevelVerifiersTest, WhatSharesATileWithACreatorIsOnlyWarnedOf) {
    BlockerPlay play({"C", "1", "1"});
    play.Put(0, 2, *play.board->CreateEntity(NORMAL_SHADE));
    play.Start();
    for (const LevelVerifyResult& result : {CustomCreatorVerify().CheckLevel(*play.board),
                                            CustomInvisibleTileVerify().CheckLevel(*play.board)}) {
        EXPECT_EQ(result.warningMessages.size(), 1u);
        EXPECT_THAT(result.errorMessages, IsEmpty());
    }
}

}  // namespace
}  // namespace game
