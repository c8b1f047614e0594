/*
 * Lets a developer start the ad manager in a chosen mode, ask it for ads and make the simulated
 * phone misbehave. The buttons call a component on the page, which runs the longer steps as
 * routines and notes the latest result for the readouts. The manager is shared and not owned by
 * the page, so it may already be running when the page opens. A mode has to be started before the
 * other buttons have a manager to work with.
 */
#include "engine/core/enum_names.h"
#include "engine/device/desktop/desktop_phone.h"
#include "engine/scene/scene_object.h"
#include "game/meta/shop/video/reward_video_ads.h"
#include "platform/ads/mediation/ads_start.h"
#include "platform/age/controllers.h"
#include "platform/ump/ump_helper.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <fmt/format.h>

namespace tools {
namespace {

namespace ads = platform::promotion;

// Pairs a label with a script for the simulated ads. Each entry sets just the field that goes
// wrong and leaves the rest at their defaults.
struct AdMishap {
    const char* name;
    engine::AdScript script;
};

const AdMishap adMishaps[]{{"none", {}},
                           {"slow loading", {.loadTime = 40}},
                           {"no fill", {.hasFill = false}},
                           {"a failed show", {.failsToShow = true}},
                           {"a lost close", {.closeReports = 0}},
                           {"a doubled close", {.closeReports = 2}}};

// Starts the manager with any mode, and asks it for ads as the game does.
class AdsExhibit final : public engine::Component {
public:
    void Run(int mode) { StartRoutine(RunAfterConsent(mode)); }
    void ShowVideo() { StartRoutine(Watch()); }
    void ShowInterstitial() {
        manager.ShowInterstitial("resume", true,
                                 steps.Bind([this](auto result) { latest = engine::EnumName(result); }));
    }
    void NextMishap() {
        // Wraps around, so after "a doubled close" comes "none", whose default script replaces the
        // last mishap and ends it.
        mishap = (mishap + 1) % std::size(adMishaps);
        engine::DesktopPhone::Required().ads.script = adMishaps[mishap].script;
    }
    std::string Figures() const {
        using Limit = ads::VideoLimitManager;
        return fmt::format("rewards: {}, today: {} of {}", rewards, Limit::TodayVideoExposureCount(),
                           Limit::DailyAdViewLimit());
    }

    // These members are public because the buttons and readouts of the page use them directly.
    ads::AdManager& manager = ads::AdsStart::Instance().manager;
    std::string latest = "choose a mode";
    size_t mishap = 0;

private:
    // A load that consent refuses is not repeated, so the questions come first.
    engine::Task<> RunAfterConsent(int mode) {
        co_await platform::age_signals::Controllers::CheckAgeAsync();
        co_await platform::UmpHelper::ShowConsent();
        // The manager outlasts the page, so it is initialized only if no earlier visit has done
        // so. A running one is stopped first, which lets a second mode replace the one before it.
        if (!ads::AdManager::Instance()) manager.Initialize();
        if (manager.Running()) manager.Stop();
        manager.Run(mode);
        latest = fmt::format("mode {}", mode);
    }
    engine::Task<> Watch() {
        // The callback and the awaited result serve different ends: the callback records how the
        // video closed, while only a true result counts as a reward. Watching a mishap can thus
        // change `latest` and leave `rewards` alone.
        const ads::Video::CloseCallback note =
            steps.Bind([this](auto result) { latest = engine::EnumName(result); });
        if (co_await game::RewardVideoAds::ShowVideoAd("gallery", note)) ++rewards;
    }

    int rewards = 0;
    ads::StepScope steps;
};

}  // namespace

void ShowAds(engine::SceneObject& page) {
    using Mode = ads::AdManagerMode;
    // The component belongs to the page, as do the buttons and readouts that refer to it.
    // Capturing these references is sound after this function returns, since they lead to the
    // objects themselves and not to locals.
    auto& exhibit = page.Add<AdsExhibit>();
    ads::AdManager& manager = exhibit.manager;
    AddButtonPairs(page, 400,
                   {{"Videos only", [&] { exhibit.Run(Mode::Video); }},
                    {"All kinds", [&] { exhibit.Run(Mode::All); }},
                    {"Banners only", [&] { exhibit.Run(Mode::Banner); }},
                    {"Interstitials only", [&] { exhibit.Run(Mode::Interstitial); }},
                    {"Video", [&] { exhibit.ShowVideo(); }},
                    {"Interstitial", [&] { exhibit.ShowInterstitial(); }},
                    {"Show banner", [&] { manager.ShowBanner(); }},
                    {"Hide banner", [&] { manager.HideBanner(); }},
                    {"Reload banner", [&] { manager.BannerReload(); }},
                    {"Next mishap", [&] { exhibit.NextMishap(); }}});
    AddReadout(page, {0, -190}, [&] { return exhibit.latest; });
    AddReadout(page, {0, -260}, [&] { return exhibit.Figures(); });
    AddReadout(page, {0, -330}, [&] { return fmt::format("mishap: {}", adMishaps[exhibit.mishap].name); });
}

}  // namespace tools
