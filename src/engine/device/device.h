#pragma once

#include "engine/device/phone_service.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class RuntimePlatform { Android, IPhone, MacOS, Linux, Windows, WindowsStore };
constexpr std::string_view EnumNames(RuntimePlatform) {
    return "Android, IPhone, MacOS, Linux, Windows, WindowsStore";
}

// What the system believes of its network. It has not tried it.
enum class NetworkReachability { NotReachable, ViaCarrier, ViaLocalNetwork };

enum class ScreenOrientation {
    Unknown,
    Portrait,
    PortraitUpsideDown,
    LandscapeLeft,
    LandscapeRight,
    AutoRotation
};
constexpr std::string_view EnumNames(ScreenOrientation) {
    return "Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation";
}
constexpr bool IsLandscape(ScreenOrientation orientation) {
    return orientation == ScreenOrientation::LandscapeLeft ||
           orientation == ScreenOrientation::LandscapeRight;
}

struct DisplayMetrics {
    int widthPixels = 1080;
    int heightPixels = 1920;
    float xdpi = 420;
    float ydpi = 420;
};

// In megabytes.
struct MemoryFigures {
    long used = 310;  // with its share of what it has in common with other programs
    long resident = 380;
    long total = 6144;
    long available = 2900;
};

// What the system tells of itself and of the installed game.
struct DeviceFacts {
    RuntimePlatform platform = RuntimePlatform::Android;
    std::string operatingSystem = "Android OS 13 / API-33";
    int apiLevel = 33;
    std::string model = "Desktop phone";
    std::string country = "US";   // may be empty
    std::string language = "en";  // or with a region: "zh-TW"
    char decimalSeparator = '.';
    std::string uniqueId{};
    std::string advertisingId{};  // all zeros when the player has asked not to be followed
    DisplayMetrics display{};
    ScreenOrientation orientation = ScreenOrientation::Portrait;
    int cameraCount = 2;
    std::vector<std::string> features{"android.hardware.touchscreen", "android.hardware.camera"};
    std::optional<std::string> webViewVersion = "120.0.1";

    std::string applicationId = "com.example.blast";
    std::string companyName = "Vostrel";
    std::string productName = "Glintberry";
    std::string version = "1.0.0";
    int versionCode = 100;
};

// The phone itself.
class Device : public PhoneService<Device> {
public:
    using TrimListener = std::function<void(int level, const std::string& usedMegabytes)>;

    // Where there is no phone, as in tools and small tests: a computer that is online.
    static const DeviceFacts& Facts();
    static NetworkReachability Reachability();
    static bool IsReachable() { return Reachability() != NetworkReachability::NotReachable; }

    virtual const DeviceFacts& GetFacts() const = 0;
    virtual NetworkReachability GetReachability() const = 0;

    virtual MemoryFigures Memory() = 0;
    // Called when the system wants memory back.
    virtual void SetTrimListener(TrimListener listener) = 0;

    virtual int MediaVolume() = 0;
    virtual void SetMediaVolume(int volume) = 0;
};

}  // namespace engine
