/*
 * Defines the common face of banner, interstitial and video units, which a mediation implements
 * and the static Create functions hand out. A caller owns the unit through a unique_ptr, drives it
 * through the virtual methods and hears back through callbacks. Full-screen units also carry a
 * close callback with a result, which can be left with a resolver in case the ad's own report does
 * not come.
 */
#pragma once

#include "engine/core/date_time.h"
#include "platform/ads/ad_type.h"
#include "platform/ads/video_limit_manager.h"
#include "platform/core/handlers.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace platform::promotion {

// The three kinds of unit that the manager drives. A mediation adds its makers to CreateInstance, of which
// the last counts. Create reports what is wrong and gives none. Any callback may be empty.

using LoadCallback = std::function<void(bool success)>;
using ShownCallback = std::function<void()>;
using PlacementIds = std::vector<std::string>;

// Shared by Interstitial and Video as their Status. The text below keeps the order of the
// enumerators, so a new value belongs at the same position in both.
enum class FullScreenStatus { None, Init, Loading, Loaded, Show };
constexpr std::string_view EnumNames(FullScreenStatus) {
    return "None, Init, Loading, Loaded, Show";
}

// What a unit keeps for its caller.
struct AdManagerCallbackListener {
    // Calling an empty std::function throws std::bad_function_call, so a unit has to test each of
    // these before it calls it.
    LoadCallback OnAdLoad;
    ShownCallback OnAdShown;
};

class Banner {
public:
    using CreateInstanceEvent = std::unique_ptr<Banner>(const std::string& stype, bool bannerOnBottom,
                                                        const std::string& key1, AdSize bannerSize);
    // Inside the class this member hides the enum of the same name, which is why the type is
    // written as promotion::AdType.
    static constexpr promotion::AdType AdType = promotion::AdType::BANNER;

    // Gives the one list shared by all banners, by reference, so that a maker added here is seen
    // by every later Create.
    static Handlers<CreateInstanceEvent>& CreateInstance();
    static std::unique_ptr<Banner> Create(const std::string& stype, const std::string& key1,
                                          AdSize bannerSize, bool bannerOnBottom);
    // Create returns a pointer to the base, so the destructor must be virtual for the mediation's
    // class to be destroyed in full.
    virtual ~Banner() = default;

    // These answer QorviConstants::Success or Fail.
    virtual int Reload() = 0;
    virtual int Initialize() = 0;
    virtual int Load(LoadCallback callback) = 0;
    virtual int Show() = 0;
    virtual int Destroy() = 0;
    virtual int Hide() = 0;

    virtual int GetBannerHeightInPixel() = 0;
    virtual bool IsVisible() const = 0;
    virtual bool IsLoadable() const = 0;
    virtual bool IsLoaded() const = 0;
    virtual bool IsHidden() const = 0;

    // Create overwrites this after construction, so a value set in a derived constructor does not
    // last.
    bool bannerOnBottom = true;

protected:
    AdManagerCallbackListener admanagerCallback;
};

class Interstitial {
public:
    using Status = FullScreenStatus;
    enum class Result { CLICKED, CLOSED, SHOW_FAILED, NOT_POSSIBLE_TO_SHOW, NOT_LOADED };
    // As a friend defined in the class, this is found only through its argument: a call with a
    // Result works from outside, without naming Interstitial.
    friend constexpr std::string_view EnumNames(Result) {
        return "CLICKED, CLOSED, SHOW_FAILED, NOT_POSSIBLE_TO_SHOW, NOT_LOADED";
    }
    using CloseCallback = std::function<void(Result)>;
    using CreateInstanceEvent = std::unique_ptr<Interstitial>(const std::string& stype,
                                                              const std::string& key1,
                                                              const PlacementIds& pID);
    static constexpr promotion::AdType AdType = promotion::AdType::INTERSTITIAL;

    static Handlers<CreateInstanceEvent>& CreateInstance();
    static std::unique_ptr<Interstitial> Create(const std::string& stype, const std::string& key1,
                                                const PlacementIds& pID);
    virtual ~Interstitial() = default;

    // False when the unit fails to tell.
    bool IsLoaded(const std::string& zone) const;
    virtual bool IsLoadable() const = 0;
    virtual void Initialize() = 0;
    virtual void Load(LoadCallback onLoaded) = 0;
    virtual void Show(const std::string& zone, ShownCallback onShown, CloseCallback onClosed) = 0;
    virtual void Destroy() = 0;
    virtual std::string GetNetworkAdapterName() const = 0;

protected:
    // Each full-screen class has its own listener type, because the close callback takes that
    // class's own Result.
    struct AdManagerInterstitialCallbackListener : AdManagerCallbackListener {
        CloseCallback OnAdClosed;
    };

    // Called by IsLoaded inside a guard, so an implementation may throw and the caller still gets
    // an answer.
    virtual bool IsLoadedImpl(const std::string& zone) const = 0;
    // For derived classes to call around a show: callback is run with result if no close is
    // reported within delay seconds of the game's return.
    static void RegisterClosedCallbackSafeResolver(CloseCallback callback, Result result, float delay);

    AdManagerInterstitialCallbackListener admanagerCallback;
};

class Video {
public:
    using Status = FullScreenStatus;
    // Unlike an interstitial's, these results tell a video watched to its end from one that was
    // broken off.
    enum class Result {
        COMPLETE_SHOW,
        USER_CANCELED,
        SHOW_FAILED,
        NOT_POSSIBLE_TO_SHOW,
        LOAD_TIMEOUT,
        DAILY_LIMIT_REACHED
    };
    friend constexpr std::string_view EnumNames(Result) {
        return "COMPLETE_SHOW, USER_CANCELED, SHOW_FAILED, NOT_POSSIBLE_TO_SHOW, LOAD_TIMEOUT, "
               "DAILY_LIMIT_REACHED";
    }
    using AdShowStatus = promotion::AdShowStatus;
    using AdShowStatusResult = promotion::AdShowStatusResult;
    using CloseCallback = std::function<void(Result)>;
    using CreateInstanceEvent = std::unique_ptr<Video>(const std::string& stype, const std::string& key1,
                                                       const PlacementIds& pID);
    static constexpr promotion::AdType AdType = promotion::AdType::VIDEO;

    // Separate from the interstitial makers although the signatures match but for the returned
    // type, so a mediation that offers both registers twice.
    static Handlers<CreateInstanceEvent>& CreateInstance();
    static std::unique_ptr<Video> Create(const std::string& stype, const std::string& key1,
                                         const PlacementIds& pID);
    virtual ~Video() = default;

    // False when the unit fails to tell.
    bool IsLoaded() const;
    virtual bool IsLoadable() const = 0;
    virtual bool IsAvailable() const = 0;
    virtual void Initialize() = 0;
    virtual void Load(LoadCallback onLoaded) = 0;
    virtual void Show(const std::string& zone, ShownCallback onShown, CloseCallback onClosed) = 0;
    virtual void Destroy() = 0;
    virtual std::string GetNetworkAdapterName() const = 0;

    // Today's figures: as NOT_SHOWABLE, and as DAILY_LIMIT_REACHED.
    AdShowStatusResult SetDefaultAdShowStatusResult() const;
    AdShowStatusResult GetAdShowStatusResult() const;

    VideoLimitManager videoLimitManager;
    // Filled in by Create once the maker is done, so it is still empty while a derived constructor
    // runs.
    std::string zoneId;   // its key
    int videoNumber = 0;  // from 1, among the units of its order

protected:
    struct AdManagerVideoCallbackListener : AdManagerCallbackListener {
        // Takes the Result of the show, so it can also carry outcomes without a reward, such as
        // USER_CANCELED.
        CloseCallback OnRewarded;
    };

    virtual bool IsLoadedImpl() const = 0;
    static void RegisterClosedCallbackSafeResolver(CloseCallback onClosed, Result result, float delay);

    AdManagerVideoCallbackListener admanagerCallback;
};

}  // namespace platform::promotion
