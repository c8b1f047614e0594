/*
 * Opens the popup that asks whether to leave a level and checks its warning, its steps and the
 * answer it gives back. The fixture stores that answer in an optional, so a test can tell "not
 * answered yet" from yes and no. To fill the steps in between, two numbered components are
 * registered and placed through templates into a variant of the popup, where each Exit moves one
 * view further until the last one answers.
 */
#include "game/play/popups/losses/quit_popup.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/scene/template_library.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/play/popups/losses/fail_info.h"
#include "program/support/driven_game.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {
namespace {

// Stand for the events. The template gives each a number, which is its priority too; 0 has nothing to show.
class NumberedItem final : public FailInfoMissionItem {
public:
    int Priority() const override { return number; }
    bool CanShow() const override { return number > 0; }
    // Reads the number from the template on top of the fields of the base, which must still be
    // described for the picture and the count to be bound.
    void Describe(engine::Fields& fields) override {
        FailInfoMissionItem::Describe(fields.Add("number", number));
    }

private:
    std::string SpriteName() const override { return "reward_booster_rocket"; }
    std::string CountText() const override { return "+" + std::to_string(number); }

    // Zero unless the template sets it, so an item without a number stays hidden.
    int number = 0;
};

class NumberedGauge final : public BaseFailInfoGauge {
public:
    // The number is both the priority and the count, so the text on the gauge tells which one was
    // picked.
    int Priority() const override { return number; }
    int CurrentGoalCount() const override { return number; }
    bool CanShow() const override { return number > 0; }
    void Setup() override {}
    void Describe(engine::Fields& fields) override {
        BaseFailInfoGauge::Describe(fields.Add("number", number));
    }

private:
    int number = 0;
};

class QuitPopupTest : public testing::Test {
protected:
    QuitPopupTest() { game.Wait(2); }

    // The old answer is cleared before the popup shows, so a value found later can only come from
    // this one.
    void Open(const std::string& name) {
        answer.reset();
        ui::PopupManager::Show(name, [this](const ui::AnyValue& given) { answer = given.Or<bool>(); });
        game.Wait(1);
    }

    // Declared before the game and therefore destroyed after it, so the callback still has a place
    // to write while the game shuts down.
    std::optional<bool> answer;
    program::DrivenGame game{{"--level", "3"}};
};

TEST_F(QuitPopupTest, WarnsOfTheLifeOnlyWhenOneIsAtStake) {
    Open("QuitPopup");
    game.SaveScreen("quit");
    EXPECT_TRUE(game.Look().Shows("If you exit the level,\nyou will lose it!"));
    game.PressAndWait("PlayOn", 0.7);
    EXPECT_EQ(answer, false);

    // Lasts one minute. The popup stays open through the 60 seconds below and must change its text
    // back by itself when the time is over.
    HeartManager::Instance().AddInfiniteHeartTime(1);
    Open("QuitPopup");
    game.SaveScreen("quit_unlimited");
    EXPECT_TRUE(game.Look().Shows("Do you really want\nto exit?"));
    game.Wait(60);
    EXPECT_TRUE(game.Look().Shows("If you exit the level,\nyou will lose it!"));
    game.PressAndWait("Exit", 0.7);
    EXPECT_EQ(answer, true);
}

TEST_F(QuitPopupTest, WalksThroughTheThreeFirstItemsAndTheFirstGauge) {
    // The components are registered under the names that the templates below use.
    engine::RegisterComponent<NumberedItem>("NumberedItem");
    engine::RegisterComponent<NumberedGauge>("NumberedGauge");
    engine::TemplateLibrary& templates = game.Running().Scene().Assets().templates;
    templates.Add("Item", R"({"template": "LostItem",
                              "NumberedItem": {"missionImage": "Picture", "missionCount": "Count"}})");
    templates.Add("Step", R"({"template": "MissedStep", "NumberedGauge": {"gauge": "Gauge"}})");
    // Lower numbers go first and three items fit. Of 14, 0, 11, 12 and 13 the row shows 11, 12 and
    // 13: 14 comes fourth and 0 cannot be shown. Of the gauges, 8 goes before 9. The order in the
    // template differs on purpose from the order expected.
    templates.Add("QuitDuringEvents", R"({"template": "QuitPopup", "children": [
        {"name": "Panel", "children": [{"name": "Views", "children": [
            {"name": "Items", "children": [{"name": "Row", "children": [
                {"name": "A", "template": "Item", "NumberedItem": {"number": 14}},
                {"name": "B", "template": "Item", "NumberedItem": {"number": 0}},
                {"name": "C", "template": "Item", "NumberedItem": {"number": 11}},
                {"name": "D", "template": "Item", "NumberedItem": {"number": 12}},
                {"name": "E", "template": "Item", "NumberedItem": {"number": 13}}]}]},
            {"name": "Steps", "children": [
                {"name": "A", "template": "Step", "NumberedGauge": {"number": 9}},
                {"name": "B", "template": "Step", "NumberedGauge": {"number": 8}}]}]}]}]})");

    Open("QuitDuringEvents");
    // With items to show, the first Exit only moves on to them; the second shows the gauge and the
    // third gives the answer.
    game.PressAndWait("Exit", 0.7);
    game.SaveScreen("quit_items");
    EXPECT_THAT(game.Look().texts, testing::IsSupersetOf({"+11", "+12", "+13"}));
    EXPECT_FALSE(game.Look().Shows("+14") || game.Look().Shows("+0"));
    game.PressAndWait("Exit", 0.7);
    game.SaveScreen("quit_gauge");
    EXPECT_TRUE(game.Look().Shows("8/8"));
    // Tests whether there is an answer at all, so even a "no" given too early would fail here.
    EXPECT_FALSE(game.Look().Shows("9/9") || answer);
    game.PressAndWait("Exit", 0.7);
    EXPECT_EQ(answer, true);
    EXPECT_EQ(game.Look().warnings, 0);
}

}  // namespace
}  // namespace game
