/*
 * Registers a page component and two page templates by name, then gives each template a button
 * that asks for a change to it. The component takes itself out of the page manager when it goes.
 * Registration comes first because the first template names the component and the second builds on
 * the first.
 */
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "game/ui/pages/page_changer.h"
#include "game/ui/pages/page_utility.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/page/page_manager.h"

namespace tools {

using namespace engine;

namespace {

class SamplePage final : public ui::PageHandler {
public:
    void WhenDestroyed() override {
        // A page that is no longer current leaves the manager alone, so its end can't wipe out the
        // page that replaced it.
        if (ui::PageManager::CurrentPage() == this) ui::PageManager::Clear();
    }
};

}  // namespace

void ShowTransitions(SceneObject& page) {
    RegisterComponent<SamplePage>("SamplePage");
    TemplateLibrary& templates = page.GetScene().Assets().templates;
    templates.Add("CoinPage",
                  R"({"SamplePage": {}, "position": [0, 250], "Image": {"sprite": "reward_coin_stk"}})");
    templates.Add("HeartPage", R"({"template": "CoinPage", "Image": {"sprite": "reward_heart_stk"}})");
    // Beside the page, which is smaller than the screen.
    if (!game::PageChanger::IsReadyForTransition()) templates.Create("TransitionCanvas", *page.Parent());

    AddTray(page, {-330, 100, 660, 300});
    page.AddChild("Pages").Add<ui::PageParent>();
    float y = 0;
    for (const char* name : {"CoinPage", "HeartPage"}) {
        // The captured pointer refers to a string literal, so it outlives the loop.
        OnClick(AddButton(page, name, Rect::Around({0, y}, {340, 90})),
                [name] { game::PageUtility::StartChange(name); });
        y -= 110;
    }
    AddCaption(page, "the first change shows the splash, later ones any screen", {0, -220});
}

}  // namespace tools
