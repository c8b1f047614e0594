/*
 * Answers what the device can bear: its memory, its textures, its web view and its Android
 * version. StartUp and CreateUnits use this to refuse ads or to choose smaller keys, and the
 * checks before a show ask for free memory. Total memory is read once and kept, free memory is
 * read at each call.
 */
#include "engine/device/texture_support.h"
#include "platform/ads/ad_manager.h"
#include "platform/ads/promotion_log.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/configuration/application_util.h"
#include "platform/device/native_interface.h"
#include "platform/profile/profile.h"

#include <algorithm>

namespace platform::promotion {
namespace {

struct DeviceMemorySize : foundation::Singleton<DeviceMemorySize> {
    std::optional<int> megabytes;
};

}  // namespace

int AdManager::SystemMemorySize() {
    auto& megabytes = DeviceMemorySize::Instance().megabytes;
    // A negative reading becomes 0, which means unknown. IsLimitedDevice doesn't count 0 as little
    // memory, but RunVideoAds then loads its videos one at a time.
    if (!megabytes) megabytes = std::max(0, static_cast<int>(NativeInterface::GetTotalMemoryByMegabytes()));
    return *megabytes;
}

// One supported block size is enough. Without texture information the answer is false, which
// prohibits ads on the Google store.
bool AdManager::IsASTCSupported() {
    const auto* const textures = engine::TextureSupport::Current();
    return textures && std::ranges::any_of(std::array{4, 5, 6, 8, 10, 12},
                                           [&](int blockSize) { return textures->SupportsAstc(blockSize); });
}

std::string AdManager::GetWebViewVersion() {
    if (ApplicationUtil::IsRuntimeAmazonStore()) return "amazon not supported";
    const std::string version = engine::Device::Facts().webViewVersion.value_or("");
    return version.empty() ? "unknown" : version;
}

// API level 29 is Android 10 and 30 is Android 11, so 29 gives true and 30 gives false.
bool AdManager::IsAndroid10OrLower() {
    if (!ApplicationUtil::IsRuntimeAndroid()) return false;
    const int apiLevel = NativeInterface::GetAndroidAPILevel();
    LogLine("[promotion] AdManager.IsAndroid10OrLower apiLevel:{0}", apiLevel);
    // A reading that failed is negative.
    return apiLevel >= 0 && apiLevel < 30;
}

// Either reason is enough: 1536 MB is limited, 2048 MB is not, but 8192 MB with Android 10 is.
bool AdManager::IsLimitedDevice() {
    if (!ApplicationUtil::IsRuntimeGoogleStore()) return false;
    return (SystemMemorySize() > 0 && SystemMemorySize() < LOW_MEMORY_THRESHOLD) || IsAndroid10OrLower();
}

// Fills memoryStr whatever the answer. 99 MB is low and 100 MB is not; a failed, negative reading
// isn't taken as low, so it doesn't block ads.
bool AdManager::IsLowMemory(std::string& memoryStr) {
    const float available = NativeInterface::GetAvailableMemoryByMegabytes();
    memoryStr = available < 0 ? "unknown size" : foundation::Format("{0}", available);
    return available > 0 && available < RUNTIME_LOW_MEMORY_THRESHOLD;
}

// True means that the ad must be refused. The figure goes to the crash key when memory suffices,
// and to an analytics event when it doesn't.
bool AdManager::IsShortOfMemoryFor(const std::string& operation) {
    if (!ApplicationUtil::IsRuntimeGoogleStore()) return false;
    std::string figure;
    if (!IsLowMemory(figure)) {
        SetFirebaseCustomKey("ads_runtime_memory", figure);
        return false;
    }
    WarnLine("[promotion] AdManager.{0} false with low memory size: {1}", operation, figure);
    AnalyticsHelper::LogEvent("memory_state",
                              {figure, Profile::UsedMemory(), SystemMemorySize(), "", operation});
    return true;
}

}  // namespace platform::promotion
