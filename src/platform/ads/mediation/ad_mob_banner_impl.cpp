/*
 * Drives one banner view from creation through load, show and hide to release, with status as the
 * shared record of where it stands. Initialize must have made the view before Load, Show or Hide
 * can act on it. The SDK's events return through Events, and a load's result ends in the kept load
 * callback. IsLoaded and IsLoadable compare status by order, so the enum's values can't be
 * rearranged freely.
 */
#include "platform/ads/mediation/ad_mob_banner_impl.h"

#include "engine/core/enum_names.h"
#include "platform/ads/ad_manager.h"
#include "platform/ads/mediation/ad_mob_mediation_helper.h"
#include "platform/ads/mediation/full_screen_slot.h"
#include "platform/ads/promotion_log.h"
#include "platform/core/platform.h"

namespace platform::promotion {

using foundation::Assertion;
using foundation::QorviConstants;

AdMobBannerImpl::AdMobBannerImpl(std::string network, bool onBottom, std::string adMobId, AdSize bannerSize)
    : networkInConfig(std::move(network)), adMobId(std::move(adMobId)), bannerSize(bannerSize) {
    bannerOnBottom = onBottom;
    // Needs this->, because the parameter of the same name has been moved from and no longer holds
    // the key.
    CheckAdKey(this->adMobId, "AdMobBannerImpl] Constructor : adMobId is null, empty or whitespace");
}

int AdMobBannerImpl::Initialize() {
    return ModuleGuard("AdMobBannerImpl.Initialize", [this] {
        status = Status::None;
        // An existing view is kept, so a fresh one needs Destroy first, which clears admob.
        if (admob) return;
        admob = engine::AdMediation::Required().CreateBanner(
            adMobId, AdSizeUtil::ConvertPromotionAdSizeToGoogleAdSize(bannerSize).value(),
            bannerOnBottom ? engine::BannerPosition::Bottom : engine::BannerPosition::Top);
        admob->SetEvents(Events());
    });
}

int AdMobBannerImpl::Load(LoadCallback callback) {
    // The callback is captured by copy, since the step may run after Load has returned.
    return LoadWithInitSafety(
        unit, [=, this] { StartLoad(callback); }, callback, admanagerCallback);
}

void AdMobBannerImpl::StartLoad(const LoadCallback& callback) {
    if (!Assertion::Check(admob != nullptr, "AdMobBannerImpl] Load : admob is null"))
        return LogLine("AdMobBannerImpl] Load : Banner Instance is null");
    // An empty callback leaves the earlier one in place. Reload relies on this: it passes none,
    // and the result still reaches the caller of the last Load that gave one.
    if (callback) admanagerCallback.OnAdLoad = callback;
    status = Status::Loading;
    admob->LoadAd(AdMobAdRequestFactory::Create());
    LogStatus("Load");
}

int AdMobBannerImpl::Reload() {
    const auto reload = [this] {
        if (!admob) return LogLine("AdMobBannerImpl] Reload() : admob instance is null");
        Destroy();
        Initialize();
        Load({});
    };
    return LoadWithInitSafety(unit, reload, {}, admanagerCallback);
}

int AdMobBannerImpl::Show() {
    if (!Assertion::Check(admob != nullptr, "AdMobBannerImpl] Show : admob is null"))
        return QorviConstants::Fail;
    return ModuleGuard("AdMobBannerImpl.Show", [this] {
        LogLine("AdMobBannerImpl] Banner.Show");
        // A request that comes before the load is done shows nothing and isn't remembered; the
        // caller has to ask again.
        if (IsLoaded()) {
            admob->Show();
            status = Status::Show;
        }
        LogStatus("Show");
    });
}

int AdMobBannerImpl::Hide() {
    if (!Assertion::Check(admob != nullptr, "AdMobBannerImpl] Hide : admob is null"))
        return QorviConstants::Fail;
    return ModuleGuard("AdMobBannerImpl.Hide", [this] {
        LogLine("AdMobBannerImpl] OnHide");
        if (IsVisible()) {
            admob->Hide();
            status = Status::Hide;
        }
        LogStatus("Hide");
    });
}

int AdMobBannerImpl::Destroy() {
    LogLine("AdMobBannerImpl] OnDestroy");
    if (!admob) return QorviConstants::Fail;
    // Must come before admob is cleared, because Hide refuses to work without a view.
    Hide();
    // admob is null before the handlers are taken off, so code that runs meanwhile already finds
    // no view.
    std::exchange(admob, nullptr)->SetEvents({});
    // Ends the steps still waiting for the old view. A late OnBannerAdLoaded would otherwise use
    // the null admob or report on the next view.
    view.Renew();
    status = Status::Init;
    return QorviConstants::Success;
}

int AdMobBannerImpl::GetBannerHeightInPixel() {
    const int height = AdManager::GetBannerHeightInPixel();
    LogLine("AdMobBannerImpl] GetBannerHeightInPixelImpl :{0}", height);
    return height;
}

engine::AdEvents AdMobBannerImpl::Events() {
    const auto logging = [](const char* event) {
        // Keeps just the pointer, which holds for the string literals passed below but not for a
        // temporary string.
        return [event] { LogLine("AdMobBannerImpl] {0}", event); };
    };
    const auto pay = [this](const std::optional<engine::AdValue>& value) {
        // The response is read now, since the view may be gone when the step runs. The step
        // belongs to the unit, so destroying the view doesn't lose the report.
        unit.Post([value, response = admob->GetResponseInfo()] {
            AdMobPaidEventReporter::Report("AdMobBannerImpl", AdType, value, response);
        });
    };
    return {.clicked = logging("Banner.Click"),
            .opened = logging("OnAdFullScreenContentOpened"),
            .closed = logging("OnAdFullScreenContentClosed"),
            .impressionRecorded = logging("OnAdImpressionRecorded"),
            .paid = pay,
            .failed = [this](const engine::AdError& error) { OnBannerAdLoadFailed(error); },
            .loaded = [this] { view.Post([this] { OnBannerAdLoaded(); }); }};
}

void AdMobBannerImpl::OnBannerAdLoaded() {
    // A network other than "admob" is taken from the configuration as it stands; for "admob" the
    // response names the adapter that filled the request.
    const std::string networkAdapterName =
        networkInConfig != "admob"
            ? networkInConfig
            : admob->GetResponseInfo().value_or(engine::AdResponseInfo()).mediationAdapterClassName;
    // A load reported while the banner is shown or hidden leaves status as it is, or IsVisible and
    // IsHidden would turn false.
    if (!IsLoaded()) status = Status::Loaded;
    LogStatus("OnBannerAdLoaded");
    LogLine("AdMobBannerImpl] Banner.LResult : success");
    LogLine("AdMobBannerImpl] adapterName : {0}",
            networkAdapterName.empty() ? "unknown" : networkAdapterName);
    Platform::SafeCallback(admanagerCallback.OnAdLoad, true);
}

void AdMobBannerImpl::OnBannerAdLoadFailed(const engine::AdError& error) {
    LogLine("AdMobBannerImpl] OnBannerAdLoadFailed Reason : {0}", error.message);
    view.Post([this] {
        LogLine("AdMobBannerImpl] OnBannerAdLoadFailed");
        Platform::SafeCallback(admanagerCallback.OnAdLoad, false);
    });
}

void AdMobBannerImpl::LogStatus(const char* operation) const {
    LogLine("AdMobBannerImpl] {0}::this.status : {1}", operation, engine::EnumName(status));
}

}  // namespace platform::promotion
