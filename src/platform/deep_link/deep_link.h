#pragma once

#include "engine/core/ordered_map.h"

#include <functional>
#include <optional>
#include <string>

namespace platform {

using DeepLinkParams = engine::OrderedMap<std::string, std::string>;

// Each of the maker's apps has a scheme of its own: that of com.example.blast is "blast-deeplink://".
class DeepLinkConstant {
public:
    static std::string GetAppUrl(const std::string& appname) { return appname + "-deeplink://"; }
    static std::string CurrentAppUrl() { return GetAppUrl(RepoId()); }
    // The last part of the bundle identifier.
    static std::string RepoId();
};

// The link by which the game was opened. The first one that can be read holds for the run. Anybody can write
// such a link: trust nothing in it.
class DeepLinkReceiver {
public:
    using OnDeepLink = std::function<void(const std::string& host, const DeepLinkParams& queryParams)>;

    static const std::optional<std::string>& Host();
    // Keys that differ only in case are one, with their values joined by commas. None when the query is
    // damaged.
    static const std::optional<DeepLinkParams>& UrlParamDict();
    // Whether there is a link. The handler may be empty.
    static bool CallIfActivated(const OnDeepLink& onDeepLink);

private:
    static void SetHostAndUrlParamDict();
};

class DeepLinkCaller {
public:
    // Another of the maker's apps.
    static void OpenApp(const std::string& appname, const DeepLinkParams& args);
};

}  // namespace platform
