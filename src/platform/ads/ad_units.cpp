/*
 * Creates banner, interstitial and video units through makers that are registered at run time, and
 * puts guards around their loaded checks. Each Create first tests its names, then MakeUnit calls
 * the registered makers, and Create fills in the shared fields of what comes back. The makers live
 * in one singleton per unit class, so a maker has to be added before the first Create that needs
 * it. The close callbacks of full-screen units are handed to the resolver of their own kind.
 */
#include "platform/ads/ad_units.h"

#include "engine/core/stack_trace.h"
#include "platform/ads/closed_callback_safe_resolver.h"
#include "platform/ads/promotion_log.h"
#include "platform/core/module_guard.h"

namespace platform::promotion {
namespace {

using foundation::Assertion;

template <typename Unit>
struct UnitMakers : foundation::Singleton<UnitMakers<Unit>> {
    Handlers<typename Unit::CreateInstanceEvent> makers;
};

// Stops at the first empty name, so two empty names give one report, about stype.
bool NamesAUnit(const std::string& prefix, const std::string& stype, const std::string& key1) {
    return Assertion::Check(!stype.empty(), prefix + "stype is null") &&
           Assertion::Check(!key1.empty(), prefix + "key1 is null");
}

// The args go to the maker as they stand, so they must follow the order of
// Unit::CreateInstanceEvent, which for banners differs from that of Banner::Create.
template <typename Unit, typename... Args>
std::unique_ptr<Unit> MakeUnit(const std::string& description, const Args&... args) {
    return ModuleGuard("AdUnit.Create", [&] {
        std::unique_ptr<Unit> unit;
        for (const auto& current : Unit::CreateInstance().Current()) {
            // A maker whose owner is gone fails to lock and is skipped. Every live one is called,
            // and each result replaces the one before: with two makers, the first one's unit is
            // destroyed, and if the second gives none, the result is none.
            if (const auto maker = current.lock()) unit = maker->call(args...);
        }
        Assertion::Check(unit != nullptr, "Fail - UnknownType " + description);
        return unit;
    });
}

}  // namespace

Handlers<Banner::CreateInstanceEvent>& Banner::CreateInstance() {
    return UnitMakers<Banner>::Instance().makers;
}

std::unique_ptr<Banner> Banner::Create(const std::string& stype, const std::string& key1, AdSize bannerSize,
                                       bool bannerOnBottom) {
    if (!NamesAUnit("Fail - ", stype, key1)) return nullptr;
    auto unit = MakeUnit<Banner>(stype, stype, bannerOnBottom, key1, bannerSize);
    if (!unit) return nullptr;
    Banner& banner = *unit;
    // Set after the maker has run, so the field holds the caller's choice whatever the maker did
    // with its argument.
    banner.bannerOnBottom = bannerOnBottom;
    // Applied to a reference to a polymorphic class, typeid gives the class of the object itself,
    // so the log names the maker's own banner class.
    LogLine("Banner :: {0}] Banner.Create", engine::NameOf(typeid(banner)));
    return unit;
}

Handlers<Interstitial::CreateInstanceEvent>& Interstitial::CreateInstance() {
    return UnitMakers<Interstitial>::Instance().makers;
}

std::unique_ptr<Interstitial> Interstitial::Create(const std::string& stype, const std::string& key1,
                                                   const PlacementIds& pID) {
    if (!NamesAUnit("", stype, key1)) return nullptr;
    return MakeUnit<Interstitial>(stype + " or key " + key1, stype, key1, pID);
}

bool Interstitial::IsLoaded(const std::string& zone) const {
    return ModuleGuard("Interstitial.IsLoaded", [&] { return IsLoadedImpl(zone); });
}

void Interstitial::RegisterClosedCallbackSafeResolver(CloseCallback callback, Result result, float delay) {
    // The answer of SetCallback is dropped: while the resolver still covers another ad, this call
    // changes nothing and the callback is not kept.
    AdManagerInterstitialClosedCallbackSafeResolver::SetCallback(std::move(callback), result, delay);
}

Handlers<Video::CreateInstanceEvent>& Video::CreateInstance() {
    return UnitMakers<Video>::Instance().makers;
}

std::unique_ptr<Video> Video::Create(const std::string& stype, const std::string& key1,
                                     const PlacementIds& pID) {
    if (!NamesAUnit("", stype, key1)) return nullptr;
    auto unit = MakeUnit<Video>(stype, stype, key1, pID);
    if (!unit) return nullptr;
    unit->zoneId = key1;
    LogLine("Video :: {0}:{1}] Video.Create Done", stype, key1);
    return unit;
}

bool Video::IsLoaded() const {
    return ModuleGuard("Video.IsLoaded", [&] { return IsLoadedImpl(); });
}

AdShowStatusResult Video::SetDefaultAdShowStatusResult() const {
    return {VideoLimitManager::TodayVideoExposureCount(), VideoLimitManager::DailyAdViewLimit(),
            AdShowStatus::NOT_SHOWABLE, VideoLimitManager::GetTimeRemainingUntilMidnight()};
}

AdShowStatusResult Video::GetAdShowStatusResult() const {
    AdShowStatusResult result = SetDefaultAdShowStatusResult();
    result.adShowStatus = AdShowStatus::DAILY_LIMIT_REACHED;
    return result;
}

void Video::RegisterClosedCallbackSafeResolver(CloseCallback onClosed, Result result, float delay) {
    AdManagerVideoClosedCallbackSafeResolver::SetCallback(std::move(onClosed), result, delay);
}

}  // namespace platform::promotion
