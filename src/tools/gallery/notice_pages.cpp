/*
 * Fills two gallery pages. ShowNotices lays out toasts, badges and an overlay, ShowChanges a scene
 * switch with its progress bar, two pages to turn and two popups. Both build their parts below the
 * page object first, then hang lambdas on buttons that call the shared ui managers. Badge news,
 * the current page and the overlay on show are therefore kept by those managers and not by the
 * page, so names given to objects and templates here must match the strings passed to the
 * managers.
 */
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_loader.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/badge/badge.h"
#include "ui/lock/screen_lock.h"
#include "ui/overlay/overlay_manager.h"
#include "ui/page/page_manager.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"
#include "ui/transition/fade_transition.h"
#include "ui/transition/scene_switcher.h"
#include "ui/transition/spotlight_transition.h"

#include <array>
#include <optional>

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

constexpr std::array galleryBadgeTypes{ui::BadgeType(0, "GreenDot"), ui::BadgeType(1, "RedDot")};

void AddAction(SceneObject& page, std::string text, Vec2 position, std::function<void()> action) {
    OnClick(AddButton(page, std::move(text), Rect::Around(position, {206, 84})), std::move(action));
}

void AddBadges(SceneObject& page) {
    // Four hearts stand at x = -240, -80, 80 and 240: both sizes of the first type, then both of
    // the second. With the test against -200 further down, just the first gets the Dot look and
    // the other three get Count.
    float x = -240;
    for (const ui::BadgeType type : galleryBadgeTypes) {
        for (const ui::BadgeSize size : {ui::BadgeSize(0, "Small"), ui::BadgeSize(1, "Medium")}) {
            AddImage(page, "reward_heart", Rect::Around({x, 0}, {110, 110})).SetKeepAspect(true);
            SceneObject& corner = page.AddChild("Badge");
            corner.SetLocalPosition({x + 44, 40});
            corner.Add<ui::Badge>().SetBadgePath(
                type, size, x < -200 ? ui::BadgeLook::Dot : ui::BadgeLook::Count, {"gallery"});
            x += 160;
        }
    }
}

// The current count of last nodes becomes the name of the new one: with a count of 2, the path is
// "gallery/2". The count is taken per type, so the two types number their news separately. The
// badges are updated once, after both additions.
void AddNews() {
    auto& badges = ui::BadgeManager::Instance();
    for (const ui::BadgeType type : galleryBadgeTypes)
        badges.AddBadge(type, fmt::format("gallery/{}", badges.GetLastNodesCount(type, "gallery")));
    badges.UpdateAllBadges();
}

// Names the common path "gallery", not the numbered paths that AddNews made below it, so no list
// of them has to be kept here.
void RemoveNews() {
    for (const ui::BadgeType type : galleryBadgeTypes)
        ui::BadgeManager::Instance().RemoveBadge(type, "gallery");
    ui::BadgeManager::Instance().UpdateAllBadges();
}

// Takes itself out of PageManager when it is destroyed while current, since the manager is shared
// and would otherwise go on naming a page that is gone. If another page is current, that one is
// left alone.
class PicturePage final : public ui::PageHandler {
public:
    void WhenDestroyed() override {
        if (ui::PageManager::CurrentPage() == this) ui::PageManager::Clear();
    }
};

// Lends the manager a transition for a single change. The usual one is copied before it is
// replaced and put back right after Change, so later changes elsewhere are not affected. A current
// page must exist, because its name decides the target: "star" leads to "reward_coin", and any
// other name leads to "star".
void TurnPage(std::shared_ptr<ui::IPageTransition> transition) {
    const auto usual = ui::PageManager::Transition();
    ui::PageManager::SetTransition(std::move(transition));
    ui::PageManager::Change(ui::PageManager::CurrentPage()->GetName() == "star" ? "reward_coin" : "star");
    ui::PageManager::SetTransition(usual);
}

class PlainPopup final : public ui::BasePopupHandler {
public:
    PlainPopup() : BasePopupHandler("PlainPopup") {}
};

// The name serves as template key, title text and argument to Show. The animation is a bare JSON
// member without a comma at its end, as the format supplies that. Both go into the JSON unescaped,
// so a quote in the name would break it. Component and template are registered before Show, which
// is given nothing but the name.
void ShowPlainPopup(const std::string& name, std::string_view animation) {
    RegisterComponent<PlainPopup>("PlainPopup");
    Scene::Current().Assets().templates.Add(name,
                                            fmt::format(R"({{"template": "BasePopup", "PlainPopup": {{}}, {},
        "children": [{{"name": "Panel", "children": [{{"name": "Title", "TextLabel": {{"text": "{}"}}}},
            {{"name": "Picture", "LayoutRect": {{"size": [220, 220]}}, "Image": {{"sprite": "reward_heart"}}}}]}}]}})",
                                                        animation, name));
    ui::PopupManager::Show(name);
}

// The scenes stand above the gallery, and go with its page.
class SceneProgress final : public Component {
public:
    // Shared with the switching routine, which gets its own pointer to it. That is why progress is
    // stored here and fetched by EachFrame, and the listener keeps no reference to the bar.
    struct Listener final : ui::IChangeScene {
        void OnChangeSceneUpdate(float progress) override { shown = progress; }
        void OnChangeSceneComplete() override { lock.reset(); }

        float shown = 0;
        // Filled by Change and emptied on completion, so the screen stays locked for the length of
        // a switch.
        std::optional<ui::ScreenMultiLock> lock;
    };

    explicit SceneProgress(Image& bar) : bar(bar) {}

    void Change() {
        listener->lock.emplace();
        // The bool is used as an index: if the cubes are loaded it is 1 and picks the rewards,
        // otherwise it is 0 and picks the cubes.
        const bool showsCubes = GetScene().Loader().Find(scenes[0]);
        StartRoutine(ui::SceneSwitcher::Change(scenes[showsCubes], listener));
    }
    void WhenCreated() override { GetScene().Loader().Load(scenes[0]); }
    void EachFrame() override { bar.SetFillAmount(listener->shown); }
    // Either scene may be the loaded one, depending on how often the button was pressed, so both
    // names are tried and a name that isn't found is passed over.
    void WhenDestroyed() override {
        for (const char* name : scenes) {
            if (SceneObject* scene = GetScene().Loader().Find(name)) GetScene().Loader().Unload(*scene);
        }
    }

private:
    static constexpr std::array scenes{"GalleryCubesScene", "GalleryRewardsScene"};

    Image& bar;
    const std::shared_ptr<Listener> listener = std::make_shared<Listener>();
};

}  // namespace

void ShowNotices(SceneObject& page) {
    using ui::MessagePos, ui::MessageType, ui::OverlayManager;
    // This is a pointer to the Instance function, not the system itself. The lambdas call it on
    // each press, so nothing is fetched while the page is being built.
    const auto toasts = ui::ToastMessageSystem::Instance;
    AddTray(page, {-335, 330, 670, 170});
    AddAction(page, "Text", {-218, 430},
              [toasts] { toasts().ShowMessage(MessageType::MustOpenLevel, "12"); });
    AddAction(page, "Long text", {0, 430}, [toasts] {
        toasts().ShowMessage(MessageType::RequiredLevelLimit, "40", MessagePos::CenterLow);
    });
    AddAction(page, "Picture", {218, 430}, [toasts] { toasts().ShowMessage(MessageType::InfiniteBooster); });
    AddCaption(page, "toasts", {0, 358});

    SceneObject& tray = AddTray(page, {-335, 0, 670, 300});
    SceneObject& row = tray.AddChild("Badges");
    row.SetLocalPosition({0, 60});
    AddBadges(row);
    AddNews();
    AddAction(tray, "More news", {-120, -80}, AddNews);
    AddAction(tray, "All read", {120, -80}, RemoveNews);

    AddTray(page, {-335, -440, 670, 170});
    SceneObject& overlays = page.AddChild("Overlays");
    SceneObject& coins = AddImage(overlays, "progress_bar", Rect::Around({170, -355}, {220, 56})).Object();
    // AddImage named the object after its sprite. The new name is the one by which OverlayManager
    // shows and closes it.
    coins.SetName("GalleryOverlay");
    AddImage(coins, "coin", Rect::Around({-100, 0}, {76, 76}));
    AddText(coins, "2500", Rect::Around({14, 2}, {150, 50}), 32);
    coins.Add<ui::OverlayHandler>();
    // Added after the coins have their handler, so the child is complete when its parent component
    // is created. Show comes last for the same reason.
    overlays.Add<ui::OverlayParent>();
    OverlayManager::Show("GalleryOverlay");
    AddAction(page, "Overlay", {-170, -355}, [] {
        if (OverlayManager::IsActive("GalleryOverlay")) return OverlayManager::Close("GalleryOverlay");
        OverlayManager::Show("GalleryOverlay");
    });
}

void ShowChanges(SceneObject& page) {
    AddTray(page, {-335, 190, 670, 300});
    AddImage(page, "progress_bar", Rect::Around({110, 250}, {380, 44}));
    // The fill is 368 by 32 inside a bar of 380 by 44, which leaves an edge of 6 on each side. The
    // button below refers to this component, and both belong to the same page.
    auto& progress =
        page.Add<SceneProgress>(AddImage(page, "progress_fill", Rect::Around({110, 250}, {368, 32})));
    AddAction(page, "Scene", {-210, 250}, [&progress] { progress.Change(); });

    AddTray(page, {-335, -220, 670, 380});
    SceneObject& pages = page.AddChild("Pages");
    // The sprite names become the object names, and these are the page names that TurnPage
    // compares and asks for.
    for (const char* sprite : {"star", "reward_coin"})
        AddImage(pages, sprite, Rect::Around({0, 20}, {200, 200})).Object().Add<PicturePage>();
    pages.Add<ui::PageParent>();
    // Gives TurnPage the current page it relies on, before a button can be pressed.
    ui::PageManager::ChangeImmediate("star");
    AddAction(page, "Fade", {-120, -150}, [] { TurnPage(std::make_shared<ui::FadeTransition>(1)); });
    AddAction(page, "Spotlight", {120, -150},
              [] { TurnPage(std::make_shared<ui::SpotlightTransition>(1.4f)); });

    AddTray(page, {-335, -420, 670, 170});
    // "Panel" is the child that ShowPlainPopup puts into its template; renaming it there means
    // changing both animations here.
    AddAction(page, "Scale", {-120, -320}, [] {
        ShowPlainPopup("Scaled",
                       R"("ScaleAnimation": {"curtain": "Curtain", "root": "Panel", "inFadeRoot": true,
            "outFadeRoot": true, "outDuration": 0.25, "outEaseType": "InBack"})");
    });
    AddAction(page, "Slide", {120, -320},
              [] { ShowPlainPopup("Slid", R"("SlideAnimation": {"root": "Panel"})"); });
    AddCaption(page, "other ways for a popup to come and go", {0, -392});
}

}  // namespace tools
