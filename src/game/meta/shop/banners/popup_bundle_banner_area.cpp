/*
 * Gathers the bundle banners below it and shows those with an offer, stacked in a column. The
 * strip asks CanShow, then has Setup fill the banners, and later finds the tapped one by name.
 * Chance logs opened by SetChanceInfo are remembered until UnInit.
 */
#include "game/meta/shop/banners/popup_bundle_banner_area.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/layout_group.h"
#include "foundation/diagnostics/debugger.h"
#include "game/meta/shop/banners/popup_bundle_banner.h"
#include "game/meta/shop/store/store_data.h"

#include <algorithm>

namespace game {

// One test for choosing the area, setting it up and logging, so that these agree.
static bool HasOffer(const PopupBundleBanner* banner) {
    return StoreData::IsOnSale(banner->BundleId()) && banner->CanShow();
}

void PopupBundleBannerArea::WhenCreated() {
    bundleBanners = Object().AllBelow<PopupBundleBanner>();
}

bool PopupBundleBannerArea::CanShow() const {
    return std::ranges::any_of(bundleBanners, HasOffer);
}

void PopupBundleBannerArea::Setup() {
    for (PopupBundleBanner* banner : bundleBanners) {
        const bool shows = HasOffer(banner);
        banner->Object().SetActive(shows);
        if (shows) banner->Setup();
    }
    // The strip needs the height now.
    column->Arrange();
}

void PopupBundleBannerArea::SetChanceInfo(LogHelper::How how) {
    for (const PopupBundleBanner* banner : bundleBanners) {
        if (!HasOffer(banner)) continue;
        // Kept because an offer may have ended by the time UnInit closes its log.
        chanceInfoWhereList.push_back(banner->Where());
        LogHelper::CreateChanceLoggerIfNotExist(banner->Where(), how);
    }
}

void PopupBundleBannerArea::UnInit() {
    // The exchange empties the list, so a second UnInit closes nothing twice.
    for (const std::string& where : std::exchange(chanceInfoWhereList, {}))
        LogHelper::RemoveChanceProcessIfExist(where);
    for (PopupBundleBanner* banner : bundleBanners)
        banner->Release();
}

PopupBundleBanner* PopupBundleBannerArea::GetClickedBundleBanner(const std::string& buttonName) const {
    const auto found = std::ranges::find(
        bundleBanners, buttonName, [](const PopupBundleBanner* banner) { return banner->Object().Name(); });
    return found == bundleBanners.end() ? nullptr : *found;
}

engine::Task<> PopupBundleBannerArea::AnimEnter() {
    foundation::Debugger::Assert(canvasArea, "SetUIArrange First");
    if (!canvasArea) return {};
    // A marker at -900 in the canvas's coordinates makes the slide start at -450.
    return SlideIn(canvasArea->PointFromWorld(startPosTransform->WorldPosition()).y / 2);
}

void PopupBundleBannerArea::Describe(engine::Fields& fields) {
    PopupBannerArea::Describe(fields);
    fields.Add("startPosTransform", startPosTransform).Add("canvasArea", canvasArea).Add("column", column);
}

}  // namespace game
