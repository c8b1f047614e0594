#pragma once

#include <string_view>

namespace resources {

struct Literals {
    static constexpr std::string_view IPhonePlayer = "IPhonePlayer";
    static constexpr std::string_view Android = "Android";
    static constexpr std::string_view OSXPlayer = "OSXPlayer";
    static constexpr std::string_view WindowsPlayer = "WindowsPlayer";
    static constexpr std::string_view LinuxPlayer = "LinuxPlayer";
    static constexpr std::string_view WSAPlayer = "WSAPlayer";
};

// Each platform has bundles of its own, in these folders below "AssetBundle".
struct BundlePlatform {
    // None for a name that is not among the Literals.
    static const BundlePlatform* Find(std::string_view platformString);

    std::string_view name;
    std::string_view bundleFolder;
    std::string_view catalogFolder;
};

}  // namespace resources
