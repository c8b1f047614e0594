/*
 * Serves made-up ads by a script. Each load passes through Fetch, which notes the request and
 * answers from a timer with an error or a success; a success gives the ad its number. Showing an
 * ad raises some events at once and others through After, at the moments the script sets. Timers
 * run in paused frames too, because a video plays while the game is paused, whereas posted actions
 * wait for an update. Delayed calls hold ads weakly, as does the slot for the shown banner, so an
 * ad the game lets go of falls silent and leaves the slot.
 */
#include "engine/device/desktop/ads/desktop_ad_mediation.h"

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/device/desktop/ads/ad_cards.h"
#include "engine/device/desktop/system_screens.h"
#include "engine/device/device.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

namespace engine {
namespace {

constexpr const char* adDomain = "desktop.ads";
constexpr const char* adAdapter = "desktop.ads.HouseAdapter";
constexpr size_t keptAdRequests = 100;

// A copy, for a listener may replace the events.
template <typename Event, typename... Args>
void RaiseAdEvent(Event event, const Args&... args) {
    if (event) event(args...);
}

}  // namespace

// What both kinds of ads share. An ad must be owned by a shared_ptr before WhileAlive is used, so
// not in a constructor: the weak pointer would be empty and the action would never run.
template <typename Interface>
class DesktopAdMediation::Ad : public Interface, public std::enable_shared_from_this<Ad<Interface>> {
public:
    explicit Ad(DesktopAdMediation& sdk) : sdk(sdk) {}

    void SetEvents(AdEvents newEvents) override { events = std::move(newEvents); }
    std::optional<AdResponseInfo> GetResponseInfo() const override {
        // Zero until something was served, which for a banner means until its first successful
        // load.
        if (number == 0) return std::nullopt;
        return AdResponseInfo{fmt::format("response-{}", number), adAdapter,
                              AdapterResponseInfo{"1", "House ads", adAdapter, "1-1", "Default", 40}};
    }

protected:
    // Does nothing once the ad is gone.
    template <typename Action>
    auto WhileAlive(Action action) {
        return [weak = this->weak_from_this(), action](const auto&... args) {
            // `alive` holds the ad during the action, so a listener may drop the game's last
            // pointer to it.
            if (const auto alive = weak.lock()) action(args...);
        };
    }
    void Pay() { RaiseAdEvent(events.paid, std::optional(sdk.script.value)); }
    std::function<void()> Click() {
        return WhileAlive([this] { RaiseAdEvent(events.clicked); });
    }

    DesktopAdMediation& sdk;
    AdEvents events;
    int number = 0;
};

// An ad that can be shown once. It is made when its load succeeds, so its number and its hour of
// validity start there.
class DesktopAdMediation::FullScreen final : public Ad<FullScreenAd> {
public:
    FullScreen(DesktopAdMediation& sdk, Format format) : Ad(sdk), format(format) {
        number = ++sdk.servedCount;
    }

    // Networks let what was fetched longer ago lapse.
    bool CanShowAd() const override {
        return !isUsed && Clock::TimeSinceBoot() - servedAt < std::chrono::hours(1);
    }
    void Show(std::function<void()> newRewarded) override {
        if (!sdk.Accept("Show")) return;
        rewarded = std::move(newRewarded);
        // Must be worked out before isUsed is set, since CanShowAd reads that. A show that fails
        // uses the ad up as well.
        const bool isGood = CanShowAd() && !sdk.script.failsToShow;
        isUsed = true;
        if (!isGood) return RaiseAdEvent(events.failed, AdError{1, "The ad could not be shown.", adDomain});
        RaiseAdEvent(events.opened);
        RaiseAdEvent(events.impressionRecorded);
        // An interstitial pays on being shown; a video pays in Report, at the script's moment.
        if (format == Format::Interstitial) Pay();
        // Put off to an update, so the listeners have heard of the opening and Show has returned
        // before the screen appears.
        sdk.ExecuteInUpdate(WhileAlive([this] { Cover(); }));
    }

private:
    using Moment = AdReportTime::Moment;

    void Cover() {
        FullScreenAdLook look{.creative = number};
        if (format == Format::Video) {
            look.start = FrameLoop::Current().ClockTime();
            look.length = sdk.script.videoLength;
            // Closing early forfeits what is due at the end: of a video of 10 seconds closed after
            // 4, nothing is reported here. Only the end itself is tested, so a reward with a delay
            // of 0.5 still arrives if the player closes within that half second.
            sdk.After(look.length, WhileAlive([this] {
                          if (!isClosed) Report(Moment::AtTheEnd);
                      }));
        }
        const std::function<void()> close = WhileAlive([this] { Close(); });
        // The card from AddFullScreenAdCard reports presses as "Install" and "Close", so the
        // labels here must stay the same as its names.
        sdk.screens.Show({.name = format == Format::Video ? "VideoAd" : "InterstitialAd",
                          .look = SystemLook::App,
                          .rows = {{{SystemItemLook::Link, "Install", Click()}}},
                          .buttons = {{"Close", close}},
                          .onBack = close,
                          .build = std::bind_front(AddFullScreenAdCard, look)});
    }
    void Close() {
        isClosed = true;
        // The script may ask for no report of the closing, or for several. They are queued before
        // the reward, so with equal delays `closed` comes first; with a closeDelay of 0.2 and a
        // reward delay of 0.1 the reward does.
        for (int i = 0; i < sdk.script.closeReports; ++i)
            sdk.After(sdk.script.closeDelay, WhileAlive([this] { RaiseAdEvent(events.closed); }));
        if (format == Format::Video) Report(Moment::AfterClose);
    }
    // Reward and payment each have a moment and a delay of their own, so one may come at the end
    // and the other after the close.
    void Report(Moment moment) {
        const AdScript& told = sdk.script;
        if (told.reward.moment == moment)
            sdk.After(told.reward.delay, WhileAlive([this] { RaiseAdEvent(rewarded); }));
        if (told.paid.moment == moment) sdk.After(told.paid.delay, WhileAlive([this] { Pay(); }));
    }

    Format format;
    TimeSpan servedAt = Clock::TimeSinceBoot();
    std::function<void()> rewarded;
    bool isUsed = false;
    bool isClosed = false;
};

class DesktopAdMediation::BannerAd final : public Ad<BannerView> {
public:
    BannerAd(DesktopAdMediation& sdk, std::string key, BannerSize size, BannerPosition position)
        : Ad(sdk), key(std::move(key)), size(size), position(position) {}

    void LoadAd(const AdRequest& request) override {
        // Each successful load counts as a new ad, with a new number and a payment still to come.
        // A failed one changes neither, so what was loaded before can still be shown.
        sdk.Fetch(key, request, WhileAlive([this](const std::optional<AdError>& error) {
                      if (error) return RaiseAdEvent(events.failed, *error);
                      number = ++sdk.servedCount;
                      isPaid = false;
                      RaiseAdEvent(events.loaded);
                  }));
    }
    void Show() override {
        // Before the first load there is nothing to show. Otherwise this banner takes the only
        // slot from whichever had it.
        if (!sdk.Accept("ShowBanner") || number == 0) return;
        sdk.shownBanner = std::static_pointer_cast<BannerAd>(shared_from_this());
        // One impression and one payment for each load: hiding the banner and showing it again
        // raises neither.
        if (std::exchange(isPaid, true)) return;
        RaiseAdEvent(events.impressionRecorded);
        Pay();
    }
    void Hide() override {
        // Hiding a banner that isn't in the slot leaves the one that is.
        if (sdk.Accept("HideBanner") && sdk.shownBanner.lock().get() == this) sdk.shownBanner.reset();
    }
    ShownBanner Shown() { return {size, position, number, Click()}; }

private:
    std::string key;
    BannerSize size;
    BannerPosition position;
    bool isPaid = false;
};

void DesktopAdMediation::Initialize(std::function<void(const std::vector<AdapterStatus>&)> completed) {
    if (Accept("Initialize"))
        After(0.1, [completed] { completed({{adAdapter, AdapterState::Ready, 100, "Ready"}}); });
}

void DesktopAdMediation::SetRequestConfiguration(const AdRequestConfiguration& newConfiguration) {
    if (Accept("SetRequestConfiguration")) configuration = newConfiguration;
}

void DesktopAdMediation::SetApplicationVolume(float newVolume) {
    if (Accept("SetApplicationVolume")) volume = newVolume;
}

void DesktopAdMediation::SetApplicationMuted(bool muted) {
    if (Accept("SetApplicationMuted")) isMuted = muted;
}

void DesktopAdMediation::SetNetworkSwitch(std::string_view network, std::string_view name, bool value) {
    const std::string key = fmt::format("{}.{}", network, name);
    if (Accept("SetNetworkSwitch " + key)) switches[key] = value;
}

void DesktopAdMediation::LoadInterstitial(const std::string& key, const AdRequest& request,
                                          LoadCallback loaded) {
    LoadFullScreen(Format::Interstitial, key, request, std::move(loaded));
}

void DesktopAdMediation::LoadRewarded(const std::string& key, const AdRequest& request, LoadCallback loaded) {
    LoadFullScreen(Format::Video, key, request, std::move(loaded));
}

void DesktopAdMediation::LoadFullScreen(Format format, const std::string& key, const AdRequest& request,
                                        LoadCallback loaded) {
    // The callback gets either an ad and no error, or null and the error.
    Fetch(key, request, [this, format, loaded](const std::optional<AdError>& error) {
        loaded(error ? nullptr : std::make_shared<FullScreen>(*this, format), error);
    });
}

// The fault is fixed when the request is made, but reachability and fill are read when the answer
// is due. A network that returns during loadTime therefore lets the load succeed. On Silence the
// request is still recorded, though `answered` is never called.
void DesktopAdMediation::Fetch(const std::string& key, const AdRequest& request,
                               std::function<void(const std::optional<AdError>&)> answered) {
    const PhoneFault fault = Note("Load " + key);
    // Keeps the latest hundred: the next one pushes out the oldest.
    if (requests.size() == keptAdRequests) requests.erase(requests.begin());
    requests.push_back({key, request});
    if (fault == PhoneFault::Silence) return;
    After(script.loadTime, [this, fault, answered] {
        if (fault == PhoneFault::Error) return answered(AdError{0, "Internal error.", adDomain});
        if (!Device::IsReachable()) return answered(AdError{2, "Network error.", adDomain});
        answered(script.hasFill ? std::nullopt : std::optional(AdError{3, "No fill.", adDomain}));
    });
}

std::shared_ptr<BannerView> DesktopAdMediation::CreateBanner(const std::string& key, BannerSize size,
                                                             BannerPosition position) {
    // The result is not looked at, so the caller gets a banner in any case.
    Accept("CreateBanner " + key);
    return std::make_shared<BannerAd>(*this, key, size, position);
}

// In density-independent pixels. Only a fixed size brings its own height.
int DesktopAdMediation::HeightOf(BannerSize size) {
    return size.kind == BannerSize::Kind::Fixed   ? size.height
           : size.kind == BannerSize::Kind::Smart ? 50
                                                  : 60;
}

int DesktopAdMediation::GetBannerHeightInPixel(BannerSize size) {
    Accept("GetBannerHeightInPixel");
    // At 160 dots per inch one unit is one pixel, so a height of 50 at 320 gives 100.
    return static_cast<int>(
        std::lround(static_cast<float>(HeightOf(size)) * Device::Facts().display.ydpi / 160));
}

std::optional<DesktopAdMediation::ShownBanner> DesktopAdMediation::Banner() const {
    const auto banner = shownBanner.lock();
    return banner ? std::optional(banner->Shown()) : std::nullopt;
}

void DesktopAdMediation::ExecuteInUpdate(std::function<void()> action) {
    JoinFrames();
    posted.push_back(std::move(action));
}

void DesktopAdMediation::After(double seconds, std::function<void()> action) {
    JoinFrames();
    const double due = FrameLoop::Current().ClockTime() + seconds;
    // Keeps the timers sorted by due time, and equal ones in the order they were added: with 1, 2
    // and 3 waiting, another 2 goes before the 3.
    timers.insert(std::ranges::upper_bound(timers, due, {}, &Timer::due), {due, std::move(action)});
}

// Not in the constructor: a phone may be made without a frame loop.
void DesktopAdMediation::JoinFrames() {
    // Subscribes once, on the first timer or posted action.
    if (!frames.empty()) return;
    const auto update = [this] {
        RunTimers();
        // The list is emptied before it is run. An action that posts another puts it into the next
        // update and doesn't change the list being walked.
        for (const auto& action : std::exchange(posted, {}))
            action();
    };
    frames = {FrameLoop::Current().On(FramePhase::Update, update),
              FrameLoop::Current().On(FramePhase::Paused, [this] { RunTimers(); })};
}

void DesktopAdMediation::RunTimers() {
    while (!timers.empty() && timers.front().due <= FrameLoop::Current().ClockTime()) {
        // Taken out before it is called, for the action may add timers and so move the elements.
        // One it adds with no delay runs in this same loop.
        const std::function<void()> action = std::move(timers.front().action);
        timers.erase(timers.begin());
        action();
    }
}

}  // namespace engine
