/*
 * Combines two independent sources: the store named in the configuration table, and the platform
 * that the device reports at run time. The plain store checks read the first, the runtime checks
 * the second, and the runtime store checks need both to agree. IsAndroid and IsIOS look at the
 * device alone.
 */
#pragma once

#include "engine/device/device.h"
#include "platform/configuration/store_type.h"

namespace platform {

// Which store the build was made for, and which system it runs on.
class ApplicationUtil {
public:
    static bool HasNotStore() { return Is(StoreType::None); }
    static bool IsAppleStore() { return Is(StoreType::AppleStore); }
    static bool IsGoogleStore() { return Is(StoreType::GoogleStore); }
    static bool IsAmazonStore() { return Is(StoreType::AmazonStore); }
    static bool IsMacAppStore() { return Is(StoreType::MacAppStore); }
    static bool IsWindowsStore() { return Is(StoreType::WindowsStore); }
    static bool IsWindowsStandAlone() { return Is(StoreType::WindowsStandAlone); }
    static bool IsLinuxStandAlone() { return Is(StoreType::LinuxStandAlone); }

    static bool IsRuntimeAndroid() { return Is(Runtime::Android); }
    static bool IsRuntimeIOS() { return Is(Runtime::IPhone); }
    static bool IsRuntimeOSX() { return Is(Runtime::MacOS); }
    static bool IsRuntimeLinux() { return Is(Runtime::Linux); }
    // Windows can be reported under two runtime values, and either counts.
    static bool IsRuntimeWindows() { return Is(Runtime::Windows) || Is(Runtime::WindowsStore); }

    static bool IsRuntimeGoogleStore() { return IsRuntimeAndroid() && IsGoogleStore(); }
    static bool IsRuntimeAmazonStore() { return IsRuntimeAndroid() && IsAmazonStore(); }
    static bool IsRuntimeAppleStore() { return IsRuntimeIOS() && IsAppleStore(); }
    static bool IsRuntimeMacAppStore() { return IsRuntimeOSX() && IsMacAppStore(); }
    // Either Windows runtime value will do, so the configured store decides: Runtime::Windows with
    // StoreType::WindowsStandAlone gives false.
    static bool IsRuntimeWindowsStore() { return IsRuntimeWindows() && IsWindowsStore(); }

    // What the build is for: a phone, and Android unless it finds itself on the other kind.
    static bool IsAndroid() { return !IsIOS(); }
    static bool IsIOS() { return IsRuntimeIOS(); }
    // Constant even on a desktop: under Runtime::MacOS, IsRuntimeOSX is true, IsOSX false and
    // IsAndroid true.
    static constexpr bool IsOSX() { return false; }
    static constexpr bool IsWindows() { return false; }
    static constexpr bool IsLinux() { return false; }

private:
    using Runtime = engine::RuntimePlatform;

    static bool Is(StoreType store);
    static bool Is(Runtime runtime) { return engine::Device::Facts().platform == runtime; }
};

}  // namespace platform
