/*
 * Sets up one booster panel for two boosters in turn and checks that the text on screen follows
 * the latest choice, then that the panel rests at its place and no warning was raised.
 */
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/play/boosters/booster_mask_handler.h"
#include "program/program.h"
#include "support/driven_game.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(BoosterMaskTest, ExplainsTheBoosterThatWasSelectedLast) {
    program::DrivenGame game({"--gallery", "Tweens"});
    engine::Scene& scene = game.Running().Scene();
    engine::SceneObject& panel = *scene.Assets().templates.Create("BoosterMask", scene.Root());
    panel.Add<engine::Canvas>();
    // The panel is reused, not made anew, so text left over from the hammer would fail the second
    // round.
    for (const BoosterType type : {BoosterType::HAMMER, BoosterType::VERTICAL}) {
        panel.Get<BoosterMaskHandler>()->Setup(type);
        game.Wait(0.2);
        EXPECT_TRUE(game.Look().Shows(BoosterData::GetBoosterDescription(type)));
    }
    game.Wait(0.2);
    EXPECT_FLOAT_EQ(panel.Find("Root")->Rect()->AnchoredPosition().y, -50);
    game.SaveScreen("booster_mask");
    EXPECT_EQ(game.Look().warnings, 0);
}

}  // namespace
}  // namespace game
