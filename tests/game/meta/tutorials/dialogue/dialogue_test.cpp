#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "game/meta/home/main_page.h"
#include "game/meta/home/tabs/main_page_tab_button.h"
#include "game/meta/home/tabs/tab_swiper_main_page.h"
#include "game/meta/tutorials/dialogue/dialogue_manager.h"
#include "game/meta/tutorials/dialogue/dialogue_object_handler.h"
#include "game/meta/tutorials/page/main_page_tutorial_helper.h"
#include "game/meta/tutorials/page/page_tutorial_object.h"
#include "game/meta/tutorials/page/page_tutorial_roots.h"
#include "support/home_game.h"
#include "ui/lock/screen_lock.h"
#include "ui/page/page_manager.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace game::dialogue {
namespace {

using page_tutorial::MainPageTutorialHelper;

class DialogueTest : public testing::Test {
protected:
    void Play(std::vector<Dialogue> rows) {
        manager.Load(std::move(rows));
        playing = manager.ShowDialogue(*stage.Get<DialogueStage>());
    }
    void Frame() { game.Running().Loop().RunFrame(); }
    std::string Narration() { return stage.FindBelow("Narration_1")->GetBelow<engine::TextLabel>()->Text(); }
    static Dialogue Telling(std::string text) { return {"Narration", {"", std::move(text)}, true}; }

    program::DrivenGame game{{"--gallery", "Frame"}};
    engine::Scene& scene = game.Running().Scene();
    engine::SceneObject& stage = *scene.Assets().templates.Create("GalleryDialogue", scene.Root());
    DialogueManager manager;
    engine::Task<> playing;
};

TEST_F(DialogueTest, TypesSignBySignWithTheRestUnseen) {
    Play({Telling("é<color=#f65700><b>빵</b></color>!")});
    EXPECT_EQ(Narration(), "é<color=#00000000>빵!</color>");
    Frame();
    EXPECT_EQ(Narration(), "é<color=#f65700><b>빵<color=#00000000>!</color>");
    Frame();
    EXPECT_EQ(Narration(), "é<color=#f65700><b>빵</b></color>!");
}

TEST_F(DialogueTest, ATapCompletesTheLineAndTheNextOneGoesOnIfItReportsWhatIsExpected) {
    Play({Telling("A long first line"), {"InputInfo", {"3, 5"}}, {"Narration", {"", "Not to be hurried"}}});
    manager.Next();
    game.Wait(0.05);
    EXPECT_EQ(Narration(), "A long first line");
    manager.Next();
    game.Wait(0.1);
    manager.Next({{3}});
    game.Wait(0.1);
    EXPECT_EQ(Narration(), "A long first line");
    manager.Next({{7, 5, 3}});
    Frame();
    manager.Next();
    Frame();
    EXPECT_THAT(Narration(), testing::StartsWith("No<color"));

    manager.AllSkip();
    game.Wait(0.05);
    EXPECT_FALSE(manager.IsActive());
    EXPECT_EQ(Narration(), "");
}

TEST_F(DialogueTest, InAutoModeARowStaysASecondOrUntilATap) {
    manager.SetAuto(true);
    Play({Telling("a"), Telling("b"), Telling("c")});
    game.Wait(0.9);
    EXPECT_EQ(Narration(), "a");
    game.Wait(0.2);
    EXPECT_EQ(Narration(), "b");
    manager.Next();
    EXPECT_EQ(Narration(), "c");
    game.Wait(1.1);
    EXPECT_FALSE(manager.IsActive() || manager.IsAuto());
}

TEST_F(DialogueTest, AMistakeNamesItsRowAndLeavesNothingBehind) {
    const std::pair<Dialogue, const char*> cases[] = {
        {{"Dance", {}}, R"(row 2, "Dance": there is no such command)"},
        {{"TalkOnly", {"", "Chef", ""}}, "value 3 is missing"},
        {{"SetHand", {"Foot", "1"}}, "no view root Foot"},
        {{"SetHand", {"", "1,x"}}, R"(found "x" in "1,x")"},
        {{"Tutorial", {"", "120.5", "Text"}}, "expected a number"},
        {{"SetMask", {"", "Nothing", "1"}}, "no template Nothing"}};
    for (const auto& [row, report] : cases) {
        Play({{"Narration", {"", "a"}, false, true}, row});
        game.Wait(0.05);
        EXPECT_THAT([&] { playing.Result(); },
                    testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(report)));
        EXPECT_FALSE(manager.IsActive());
        EXPECT_EQ(Narration(), "");
    }
}

TEST(DialogueGalleryTest, PlaysAllCommandsToTheEnd) {
    program::DrivenGame game({"--gallery", "Dialogue"});
    const int warnings = game.Look().warnings;
    game.Wait(1.2);
    game.SaveScreen("dialogue_typing");
    for (int wait = 1; wait <= 6; ++wait) {
        game.Wait(2);
        if (wait % 3 == 0) game.SaveScreen(fmt::format("dialogue_{}", wait));
        EXPECT_EQ(game.Look().Shows("Now carry it from left to right. Careful!"), wait == 6);
        game.Tap({0, 400});
    }
    EXPECT_EQ(game.Look().warnings, warnings);
}

// -- the main page's

TEST(MainPageTutorialTest, LeadsOverTheHomeOnceAndLeavesNothingBehind) {
    program::HomeGame game(12);
    const program::Sight before = game.Look();
    engine::Task<bool> shown = MainPageTutorialHelper::ShowTutorial();
    engine::Task<bool> second = MainPageTutorialHelper::ShowTutorial();
    for (int stop = 1; stop <= 5; ++stop) {
        game.Wait(0.5);
        game.SaveScreen(fmt::format("home_tutorial_{}", stop));
        // On the play button, which must not hear of it.
        stop < 5 ? game.Tap({-140, -385}) : game.Press("Got it!");
    }
    game.Wait(0.1);
    EXPECT_TRUE(shown.Result());
    EXPECT_FALSE(second.Result());
    EXPECT_FALSE(MainPageTutorialHelper::DialogueObject());
    EXPECT_THAT(game.Look().popups, testing::IsEmpty());
    EXPECT_EQ(game.Look().buttons.size(), before.buttons.size());
    EXPECT_FALSE(MainPageTutorialHelper::ShowTutorial().Result());
}

TEST(MainPageTutorialTest, OneThatIsCutOffOrNeverShownIsNotPlayed) {
    program::HomeGame game(12);
    engine::Task<bool> unknown = MainPageTutorialHelper::ShowTutorialDialogue("NoSuchScript");
    game.Wait(0.1);
    EXPECT_FALSE(unknown.Result());

    engine::Task<bool> left = MainPageTutorialHelper::ShowTutorial();
    game.Wait(0.5);
    game.StartLevel();
    EXPECT_FALSE(left.Result());

    engine::Task<bool> inLevel = MainPageTutorialHelper::ShowTutorial();
    game.Wait(0.1);
    EXPECT_FALSE(inLevel.Result());
    EXPECT_FALSE(ui::ScreenMultiLock::IsLock());
    EXPECT_FALSE(MainPageTutorialHelper::IsClearTutorial());
}

TEST(MainPageTutorialTest, ATapOnTheMaskPressesTheRegisteredTabButton) {
    program::HomeGame game(12);
    const MainPage& page = *ui::PageManager::CurrentPage<MainPage>();
    auto& button = *page.Object().FindBelow("EpisodeButton")->Get<MainPageTabButton>();
    MainPageTutorialHelper::RegisterAsTutorialButton(button);
    const engine::Task<bool> shown = MainPageTutorialHelper::ShowTutorial();
    game.Wait(0.2);
    engine::SceneObject& mask = *MainPageTutorialHelper::DialogueObject()->Object().FindBelow("Mask_Play");
    const engine::Task<> fitting = mask.Get<page_tutorial::TutorialMaskObjectRoot>()->SetMask("ClickMainTab");
    game.Wait(0.2);
    const engine::Rect hole = mask.FindBelow("Hole")->Rect()->WorldArea();
    EXPECT_NEAR(hole.x, button.ButtonTransform().WorldArea().x, 0.1);
    EXPECT_NEAR(hole.y, button.ButtonTransform().WorldArea().y, 0.1);

    game.Tap(hole.Centre());
    game.Wait(1);
    EXPECT_GT(button.ButtonTransform().Size().x, hole.width * 1.9);
    MainPageTutorialHelper::UnregisterAsTutorialButton(button);
    EXPECT_FALSE(MainPageTutorialHelper::GetTutorialButton("MainTabButton"));
}

}  // namespace
}  // namespace game::dialogue
