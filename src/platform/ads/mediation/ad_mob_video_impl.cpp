/*
 * Takes a rewarded video from load to reward. Load waits for the mediation SDK, StartLoad asks for
 * an ad, and OnLoadCompleted leads on to OnAdLoaded, or to OnAdFailedToLoad and its retry. A show
 * that Show accepts ends in Finish, be it after a refusal, a timeout, a failure or the judgement
 * that follows the close. Finish also starts the next load, which keeps the cycle going while ads
 * are allowed. Ad and status live in the slot; loads and revenue run on slot.unit, the steps of a
 * single show on slot.show.
 */
#include "platform/ads/mediation/ad_mob_video_impl.h"

#include "engine/audio/audio_pause.h"
#include "engine/core/clock.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/enum_names.h"
#include "engine/device/number_format.h"
#include "engine/net/url.h"
#include "foundation/extensions/date_text.h"
#include "platform/ads/ad_manager.h"
#include "platform/ads/mediation/ad_mob_mediation_helper.h"
#include "platform/ads/promotion_log.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/core/platform.h"

#include <fmt/format.h>

namespace platform::promotion {
namespace {

// Some networks report the reward after the close.
constexpr double closeEvaluationDelay = 0.5;

// "00:00:01.2345678"
std::string LoadTimeText(engine::TimeSpan span) {
    // The sign is written by hand from the original span, so the parts are taken from the absolute
    // value. A negative span can come up when the device clock is set back during a load.
    const engine::TimeSpan length = std::chrono::abs(span);
    const auto fraction = (length % std::chrono::seconds(1)).count();
    // The padding keeps the place value: 5 ms gives ".0050000", not ".50000". A whole number of
    // seconds gets no fraction at all.
    return (span.count() < 0 ? "-" : "") +
           foundation::ToText(length, length >= std::chrono::days(1) ? "d.hh:mm:ss" : "hh:mm:ss") +
           (fraction == 0 ? "" : fmt::format(".{:07}", fraction));
}

std::string ThreeDecimals(double seconds) {
    return fmt::format("{:.3f}", seconds);
}

}  // namespace

AdMobVideoImpl::AdMobVideoImpl(std::string network, std::string key)
    : networkInConfig(std::move(network)), videoKey(std::move(key)) {
    // Tests the member, because key has already been moved from.
    CheckAdKey(videoKey, "AdMobVideoImpl] Constructor : key is null,empty or whitespace");
}

std::string AdMobVideoImpl::Tag() const {
    return fmt::format("AdMobVideoImpl({})", videoNumber);
}

std::string AdMobVideoImpl::UnitName() const {
    return fmt::format("{}-{}", zoneId, videoNumber);
}

bool AdMobVideoImpl::IsLoadable() const {
    LogLine("{0}] IsLoadable()", Tag());
    // A load under way leaves the status alone, so this stays true until OnAdLoaded sets Loaded.
    return slot.status == Status::None || slot.status == Status::Init;
}

void AdMobVideoImpl::Initialize() {
    LogLine("{0}] Initialize()", Tag());
    slot.status = Status::Init;
}

void AdMobVideoImpl::Destroy() {
    LogLine("{0}] Destroy()", Tag());
    LogLine(slot.DestroyAd() ? "{0}] admob object Destroyed" : "{0}] Destroy() : admob instance is null",
            Tag());
}

void AdMobVideoImpl::Load(LoadCallback adManagerLoadCallback) {
    // The callback is copied into both outcomes: StartLoad hands it the result of the load, and if
    // ads may not be requested it gets false. Without a callback, the listener kept in
    // admanagerCallback is told instead.
    slot.unit.Post([this, callback = std::move(adManagerLoadCallback)] {
        LoadWithInitSafety(
            slot.unit, [=, this] { StartLoad(callback); }, callback, admanagerCallback);
    });
}

void AdMobVideoImpl::StartLoad(const LoadCallback& callback) {
    LogLine("{0}] Load()", Tag());
    // The ad of an earlier load has gone on the screen since this one was asked for.
    if (slot.status == Status::Show) return Platform::SafeCallback(callback, false);
    // An ad still held would make OnLoadCompleted drop the new one as a duplicate. Destroying it
    // also takes a Loaded status back to Init.
    if (slot.admob) Destroy();
    if (slot.status == Status::None) Initialize();
    // The retry and the load after a show pass an empty callback. The listener of the last
    // explicit load then stays and hears of those loads too.
    if (callback) admanagerCallback.OnAdLoad = callback;
    // The start time is read here, when the request goes out, so the wait for the SDK to start
    // doesn't count as load time.
    engine::AdMediation::Required().LoadRewarded(
        videoKey, AdMobAdRequestFactory::Create(),
        slot.unit.Bind(std::bind_front(&AdMobVideoImpl::OnLoadCompleted, this, engine::Clock::UtcNow())));
}

void AdMobVideoImpl::OnLoadCompleted(engine::Moment start, const std::shared_ptr<engine::FullScreenAd>& ad,
                                     const std::optional<engine::AdError>& error) {
    const std::string loadTime = LoadTimeText(engine::Clock::UtcNow() - start);
    LogLine("{0}] Video Load Time: {1}", Tag(), loadTime);
    if (!ad || error) {
        ReportLoadFailure(error, loadTime);
        LogLine("{0}] OnAdFailedToLoad Reason : ", Tag());
        return slot.unit.Post([this] { OnAdFailedToLoad(); });
    }
    // Logged before the check for a duplicate: an ad that is then dropped still counts as a
    // successful load.
    AnalyticsHelper::LogEvent("VideoLoadResult", ANALYTICS_TYPE::QUIVEL,
                              EventValues{"AdMob", UnitName(), "Success", loadTime, "Success"});
    // Of two loads that ran side by side the first stays: the player may be watching it.
    if (slot.admob) return;
    // The ad must be in the slot before the posted step runs, since OnAdLoaded gives up when there
    // is none.
    slot.Keep(ad, Events());
    slot.unit.Post([this] { OnAdLoaded(); });
}

void AdMobVideoImpl::ReportLoadFailure(const std::optional<engine::AdError>& error,
                                       const std::string& loadTime) const {
    // A load that brought neither an ad nor an error is reported with code -1.
    const engine::AdError told = error.value_or(engine::AdError{.code = -1});
    const auto text = error ? std::optional(error->ToString()) : std::nullopt;
    LogLine("{0}] Rewarded ad failed to load an ad with error", Tag());
    AnalyticsHelper::LogEvent("VideoLoadResult", ANALYTICS_TYPE::QUIVEL,
                              EventValues{"AdMob", UnitName(), "Fail", loadTime,
                                          told.message.empty() ? "Unexpected Error" : told.message, told.code,
                                          GetLoadFailDetail(told.domain, "Unknown Domain", 100),
                                          GetLoadFailDetail(told.cause, "No Underlying Cause", 300),
                                          GetLoadFailDetail(told.responseInfo, "No Response Info", 800),
                                          GetLoadFailDetail(text, "Unexpected Error", 400)});
}

std::string AdMobVideoImpl::GetLoadFailDetail(const std::optional<std::string>& text,
                                              const std::string& fallback, size_t limit) {
    // The fallback stands in for a missing text, not for an empty one, which gives an empty
    // result.
    const std::string_view whole = text ? *text : fallback;
    size_t end = 0;
    // Goes on by whole characters, and end moves up once a character has fitted, so neither a
    // character nor its encoding is cut in half. With limit 6, "aé" gives "a": the first takes 1,
    // and "%C3%A9" would bring the sum to 7.
    for (size_t next = 0, encoded = 0; next < whole.size(); end = next) {
        engine::DecodeUtf8(whole, next);
        encoded += engine::PercentEncode(whole.substr(end, next - end)).size();
        if (encoded > limit) break;
    }
    return std::string(whole.substr(0, end));
}

void AdMobVideoImpl::OnAdLoaded() {
    // Between the post and this step the ad may have been destroyed or put on the screen.
    if (!slot.admob || slot.status == Status::Show) return;
    LogLine("{0}] OnAdLoaded [AdMob] : {1}", Tag(), slot.responseData.ToString());
    Platform::SafeCallback(admanagerCallback.OnAdLoad, true);
    slot.status = Status::Loaded;
    // A restricted Show may have started this very load and be waiting for it. Taking its zone out
    // also keeps the timeout from answering the same request.
    if (const auto zone = slot.TakeWaitingShow()) {
        LogLine("{0}] AdMobVideoImpl.OnAdLoaded [RestrictedAds] Video.Show", Tag());
        ShowAd(*zone);
    }
}

void AdMobVideoImpl::OnAdFailedToLoad() {
    // Another load that ran at the same time has brought an ad, so this failure is neither told
    // nor retried.
    if (slot.admob) return;
    Destroy();
    Platform::SafeCallback(admanagerCallback.OnAdLoad, false);
    slot.RetryLater([this] { Load({}); });
}

// The slot attaches these to the ad in Keep and takes them off in DestroyAd. Opened and closed are
// posted to the scope of the show; a payment goes straight to OnAdPaid, which divides its work
// between both scopes.
engine::AdEvents AdMobVideoImpl::Events() {
    const auto record = [this] {
        const AdMobResponseData& data = slot.responseData;
        LogLine(
            "{0}] OnAdImpressionRecorded :: networkAdapterName = {1} | responseId = {2} | adSourceId = {3}",
            Tag(), data.NetworkAdapterName, data.ResponseId, data.AdSourceId);
    };
    return {
        .clicked = [this] { LogLine("{0}] OnAdClicked", Tag()); },
        .opened = [this] { slot.show.Post([this] { OnAdFullScreenContentOpened(); }); },
        .closed = [this] { slot.show.Post([this] { OnAdFullScreenContentClosed(); }); },
        .impressionRecorded = record,
        .paid = [this](const std::optional<engine::AdValue>& value) { OnAdPaid(value); },
        .failed = [this](const engine::AdError& error) { OnAdFullScreenContentFailed(error.ToString()); }};
}

void AdMobVideoImpl::Show(const std::string& zone, ShownCallback adManagerShownCallback,
                          CloseCallback adManagerRewardedCallback) {
    LogLine("{0}] Video.Show", Tag());
    // A second request must not take the place of one that is still to be answered.
    if (admanagerCallback.OnRewarded || slot.status == Status::Show)
        return slot.unit.NextFrame(
            [=] { Platform::SafeCallback(adManagerRewardedCallback, Result::SHOW_FAILED); });
    // Comes after the refusal above, so a request made during another show isn't logged as a
    // chance.
    slot.LogChance(zone);
    LogLine("{0}] name = {1}, networkAdapterName : {2}", Tag(), networkInConfig, GetNetworkAdapterName());
    if (adManagerShownCallback) admanagerCallback.OnAdShown = std::move(adManagerShownCallback);
    // Until Finish takes it out, this callback marks the request as unanswered and makes Show
    // refuse the next one.
    admanagerCallback.OnRewarded = std::move(adManagerRewardedCallback);
    // Through Finish, so that a lost close too brings back the sound and loads the next ad.
    RegisterClosedCallbackSafeResolver(slot.show.Bind([this](Result result) { Finish(result); }),
                                       Result::COMPLETE_SHOW, FullScreenSlot::closeDelay);

    // Prohibition is tested first and wins over a loaded ad. The answer waits for the next frame,
    // so the caller isn't called back from inside his own call to Show.
    if (AdManager::IsProhibited())
        return slot.show.NextFrame([this] { Finish(Result::NOT_POSSIBLE_TO_SHOW); });
    if (AdManager::IsRestricted()) return ShowRestricted(zone);
    if (slot.CanShowAd()) return ShowAd(zone);
    if (!slot.admob) FailAssertion("{0}] Show() : admob is null{1}", Tag(), engine::EnumName(slot.status));
    FailAssertion("{0}] Show() : admob is not loaded", Tag());
    slot.show.NextFrame([this] { Finish(Result::SHOW_FAILED); });
}

void AdMobVideoImpl::ShowRestricted(const std::string& zone) {
    // With an ad at hand the show starts at once. Otherwise two steps race: OnAdLoaded takes the
    // waiting zone and shows the ad, or the time runs out and the request ends with LOAD_TIMEOUT.
    // An ad that comes later than that stays in the slot for the next request.
    if (slot.status == Status::Loaded) {
        LogLine("{0}] AdMobVideoImpl.Show [RestrictedAds] Video.Show", Tag());
        return ShowAd(zone);
    }
    LogLine("{0}] AdMobVideoImpl.Show [RestrictedAds]  begin load video ads.", Tag());
    Load({});
    slot.AwaitLoad(zone, [this] {
        LogLine("{0}] AdMobVideoImpl.Show [RestrictedAds] Couldn't show video Ads on time. (in {1} sec)",
                Tag(), AdManager::RestrictedAdShowingSec);
        Finish(Result::LOAD_TIMEOUT);
    });
}

void AdMobVideoImpl::ShowAd(const std::string& zone) {
    // Must come before the pause below: it saves the present sound state, and would otherwise save
    // "paused" and leave the game silent after the show.
    slot.BeginShow(zone);
    engine::AudioPause::Set(true);
    if (AdManager* const manager = AdManager::Instance()) manager->VideoAdShown = true;
    // Times left from the last show would otherwise count as a reward or payment for this one.
    reports = {};
    try {
        slot.admob->Show(slot.show.Bind([this] {
            LogLine("{0}] OnAdRewarded", Tag());
            Note(reports.onAdRewardedTime);
        }));
    } catch (const std::exception& error) {
        // An exception from the SDK ends the show just as a reported failure does, so the caller
        // gets his answer and the sound comes back.
        OnAdFullScreenContentFailed(error.what());
    }
}

void AdMobVideoImpl::OnAdFullScreenContentOpened() {
    LogLine("{0}] OnAdFullScreenContentOpened", Tag());
    slot.LogDelay();
    Platform::SetRecoverPoint("rewardvideoads");
    Platform::SafeCallback(admanagerCallback.OnAdShown);
}

void AdMobVideoImpl::OnAdFullScreenContentClosed() {
    LogLine("{0}] AdMobVideoImpl] OnAdFullScreenContentClosed", Tag());
    // The time is noted before the delay, so the wait for a late reward doesn't lengthen the open
    // time. A video closed after 4.8 seconds is judged at about 5.3 but still counts as 4.8.
    Note(reports.onAdClosedTime);
    slot.show.After(closeEvaluationDelay, [this] { JudgeShow(); });
}

void AdMobVideoImpl::OnAdFullScreenContentFailed(const std::string& error) {
    slot.show.Post([this] {
        LogLine("{0}] OnAdFullScreenContentFailed", Tag());
        slot.LogOutcome(false);
        Finish(Result::SHOW_FAILED);
    });
    LogLine("[Promotion] OnAdFullScreenContentFailed with error: {0}", error);
}

void AdMobVideoImpl::OnAdPaid(const std::optional<engine::AdValue>& value) {
    // The time of payment matters to the judgement of this show alone. The revenue goes to the
    // unit's scope instead, because Finish renews that of the show and the money must be counted
    // even so.
    slot.show.Post([this] { Note(reports.onAdPaidTime); });
    // Value and response are copied now, since the ad may be gone when the step runs.
    slot.unit.Post([value, response = slot.ResponseInfo()] {
        // A failed report gives 0: the number of impressions still rises by one, the revenue stays
        // as it was.
        const float revenue = AdMobPaidEventReporter::Report("AdMobVideoImpl", AdType, value, response);
        Platform::SetIAARewardImp(Platform::IAARewardImp() + 1);
        AnalyticsHelper::SetUserProperty("iaa_reward_imp", std::to_string(Platform::IAARewardImp()));
        Platform::SetIAARewardRevenue(Platform::IAARewardRevenue() + revenue);
        AnalyticsHelper::SetUserProperty("iaa_reward_revenue",
                                         EventValue(Platform::IAARewardRevenue()).ToString());
    });
}

void AdMobVideoImpl::Note(std::optional<double>& report) {
    // The first time stands. As a repeated report ends here, the sequence below is logged at most
    // once for each show.
    if (report) return;
    report = slot.SinceShow();
    LogVideoEventSequence();
}

void AdMobVideoImpl::LogVideoEventSequence() const {
    const auto [rewarded, closed, paid] = reports;
    if (!rewarded || !closed || !paid) return;
    // Equal times count as after the close. The order sent is closed, rewarded, paid, unlike that
    // of the fields: rewarded at 30.1, closed at 31.2 and paid at 0.4 give REWARDED_BEFORE_CLOSED,
    // then 31.2, 30.1 and 0.4.
    EventValues values{*rewarded < *closed ? "REWARDED_BEFORE_CLOSED" : "REWARDED_AFTER_CLOSED"};
    for (const double seconds : {*closed, *rewarded, *paid})
        values.emplace_back(engine::InDeviceNumberFormat(ThreeDecimals(seconds)));
    AnalyticsHelper::LogEvent("ad_callback_timing", ANALYTICS_TYPE::QUIVEL, std::move(values));
}

void AdMobVideoImpl::JudgeShow() {
    const double openTime = reports.onAdClosedTime.value_or(0);
    // One sign is enough. Closed after 3 seconds without reward or payment, the show is
    // USER_CANCELED; closed after exactly 5 it is COMPLETE_SHOW. The seconds run from the start of
    // the show, not from the opened event.
    const bool isCompleteShow =
        reports.onAdRewardedTime || reports.onAdPaidTime || openTime >= MinRewardedVideoSeconds;
    slot.LogOutcome(isCompleteShow, ThreeDecimals(openTime));
    Finish(isCompleteShow ? Result::COMPLETE_SHOW : Result::USER_CANCELED);
}

// The caller is told last: he may ask for the next video at once.
void AdMobVideoImpl::Finish(Result result) {
    // False when no show had begun, as after a prohibition or a load timeout. An ad in the slot is
    // then kept and no load is started.
    if (slot.EndShow()) {
        if (slot.admob) Destroy();
        if (AdManager::AdAllowedStatus() == AdManager::AdAllowedType::ALL) Load({});
    }
    // The callback is emptied before it runs. A Show called from inside it would otherwise be
    // refused, and a second Finish would have the same callback to answer again.
    Platform::SafeCallback(std::exchange(admanagerCallback.OnRewarded, nullptr), result);
}

}  // namespace platform::promotion
