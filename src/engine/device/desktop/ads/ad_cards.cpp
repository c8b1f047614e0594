/*
 * Draws the made-up ads by filling templates with one of a few creatives, chosen by the ad's
 * number. A full-screen card gets its buttons and, for a video, a player that shows the countdown.
 * The banner layer compares the number on the screen with that of the mediation in each frame and
 * rebuilds its card when they differ. Presses leave through callbacks.
 */
#include "engine/device/desktop/ads/ad_cards.h"

#include "engine/device/desktop/ads/desktop_ad_mediation.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

namespace engine {
namespace {

struct Creative {
    const char *name, *slogan, *sprite;
    Color ground;
};

constexpr Creative creatives[]{
    {"Sock Rocket", "Send every lost sock back home", "ad_rocket", {0.16f, 0.2f, 0.48f, 1}},
    {"Cactus Cuddles", "The plant app that hugs back", "ad_cactus", {0.78f, 0.36f, 0.2f, 1}},
    {"Whale Mail", "Slow letters, from the deep", "ad_whale", {0.05f, 0.42f, 0.5f, 1}}};

// Design units for one density-independent pixel.
constexpr float unitsPerDp = 1.75f;

// Holds the subscription for as long as the button's object lives. Without it the action would be
// dropped as soon as WhenPressed returned.
class AdButtonAction final : public Component {
public:
    AdButtonAction(Button& button, std::function<void()> action)
        : clicking(button.OnClick(std::move(action))) {}

private:
    Subscription clicking;
};

void WhenPressed(SceneObject& object, std::function<void()> action) {
    object.Add<AdButtonAction>(*object.Get<Button>(), std::move(action));
}

// Plays while the game is paused, when no component is updated.
class AdVideoPlayer final : public Component {
public:
    explicit AdVideoPlayer(FullScreenAdLook look) : look(look) {}

    void WhenCreated() override {
        playing = FrameLoop::Current().On(FramePhase::Paused, [this] { Play(); });
        // Fills the card at once, or it would show the template's own texts until the next paused
        // frame.
        Play();
    }
    void WhenDestroyed() override { playing.Cancel(); }

private:
    void Play() {
        // Of a video of 5 seconds, 2.3 have been played: 2.7 are left, shown as 3, and the bar
        // reaches 0.46. Past the end `played` stays at the length, so the bar is full and the
        // picture stops swinging. The length must be above zero, for it divides.
        const double played = std::min(FrameLoop::Current().ClockTime() - look.start, look.length);
        const int left = static_cast<int>(std::ceil(look.length - played));
        Object().FindBelow("Status")->Get<TextLabel>()->SetText(left > 0 ? fmt::format("Reward in {} s", left)
                                                                         : "Reward earned");
        Object().FindBelow("Played")->Rect()->SetAnchors({0, 0},
                                                         {static_cast<float>(played / look.length), 1});
        Object().FindBelow("Picture")->SetLocalAngle(static_cast<float>(7 * std::sin(3 * played)));
    }

    FullScreenAdLook look;
    Subscription playing;
};

// Null when the template can't be made; callers then add nothing.
SceneObject* AddCreative(SceneObject& parent, const char* templateName, int number) {
    SceneAssets& assets = parent.GetScene().Assets();
    SceneObject* const card = assets.templates.Create(templateName, parent);
    if (!card) return nullptr;
    // With three creatives, number 4 gives index 1, Cactus Cuddles. The cast keeps the index in
    // range for a negative number too.
    const Creative& creative = creatives[static_cast<size_t>(number) % std::size(creatives)];
    card->Get<Image>()->SetTint(creative.ground);
    card->FindBelow("Name")->Get<TextLabel>()->SetText(creative.name);
    card->FindBelow("Slogan")->Get<TextLabel>()->SetText(creative.slogan);
    card->FindBelow("Picture")->Get<Image>()->SetSprite(assets.sprites.Find(creative.sprite));
    return card;
}

}  // namespace

void AddFullScreenAdCard(const FullScreenAdLook& look, SceneObject& parent,
                         const std::function<void(const std::string&)>& press) {
    SceneObject* const card = AddCreative(parent, "FullScreenAd", look.creative);
    if (!card) return;
    for (const char* name : {"Install", "Close"})
        WhenPressed(*card->FindBelow(name), [press, name] { press(name); });
    card->FindBelow("Progress")->SetActive(look.length > 0);
    if (look.length > 0) card->Add<AdVideoPlayer>(look);
}

void AdBannerLayer::EachFrame() {
    const auto banner = ads.Banner();
    // Served ads count from 1, so 0 stands for no banner. A banner that has loaded again has a new
    // number and is drawn anew.
    const int creative = banner ? banner->creative : 0;
    if (std::exchange(shownCreative, creative) == creative) return;
    for (SceneObject* shown : Object().Children())
        shown->Destroy();
    SceneObject* const card = banner ? AddCreative(Object(), "BannerAd", creative) : nullptr;
    if (!card) return;

    const float screenWidth = Object().Rect()->Size().x;
    const float width = static_cast<float>(banner->size.width) * unitsPerDp;
    // The same point serves as anchor and pivot, which puts the card flush against the top or
    // bottom edge, in the middle.
    const Vec2 edge{0.5f, banner->position == BannerPosition::Top ? 1.f : 0.f};
    LayoutRect& rect = *card->Rect();
    rect.SetAnchors(edge);
    rect.SetPivot(edge);
    // A width of 320 gives 560 units, or the screen's width if that is less. A width of zero takes
    // the whole screen's.
    rect.SetSize({width > 0 ? std::min(width, screenWidth) : screenWidth,
                  static_cast<float>(DesktopAdMediation::HeightOf(banner->size)) * unitsPerDp});
    rect.SetAnchoredPosition({0, 0});
    WhenPressed(*card, banner->click);
}

}  // namespace engine
