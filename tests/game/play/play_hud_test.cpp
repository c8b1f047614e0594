/*
 * Covers the settings panel and the gauge above the board through real taps and focus changes. The
 * number of used moves tells whether a tap got through to the board, and the gauge is read right
 * after an update and again once its motion has had time to end.
 */
#include "engine/core/application.h"
#include "engine/scene/layout_rect.h"
#include "game/play/hud/gauge_handler.h"
#include "game/play/hud/setting_play_scene_handler.h"
#include "game/ui/widgets/setting_manager.h"
#include "support/page_stage.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(PlayHudTest, TheSettingsRiseFromTheGearAndTheTapThatClosesThemMissesTheBoard) {
    PageStage stage({"CCC", "111", "111", "111"});
    ASSERT_TRUE(stage.Settle());
    const auto& panel = *stage.page->Object().GetBelow<SettingPlaySceneHandler>();
    stage.TapObject("Gear");
    stage.loop.RunFor(0.4);
    ASSERT_TRUE(panel.IsSettingOn());
    stage.TapObject("Sound");
    EXPECT_FALSE(SettingManager::IsSfxOn());
    stage.loop.RunFor(0.2);
    stage.SaveScreen("play_settings");

    // The same tile is tapped twice. The first tap closes the panel and uses no move, the second
    // finds the panel closed and is played.
    stage.TapTile(*stage.Board().GetTile(1, 1));
    EXPECT_FALSE(panel.IsSettingOn());
    EXPECT_EQ(stage.Board().UsedMove(), 0);
    stage.TapTile(*stage.Board().GetTile(1, 1));
    EXPECT_EQ(stage.Board().UsedMove(), 1);
}

TEST(PlayHudTest, WhoComesBackFindsTheSettingsOpenAndCanCloseThemOverABusyBoard) {
    PageStage stage({"CCC", "111", "111", "111"});
    ASSERT_TRUE(stage.Settle());
    auto& panel = *stage.page->Object().GetBelow<SettingPlaySceneHandler>();
    stage.TapTile(*stage.Board().GetTile(1, 1));
    engine::Application::SetFocused(false);
    engine::Application::SetFocused(true);
    ASSERT_TRUE(panel.IsSettingOn());
    // No frame has run since the focus came back, yet Quit is already at least 3 * 92 = 276 up.
    // The panel is open at once here and doesn't rise as it does from the gear.
    EXPECT_GE(panel.Object().FindBelow("Quit")->Rect()->AnchoredPosition().y, 3 * 92);

    // Makes sure the turn from the tap above is still going on, as otherwise the board would not
    // be busy when the panel is closed.
    ASSERT_FALSE(stage.page->IsWaitingForPlayer());
    stage.TapScreen({0, 0});
    EXPECT_FALSE(panel.IsSettingOn());
}

TEST(PlayHudTest, TheGaugeEasesUpJumpsDownAndEndsAtFull) {
    PageStage stage(0);
    auto& gauge = *stage.page->Object().GetBelow<GaugeHandler>();
    const engine::SceneObject& indicator = *gauge.Object().Find("Indicator");
    gauge.UpdateGauge(0.3f);
    gauge.UpdateGauge(0.6f);
    // No time has passed since the updates, so the fill hasn't even reached the first target of
    // 0.3. After 0.6 seconds it is exactly at the second one.
    EXPECT_LT(gauge.FillAmount(), 0.3f);
    stage.loop.RunFor(0.6);
    EXPECT_EQ(gauge.FillAmount(), 0.6f);
    stage.SaveScreen("play_gauge");
    EXPECT_EQ(indicator.LocalScale().x, 1);

    // A value above 1 is cut to 1, and at full the indicator shrinks to nothing. The step down to
    // 0.2 below shows at once, with no time run.
    gauge.UpdateGauge(7);
    stage.loop.RunFor(0.6);
    EXPECT_EQ(gauge.FillAmount(), 1);
    EXPECT_EQ(indicator.LocalScale().x, 0);
    gauge.UpdateGauge(0.2f);
    EXPECT_EQ(gauge.FillAmount(), 0.2f);
}

}  // namespace
}  // namespace game
