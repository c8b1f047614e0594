/*
 * Loads the banner when Run asks for it, and shows, hides or reloads it on request. RunBannerAds
 * starts a load whose callback calls ShowBanner, the same way in that outside callers take.
 * Requests are dropped when ads are prohibited or there is no banner.
 */
#include "platform/ads/ad_manager.h"
#include "platform/ads/promotion_log.h"

namespace platform::promotion {

// Run has already tested that there is a banner.
void AdManager::RunBannerAds() {
    LogLine("AdManager.RunBannerAds");
    banner->Initialize();
    if (!banner->IsLoadable()) return;
    banner->Load([this](bool success) {
        LogLine(
            "BannerInst.Load::Callback from AdManager.RunBannerAds::success:{0},BannerInst.IsLoaded:{1}, "
            "BannerInst.IsHidden:{2}",
            success, banner->IsLoaded(), banner->IsHidden());
        // A banner that reports itself hidden when its load ends is left so.
        if (success && banner->IsLoaded() && !banner->IsHidden()) ShowBanner();
    });
}

void AdManager::ShowBanner() {
    LogLine("AdManager :: ShowBanner :: Start");
    if (IsBannerProhibited("ShowBanner") || !HasBanner()) return;
    // The request isn't remembered; the callback of the load shows the banner later.
    if (!banner->IsLoaded()) return LogLine("AdManager :: ShowBanner :: The banner hasn't loaded yet!");
    banner->Show();
}

void AdManager::HideBanner() {
    LogLine("AdManager :: HideBanner :: Start");
    if (!IsBannerProhibited("HideBanner") && HasBanner()) banner->Hide();
}

void AdManager::BannerReload() {
    if (IsBannerProhibited("BannerReload")) return;
    // After Stop the banner object is still there though destroyed, so HasBanner alone wouldn't
    // hold back the reload.
    if (!running) return LogLine("AdManager :: BannerReload :: Running is false");
    if (HasBanner()) banner->Reload();
}

int AdManager::GetBannerHeightInPixel() {
    IMediationHelper* const helper = MediationHelper();
    return helper && Config() ? helper->GetBannerHeightInPixel(Config()->bannerSize) : 0;
}

bool AdManager::IsBannerProhibited(const char* operation) const {
    if (IsProhibited()) LogLine("AdManager :: {0} :: Ad is Prohibited in this device.", operation);
    return IsProhibited();
}

bool AdManager::HasBanner() const {
    if (!banner) WarnLine("Banner Instance is null");
    return banner != nullptr;
}

}  // namespace platform::promotion
