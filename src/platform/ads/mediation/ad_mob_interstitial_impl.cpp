/*
 * Takes an interstitial through load, show and close and then gets the next one ready. Load leads
 * through StartLoad and OnLoadCompleted to OnAdLoaded or OnAdFailedToLoad. Show leads to ShowAd,
 * and its outcomes meet in Finish, which answers the caller. The ad, its status and the scopes for
 * posted steps live in slot, while admanagerCallback holds the callbacks; a pending OnAdClosed
 * marks a request that still awaits its answer.
 */
#include "platform/ads/mediation/ad_mob_interstitial_impl.h"

#include "engine/audio/audio_pause.h"
#include "engine/core/console.h"
#include "engine/core/enum_names.h"
#include "platform/ads/ad_manager.h"
#include "platform/ads/mediation/ad_mob_mediation_helper.h"
#include "platform/ads/promotion_log.h"
#include "platform/core/platform.h"

namespace platform::promotion {

AdMobInterstitialImpl::AdMobInterstitialImpl(std::string key) : interstitialKey(std::move(key)) {
    CheckAdKey(interstitialKey, "AdMobInterstitialImpl] Constructor : key is null,empty or whitespace");
}

void AdMobInterstitialImpl::Initialize() {
    LogLine("AdMobInterstitialImpl] OnInit()");
}

void AdMobInterstitialImpl::Destroy() {
    LogLine("AdMobInterstitialImpl] Destroy()");
    if (slot.DestroyAd()) LogLine("AdMobInterstitialImpl] admob object Destroyed");
    slot.status = Status::Init;
}

void AdMobInterstitialImpl::Load(LoadCallback adManagerLoadCallback) {
    LoadWithInitSafety(
        slot.unit, [=, this] { StartLoad(adManagerLoadCallback); }, adManagerLoadCallback, admanagerCallback);
}

void AdMobInterstitialImpl::StartLoad(const LoadCallback& callback) {
    // An ad already held is given up first. Destroy sets the status to Init, so the check below
    // then passes.
    if (slot.admob) Destroy();
    // Stops a second load while one is running; the running one goes on and will report.
    if (!IsLoadable()) {
        return engine::Console::Write(
            engine::ConsoleEntry::Warning,
            "AdMobInterstitialImpl] Load(). Not loadable status : " + engine::EnumName(slot.status));
    }
    // Retries and follow-up loads pass an empty callback, so their results go to the last one
    // given.
    if (callback) admanagerCallback.OnAdLoad = callback;
    slot.status = Status::Loading;
    engine::AdMediation::Required().LoadInterstitial(
        interstitialKey, AdMobAdRequestFactory::Create(),
        slot.unit.Bind(std::bind_front(&AdMobInterstitialImpl::OnLoadCompleted, this)));
}

void AdMobInterstitialImpl::OnLoadCompleted(const std::shared_ptr<engine::FullScreenAd>& ad,
                                            const std::optional<engine::AdError>& error) {
    // An error counts as failure even if an ad came with it.
    if (ad && !error) {
        // The first ad wins; a second answer mustn't replace the one held.
        if (slot.admob) return;
        slot.Keep(ad, Events());
        // Until this step has run the ad is held but the status is still Loading, so it doesn't
        // count as loaded.
        return slot.unit.Post([this] { OnAdLoaded(); });
    }
    LogLine("Interstitial ad failed to load an ad with error : {0}",
            error && !error->message.empty() ? error->message : "Unexpected Error");
    LogLine("AdMobInterstitialImpl] OnAdFailedToLoad Interstitial.LResult : ");
    slot.unit.Post([this] { OnAdFailedToLoad(); });
}

void AdMobInterstitialImpl::OnAdLoaded() {
    // Between the post and this step the ad may have been destroyed or its show begun, and setting
    // Loaded would then be wrong.
    if (!slot.admob || slot.status == Status::Show) return;
    LogLine("AdMobInterstitialImpl] OnAdLoaded [AdMob] : {0}", slot.responseData.ToString());
    slot.status = Status::Loaded;
    Platform::SafeCallback(admanagerCallback.OnAdLoad, true);
    // A restricted show that started this load may be waiting for it; its zone was kept by
    // ShowRestricted.
    if (const auto zone = slot.TakeWaitingShow()) {
        LogLine("AdMobInterstitialImpl.OnAdLoaded [RestrictedAds] Interstitial.Show");
        ShowAd(*zone);
    }
}

void AdMobInterstitialImpl::OnAdFailedToLoad() {
    LogLine("AdMobInterstitialImpl] OnAdFailedToLoad");
    // An ad that arrived in the meantime makes this failure out of date, so there is neither a
    // report nor a retry.
    if (slot.admob) return;
    // Brings the status from Loading back to Init; without that, StartLoad would refuse the retry.
    Destroy();
    Platform::SafeCallback(admanagerCallback.OnAdLoad, false);
    slot.RetryLater([this] { Load({}); });
}

engine::AdEvents AdMobInterstitialImpl::Events() {
    const auto click = [this] {
        LogLine("AdMobInterstitialImpl] OnAdClicked");
        didClicked = true;
    };
    const auto pay = [this](const std::optional<engine::AdValue>& value) {
        // The response is captured at once because the ad may be destroyed before the step runs.
        // The report is a step of the unit, not of the show.
        slot.unit.Post([value, response = slot.ResponseInfo()] {
            AdMobPaidEventReporter::Report("AdMobInterstitialImpl", AdType, value, response);
        });
    };
    const auto fail = [this](const engine::AdError& error) {
        slot.show.Post([this, error] { OnAdFullScreenContentFailed(error.message); });
    };
    return {.clicked = [this, click] { slot.show.Post(click); },
            .opened = [this] { slot.show.Post([this] { OnAdFullScreenContentOpened(); }); },
            .closed = [this] { slot.show.Post([this] { OnAdFullScreenContentClosed(); }); },
            .impressionRecorded = [] { LogLine("AdMobInterstitialImpl] (OnAdImpressionRecorded)"); },
            .paid = pay,
            .failed = fail};
}

void AdMobInterstitialImpl::Show(const std::string& zone, ShownCallback adManagerShownCallback,
                                 CloseCallback adManagerCloseCallback) {
    LogLine("AdMobInterstitialImpl] Show");
    // A second request must not take the place of one that is still to be answered.
    if (admanagerCallback.OnAdClosed || slot.status == Status::Show)
        return slot.unit.NextFrame(
            [=] { Platform::SafeCallback(adManagerCloseCallback, Result::NOT_LOADED); });
    slot.LogChance(zone);
    LogLine("name = admob, networkAdapterName : {0}", GetNetworkAdapterName());
    admanagerCallback.OnAdShown = std::move(adManagerShownCallback);
    admanagerCallback.OnAdClosed = std::move(adManagerCloseCallback);
    // Registered ahead of the branches below, so it is in place whichever way the request goes.
    RegisterClosedCallbackSafeResolver(slot.show.Bind([this](Result result) { Finish(result); }),
                                       Result::CLOSED, FullScreenSlot::closeDelay);

    // Answered on the next frame, so that the caller's callback doesn't run inside its own call to
    // Show.
    if (AdManager::IsProhibited())
        return slot.show.NextFrame([this] { Finish(Result::NOT_POSSIBLE_TO_SHOW); });
    if (AdManager::IsRestricted()) return ShowRestricted(zone);
    if (!slot.admob)
        FailAssertion("AdMobInterstitialImpl] OnShow() : admob is null{0}", engine::EnumName(slot.status));
    slot.CanShowAd() ? ShowAd(zone) : slot.show.NextFrame([this] { Finish(Result::NOT_LOADED); });
}

void AdMobInterstitialImpl::ShowRestricted(const std::string& zone) {
    LogLine("AdMobInterstitialImpl.Show : [RestrictedAds] : begin load interstitial ads.");
    if (slot.status == Status::Loaded) {
        LogLine("AdMobInterstitialImpl.Show [RestrictedAds] Interstitial.Show");
        return ShowAd(zone);
    }
    LogLine("AdMobInterstitialImpl.Show [RestrictedAds] begin load Interstitial ads.");
    // If a load is already running, this one is turned away with a warning, and the running load
    // serves the waiting show.
    Load({});
    // Either OnAdLoaded takes the waiting zone and shows the ad, or the time runs out and the
    // caller gets SHOW_FAILED.
    slot.AwaitLoad(zone, [this] {
        LogLine(
            "AdMobInterstitialImpl.Show : RestrictedAds : Couldn't show interstitial Ads on time. (in {0} "
            "sec)",
            AdManager::RestrictedAdShowingSec);
        Finish(Result::SHOW_FAILED);
    });
}

void AdMobInterstitialImpl::ShowAd(const std::string& zone) {
    // The object outlives its ads, so a click on the previous one must not count for this one.
    didClicked = false;
    slot.BeginShow(zone);
    try {
        slot.admob->Show({});
    } catch (const std::exception& error) {
        // Copies the text, since the exception is gone by the time the step runs. The failure then
        // takes the same way as one the SDK reports.
        slot.show.Post([this, reason = std::string(error.what())] { OnAdFullScreenContentFailed(reason); });
    }
}

void AdMobInterstitialImpl::OnAdFullScreenContentOpened() {
    LogLine("AdMobInterstitialImpl] OnAdFullScreenContentOpened");
    slot.LogDelay();
    engine::AudioPause::Set(true);
    Platform::SafeCallback(admanagerCallback.OnAdShown);
}

void AdMobInterstitialImpl::OnAdFullScreenContentClosed() {
    LogLine("AdMobInterstitialImpl] OnAdFullScreenContentClosed");
    LogLine("AdMobInterstitialImpl] Interstitial.Close clicked : {0}", didClicked);
    slot.LogOutcome(didClicked);
    // A click doesn't end the show; it just changes the result given at closing: CLICKED with one,
    // CLOSED without.
    Finish(didClicked ? Result::CLICKED : Result::CLOSED);
}

void AdMobInterstitialImpl::OnAdFullScreenContentFailed(const std::string& reason) {
    LogLine("AdMobInterstitialImpl] OnAdFullScreenContentFailed Reason : {0}", reason);
    slot.LogOutcome(false);
    Finish(Result::SHOW_FAILED);
}

void AdMobInterstitialImpl::Finish(Result result) {
    if (slot.EndShow()) {
        if (slot.admob) Destroy();
        // When not all ads are allowed nothing is loaded ahead; ShowRestricted loads on request
        // instead.
        if (AdManager::AdAllowedStatus() == AdManager::AdAllowedType::ALL) Load({});
    }
    // Emptied before the call, so a second Finish finds nothing to answer, and the callback itself
    // may already ask for another show.
    Platform::SafeCallback(std::exchange(admanagerCallback.OnAdClosed, nullptr), result);
}

}  // namespace platform::promotion
