/*
 * Reads the link that opened the game, splits it into a host and parameters, and opens other apps
 * by links of the same form. Both getters of DeepLinkReceiver parse on demand: while their value
 * is missing they call SetHostAndUrlParamDict, which fills the shared ActivationLink. Once a value
 * is there it is returned without looking at the link again.
 */
#include "platform/deep_link/deep_link.h"

#include "engine/core/encoding/utf8.h"
#include "engine/device/links.h"
#include "engine/net/url.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/configuration/repository_id.h"
#include "platform/core/module_guard.h"

#include <algorithm>

#include <fmt/format.h>

namespace platform {
namespace {

using foundation::QorviLogger;

constexpr std::string_view schemeEnd = "://";
// In bytes. It also bounds the work of ParseLinkQuery, which searches all earlier keys for each
// element.
constexpr size_t longestLink = 8192;

// The host can be set while the parameters are not: that is a link with a damaged query.
struct ActivationLink : foundation::Singleton<ActivationLink> {
    std::optional<std::string> host;
    std::optional<DeepLinkParams> urlParamDict;
};

// Percent escapes can yield any bytes, so UTF-8 is repaired after decoding, not before.
std::string DecodeLinkText(std::string_view text) {
    return engine::ToValidUtf8(engine::PercentDecode(std::string(text)));
}

// Of what follows the scheme, without user and port. It may be empty.
std::string HostOfLink(std::string_view link) {
    // For example "me@Play:80/x?level=12" becomes "me@Play:80", then "Play:80", then "play".
    std::string_view host = link.substr(0, link.find_first_of("/?"));
    // Without an "@" rfind gives npos, and npos + 1 wraps to 0, so nothing is removed.
    host.remove_prefix(host.rfind('@') + 1);
    return engine::ToLower(engine::ToValidUtf8(host.substr(0, host.find(':'))));
}

// "level=1&&LEVEL=2&x=" gives level "1,2" and x "". The first spelling of a key is kept, and empty
// elements are skipped but still counted in place.
DeepLinkParams ParseLinkQuery(std::string_view query) {
    DeepLinkParams params;
    int place = 0;
    for (const std::string_view element : engine::Split(query, '&')) {
        ++place;
        if (element.empty()) continue;
        const size_t sign = element.find('=');
        if (sign == element.npos)
            throw std::invalid_argument(fmt::format("element {} of the link's query has no \"=\"", place));
        // Splitting comes before decoding, so an escaped "&" or "=" stays part of its text. Only
        // the first "=" divides: "a=b=c" has the value "b=c".
        const std::string key = DecodeLinkText(element.substr(0, sign));
        const std::string value = DecodeLinkText(element.substr(sign + 1));
        const auto known = std::ranges::find_if(
            params, [&](const auto& param) { return engine::EqualsIgnoringCase(param.first, key); });
        if (known == params.end()) {
            params[key] = value;
        } else {
            known->second += "," + value;
        }
    }
    return params;
}

}  // namespace

std::string DeepLinkConstant::RepoId() {
    return RepositoryId();
}

const std::optional<std::string>& DeepLinkReceiver::Host() {
    if (!ActivationLink::Instance().host) SetHostAndUrlParamDict();
    return ActivationLink::Instance().host;
}

const std::optional<DeepLinkParams>& DeepLinkReceiver::UrlParamDict() {
    if (!ActivationLink::Instance().urlParamDict) SetHostAndUrlParamDict();
    return ActivationLink::Instance().urlParamDict;
}

bool DeepLinkReceiver::CallIfActivated(const OnDeepLink& onDeepLink) {
    return ModuleGuard("DeepLinkReceiver.CallIfActivated", [&] {
        // The host is stored before the parameters, so when these exist both can be dereferenced
        // below.
        if (!UrlParamDict()) return false;
        QorviLogger::Log("DeepLinkReceiver.OnDeepLinkActivated passed");
        if (onDeepLink) onDeepLink(*Host(), *UrlParamDict());
        return true;
    });
}

void DeepLinkReceiver::SetHostAndUrlParamDict() {
    ModuleGuard("DeepLinkReceiver.SetHostAndUrlParamDict", [] {
        engine::Links* const links = engine::Links::Current();
        const std::string url = links ? links->ActivationUrl() : "";
        // This also covers an empty link, and it ensures that schemeEnd is found below.
        if (!url.starts_with(DeepLinkConstant::CurrentAppUrl())) return;
        if (url.size() > longestLink)
            throw std::length_error(
                fmt::format("the link has {} bytes, more than {}", url.size(), longestLink));
        std::string_view link = std::string_view(url).substr(url.find(schemeEnd) + schemeEnd.size());
        // The fragment goes first, or a "?" inside it would be taken for the start of the query.
        link = link.substr(0, link.find('#'));
        const size_t mark = link.find('?');
        // Stored before the query is parsed, so the host survives when ParseLinkQuery throws.
        ActivationLink::Instance().host = HostOfLink(link);
        ActivationLink::Instance().urlParamDict =
            ParseLinkQuery(mark == link.npos ? "" : link.substr(mark + 1));
    });
}

void DeepLinkCaller::OpenApp(const std::string& appname, const DeepLinkParams& args) {
    ModuleGuard("DeepLinkCaller.OpenApp", [&] {
        std::string url = DeepLinkConstant::GetAppUrl(appname);
        if (!args.empty()) url += "?" + engine::EncodeForm({args.begin(), args.end()});
        QorviLogger::Log("DeepLinkCaller.OpenApp " + url);
        engine::Links::Required().OpenUrl(url);
    });
}

}  // namespace platform
