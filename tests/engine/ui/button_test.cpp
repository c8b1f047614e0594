#include "engine/ui/button.h"

#include "engine/core/application.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/components.h"
#include "engine/ui/curtain.h"
#include "engine/ui/image.h"
#include "scene_fixture.h"

namespace engine {
namespace {

class Shop : public Component {
public:
    int sales = 0;
    void Describe(Fields& fields) override {
        fields.Operation("Buy", [this] { ++sales; });
    }
};

class ButtonTest : public SceneTest {
protected:
    void Tap(Vec2 place) {
        scene.Input().TouchDown(1, place);
        loop.RunFrame();
        scene.Input().TouchUp(1, place);
        loop.RunFrame();
    }
    Button& AddButton() {
        SceneObject& object = root.AddChild("Button");
        object.Add<LayoutRect>().SetSize({200, 80});
        object.Add<Image>();
        return object.Add<Button>();
    }
};

TEST_F(ButtonTest, ClicksWhileItMay) {
    Button& button = AddButton();
    int clicks = 0;
    const Subscription counting = button.OnClick([&] { ++clicks; });
    Tap({50, 20});
    Tap({150, 20});
    EXPECT_EQ(clicks, 1);
    button.SetInteractable(false);
    EXPECT_EQ(button.State(), ControlState::Disabled);
    Tap({50, 20});
    EXPECT_EQ(clicks, 1);
}

TEST_F(ButtonTest, ItsStateFollowsTheFinger) {
    Button& button = AddButton();
    const auto after = [&](void (Input::*step)(int, Vec2), Vec2 place) {
        (scene.Input().*step)(1, place);
        loop.RunFrame();
        return button.State();
    };
    EXPECT_EQ(after(&Input::TouchDown, {0, 0}), ControlState::Pressed);
    EXPECT_EQ(after(&Input::TouchMove, {300, 0}), ControlState::Selected);
    EXPECT_EQ(after(&Input::TouchMove, {0, 0}), ControlState::Pressed);
    EXPECT_EQ(after(&Input::TouchUp, {0, 0}), ControlState::Selected);
    EXPECT_EQ(after(&Input::TouchDown, {300, 0}), ControlState::Normal);
    EXPECT_EQ(after(&Input::TouchMove, {0, 0}), ControlState::Highlighted);
    after(&Input::TouchUp, {0, 0});
    after(&Input::TouchDown, {0, 0});
    button.Object().SetActive(false);
    EXPECT_EQ(button.State(), ControlState::Normal);
    EXPECT_EQ(scene.Touches().Selected(), nullptr);
}

TEST_F(ButtonTest, FadesToTheTintOfItsStateWhileTheGameStandsStill) {
    Button& button = AddButton();
    button.SetColors({.disabled = {0.25f, 0.5f, 0.5f, 0.5f}, .multiplier = 2, .fadeDuration = 0.2f});
    loop.SetTimeScale(0);
    button.SetInteractable(false);
    loop.RunFrame();
    EXPECT_NEAR(button.Target()->Shade().r, 1.25f, 0.001f);
    loop.RunFrame();
    EXPECT_EQ(button.Target()->Shade(), (Color{0.5f, 1, 1, 1}));
}

TEST_F(ButtonTest, ItsListenersComeOffAndGoBackOn) {
    RegisterUiComponents();
    RegisterComponent<Shop>("Shop");
    assets.templates.Add("Shop", R"({"Shop": {}, "Button": {"onClick": "Buy"}})");
    SceneObject& shop = *assets.templates.Create("Shop", root);
    Button& button = *shop.Get<Button>();
    button.AddListener([&] { log.push_back("own"); });

    const auto taken = button.TakeListeners();
    button.AddListener([&] {
        button.RemoveAllListeners();
        button.PutBackListeners(taken);
        log.push_back("borrowed");
    });
    button.Click();
    EXPECT_EQ(shop.Get<Shop>()->sales, 0);
    button.Click();
    EXPECT_EQ(shop.Get<Shop>()->sales, 1);
    EXPECT_EQ(log, (std::vector<std::string>{"borrowed", "own"}));
}

TEST_F(ButtonTest, ATemplateBindsTheClickToAnOperationAbove) {
    RegisterUiComponents();
    RegisterComponent<Shop>("Shop");
    RegisterComponent<LayoutRect>("LayoutRect");
    assets.templates.Add("Shop", R"({"Shop": {}, "children": [
        {"name": "Buy", "LayoutRect": {"size": [100, 50]}, "Image": {}, "Button": {"onClick": "Buy"}},
        {"name": "Sell", "LayoutRect": {"position": [200, 0]}, "Image": {}, "Button": {"onClick": "Sell"}}]})");
    SceneObject* shop = assets.templates.Create("Shop", root);
    Tap({0, 0});
    EXPECT_EQ(shop->Get<Shop>()->sales, 1);
    Tap({200, 0});
    Tap({200, 0});
    EXPECT_EQ(console, std::vector<std::string>{"Scene/Shop/Sell: nothing above knows \"Sell\""});
}

TEST_F(ButtonTest, AClickIsHeardOnceUnlessItComesToNothing) {
    Button::SetSoundPlayer([this](std::string_view sound) { log.emplace_back(sound); });
    Button& button = AddButton();
    const auto heardOfClick = [&] {
        log.clear();
        button.Click();
        return log;
    };
    using Log = std::vector<std::string>;
    EXPECT_EQ(heardOfClick(), Log{"button_click"});
    bool isBusy = true;
    button.AddListener([&] {
        if (isBusy) Button::SilenceClick();
    });
    button.AddListener([&] { log.push_back("done"); });
    EXPECT_EQ(heardOfClick(), Log{"done"});
    isBusy = false;
    EXPECT_EQ(heardOfClick(), (Log{"done", "button_click"})) << "a click may switch the sounds on";
    button.SetSound("bell");
    EXPECT_EQ(heardOfClick(), (Log{"done", "bell"}));
    button.SetSound("");
    EXPECT_EQ(heardOfClick(), Log{"done"});
    button.SetSound("bell");
    button.SetInteractable(false);
    EXPECT_EQ(heardOfClick(), Log());
    Button::SetSoundPlayer({});
}

TEST_F(ButtonTest, WhatCostsSomethingTakesNoHastyTap) {
    RegisterUiComponents();
    RegisterComponent<Shop>("Shop");
    RegisterComponent<LayoutRect>("LayoutRect");
    assets.templates.Add("Shop", R"({"Shop": {}, "LayoutRect": {"size": [100, 50]}, "Image": {},
        "Button": {"onClick": "Buy", "deliberate": true}})");
    const Shop& shop = *assets.templates.Create("Shop", root)->Get<Shop>();
    const auto tapAfter = [&](double seconds) {
        loop.RunFor(seconds);
        Tap({0, 0});
        return shop.sales;
    };
    EXPECT_EQ(tapAfter(1), 1);
    EXPECT_EQ(tapAfter(0.1), 2) << "it has not come anew";

    // Whoever goes on tapping has not looked yet.
    scene.Touches().StartSettling();
    for (int tap = 0; tap < 3; ++tap)
        EXPECT_EQ(tapAfter(0.2), 2);
    EXPECT_EQ(tapAfter(0.7), 3);

    scene.Touches().StartSettling();
    EXPECT_EQ(tapAfter(0.8), 4) << "nobody was tapping";

    scene.Touches().StartSettling();
    for (int tap = 0; tap < 5; ++tap)
        EXPECT_EQ(tapAfter(0.2), 4);
    EXPECT_EQ(tapAfter(0.2), 5) << "two seconds of tapping are no accident";

    // What came with the last picture before the game hung may have been tapped at once.
    loop.RunFor(2);
    scene.Touches().StartSettling();
    loop.RunFrame();
    loop.SetStep(3);
    Tap({0, 0});
    EXPECT_EQ(shop.sales, 5);
    loop.SetStep(0.1);
    EXPECT_EQ(tapAfter(1), 6);

    // The second tap on the button of a phone's alert.
    loop.RunFor(1);
    Application::SetPaused(true);
    Application::SetPaused(false);
    EXPECT_EQ(tapAfter(0.3), 6);
}

TEST_F(ButtonTest, TheBackKeyIsATapOfTheSeries) {
    const auto isHastyAfter = [&](double seconds) {
        loop.RunFor(seconds);
        scene.Input().KeyDown("Escape");
        loop.RunFrame();
        scene.Input().KeyUp("Escape");
        loop.RunFrame();
        return scene.Touches().IsHasty();
    };
    scene.Touches().StartSettling();
    for (int press = 0; press < 2; ++press)
        EXPECT_TRUE(isHastyAfter(0.28));
    EXPECT_FALSE(isHastyAfter(0.7));
}

TEST_F(ButtonTest, ACurtainLetsTouchesThroughItsHoles) {
    Button& button = AddButton();
    int clicks = 0;
    const Subscription counting = button.OnClick([&] { ++clicks; });
    SceneObject& veil = root.AddChild("Curtain");
    veil.Add<LayoutRect>().Fill();
    auto& curtain = veil.Add<Curtain>();
    Tap({0, 0});
    EXPECT_EQ(clicks, 0);
    curtain.SetHoles({{Rect::Around({0, 0}, {100, 100}), 50}});
    Tap({0, 0});
    EXPECT_EQ(clicks, 1);
    // In the hole's rectangle, outside its round corner.
    Tap({45, 39});
    EXPECT_EQ(clicks, 1);
}

TEST_F(ButtonTest, KeepsTheLookThatItsImageWasGiven) {
    Button& button = AddButton();
    Image& image = *button.Object().Get<Image>();
    button.SetPressedSprite(std::make_shared<Sprite>());
    for (const Color tint : {Color{1, 0, 0, 0.5f}, Color{0, 1, 0, 1}}) {
        const SpriteRef sprite = std::make_shared<Sprite>();
        image.SetSprite(sprite);
        image.SetTint(tint);
        Tap({0, 0});
        EXPECT_EQ(image.Shown(), sprite);
        EXPECT_EQ(image.Tint(), tint);
    }
}

}  // namespace
}  // namespace engine
