#pragma once

#include "engine/device/phone_service.h"

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class AdPrecision { Unknown, Estimated, PublisherProvided, Precise };
constexpr std::string_view EnumNames(AdPrecision) {
    return "Unknown, Estimated, PublisherProvided, Precise";
}

// What one impression has earned.
struct AdValue {
    AdPrecision precision = AdPrecision::Unknown;
    int64_t micros = 0;
    std::string currencyCode{};
};

struct AdapterResponseInfo {
    std::string adSourceId, adSourceName, adapterClassName, adSourceInstanceId, adSourceInstanceName;
    int64_t latencyMillis = 0;
};

// Who has served an ad.
struct AdResponseInfo {
    std::string responseId;
    std::string mediationAdapterClassName;
    std::optional<AdapterResponseInfo> loadedAdapter{};
};

struct AdError {
    std::string ToString() const { return domain.value_or("") + " " + std::to_string(code) + ": " + message; }

    int code = 0;
    std::string message{};
    // The last two in their text forms.
    std::optional<std::string> domain{}, cause{}, responseInfo{};
};

struct AdRequest {
    std::map<std::string, std::string> extras;
};

enum class AgeRestrictedTreatment { Unset, Child, Teen };

// Holds for all requests that follow.
struct AdRequestConfiguration {
    std::optional<bool> childDirectedTreatment{};
    AgeRestrictedTreatment ageRestrictedTreatment = AgeRestrictedTreatment::Unset;
    std::string maxAdContentRating{};
};

enum class AdapterState { NotReady, Ready };
constexpr std::string_view EnumNames(AdapterState) {
    return "NotReady, Ready";
}

struct AdapterStatus {
    std::string name;
    AdapterState state = AdapterState::NotReady;
    int latencyMillis = 0;
    std::string description{};
};

// In density-independent pixels.
struct BannerSize {
    // Smart and Adaptive are as wide as the screen, and as high as the SDK likes.
    enum class Kind { Fixed, Smart, Adaptive };

    bool operator==(const BannerSize&) const = default;

    Kind kind = Kind::Fixed;
    int width = -1;
    int height = 0;
};

enum class BannerPosition { Top, Bottom };

// Any of them may be empty.
struct AdEvents {
    std::function<void()> clicked{}, opened{}, closed{}, impressionRecorded{};
    std::function<void(const std::optional<AdValue>&)> paid{};
    std::function<void(const AdError&)> failed{};  // to show; of a banner, to load
    std::function<void()> loaded{};                // only a banner
};

// Letting go of an ad destroys it, and nothing more is heard of it.
class MediatedAd {
public:
    virtual ~MediatedAd() = default;
    virtual void SetEvents(AdEvents events) = 0;
    virtual std::optional<AdResponseInfo> GetResponseInfo() const = 0;
};

// Can be shown once. It pauses the application, so its events may come during a pause.
class FullScreenAd : public MediatedAd {
public:
    virtual bool CanShowAd() const = 0;
    // Only a video is ever rewarded.
    virtual void Show(std::function<void()> rewarded) = 0;
};

class BannerView : public MediatedAd {
public:
    virtual void LoadAd(const AdRequest& request) = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
};

// The SDK that chooses among the ad networks. It fails by throwing.
class AdMediation : public PhoneService<AdMediation> {
public:
    // Either may be missing.
    using LoadCallback = std::function<void(std::shared_ptr<FullScreenAd>, const std::optional<AdError>&)>;

    // May never answer.
    virtual void Initialize(std::function<void(const std::vector<AdapterStatus>&)> completed) = 0;
    virtual void SetRequestConfiguration(const AdRequestConfiguration& configuration) = 0;
    virtual void RaiseAdEventsOnMainThread() = 0;
    virtual void PauseInBackgroundOnIOS() = 0;
    virtual void SetApplicationVolume(float volume) = 0;
    virtual void SetApplicationMuted(bool muted) = 0;
    // Among the updates of a following frame, and so never during a pause.
    virtual void ExecuteInUpdate(std::function<void()> action) = 0;

    virtual void LoadInterstitial(const std::string& key, const AdRequest& request, LoadCallback loaded) = 0;
    virtual void LoadRewarded(const std::string& key, const AdRequest& request, LoadCallback loaded) = 0;
    virtual std::shared_ptr<BannerView> CreateBanner(const std::string& key, BannerSize size,
                                                     BannerPosition position) = 0;
    virtual int GetBannerHeightInPixel(BannerSize size) = 0;

    // One of a network's own privacy switches, which the request configuration doesn't reach.
    virtual void SetNetworkSwitch(std::string_view network, std::string_view name, bool value) = 0;
};

}  // namespace engine
