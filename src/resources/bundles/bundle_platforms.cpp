/*
 * Looks a platform up by its exact name in a fixed table, whose rows give the name, the bundle
 * folder and the catalogue folder.
 */
#include "resources/bundles/bundle_platforms.h"

#include <algorithm>

namespace resources {

const BundlePlatform* BundlePlatform::Find(std::string_view platformString) {
    // Static, so the pointers handed out stay valid. The two folders differ for LinuxPlayer, so
    // neither can stand in for the other.
    static constexpr BundlePlatform platforms[] = {
        {Literals::IPhonePlayer, "iOS", "iOS"},
        {Literals::Android, "Android", "Android"},
        {Literals::OSXPlayer, "StandaloneOSX", "StandaloneOSX"},
        {Literals::WindowsPlayer, "StandaloneWindows64", "StandaloneWindows64"},
        {Literals::LinuxPlayer, "LinuxPlayer", "StandaloneLinux64"},
        {Literals::WSAPlayer, "WSAPlayer", "WSAPlayer"},
    };
    const auto* const found = std::ranges::find(platforms, platformString, &BundlePlatform::name);
    return found == std::end(platforms) ? nullptr : found;
}

}  // namespace resources
