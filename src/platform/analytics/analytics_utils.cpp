/*
 * Checks and reshapes text for analytics: names, the queries of addresses, and lengths in UTF-16
 * units. An address is taken apart into head, query and fragment, its query is changed as a map,
 * and the three are joined again. The methods share no state. Two of them throw inside
 * ModuleGuard, so that their caller gets an empty optional instead.
 */
#include "platform/analytics/analytics_utils.h"

#include "engine/core/encoding/utf8.h"
#include "engine/device/device.h"
#include "platform/analytics/event_parameters.h"
#include "platform/core/module_guard.h"

#include <algorithm>
#include <stdexcept>

namespace platform {
namespace {

bool MayStandInName(char32_t c) {
    return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_';
}

// The fragment is cut off first, so a "?" within it doesn't start a query. "a?x=1#f" gives the
// head "a", the query x=1 and the fragment "#f".
struct UriAroundQuery {
    explicit UriAroundQuery(std::string_view uri) {
        const std::string_view request = uri.substr(0, uri.find('#'));
        head = request.substr(0, request.find('?'));
        query = AnalyticsUtils::ConvertUriQuery2Dict(request.substr(head.size()));
        fragment = uri.substr(request.size());
    }

    std::string head;
    TextMap query;
    std::string fragment;
};

}  // namespace

bool AnalyticsUtils::IsAlphanumericOrUnderscore(std::string_view text) {
    // Goes byte by byte: each byte of a non-ASCII character fails the test. An empty text passes.
    return std::ranges::all_of(text, [](unsigned char c) { return MayStandInName(c); });
}

std::string AnalyticsUtils::Convert2AlphanumericOrUnderscore(std::string_view text) {
    std::string name;
    // Goes by code point, not by byte, so that "é" becomes one "_" and not two.
    for (const char32_t c : engine::ToUtf32(text))
        name += MayStandInName(c) ? static_cast<char>(c) : '_';
    return name;
}

TextMap AnalyticsUtils::ConvertUriQuery2Dict(std::string_view query) {
    if (query.empty()) return {};
    TextMap dict;
    // The first character is dropped without a look at it, so the caller must pass the "?" along.
    for (const std::string_view piece : engine::Split(query.substr(1), '&')) {
        const auto parts = engine::Split(piece, '=');
        if (parts.size() < 2 || dict.contains(parts[0])) return {};
        dict[std::string(parts[0])] = parts[1];
    }
    return dict;
}

std::string AnalyticsUtils::ConvertDict2UriQuery(const TextMap& dict) {
    std::string query;
    for (const auto& [key, value] : dict)
        query.append(query.empty() ? "?" : "&").append(key).append("=").append(value);
    return query;
}

// The new value wins: "a?x=1#f" with x=2 and y=3 becomes "a?x=2&y=3#f".
std::string AnalyticsUtils::AddDict2Uri(std::string_view uri, const TextMap& dict) {
    UriAroundQuery parts(uri);
    for (const auto& [key, value] : dict)
        parts.query[key] = value;
    return parts.head + ConvertDict2UriQuery(parts.query) + parts.fragment;
}

std::optional<std::string> AnalyticsUtils::AddEventQueries2Uri(std::string_view uri,
                                                               const std::string& eventName,
                                                               const EventValues& values) {
    return ModuleGuard("AnalyticsUtils.AddEventQueries2Uri", [&] {
        // Tested first, because AddDict2Uri would replace the old "e" without a word.
        if (UriAroundQuery(uri).query.contains("e"))
            throw std::invalid_argument("the address names an event already");
        const TextMap named = EventParameters::CreateDictFromValues(values).ToStringDictionary();
        return std::optional(AddDict2Uri(AddDict2Uri(uri, {{"e", eventName}}), named));
    });
}

std::optional<std::string> AnalyticsUtils::TruncateText(std::string_view text, size_t maxLength,
                                                        std::string_view suffix) {
    // A text that fits returns before the suffix is looked at, so a long suffix matters only when
    // something must be cut.
    if (engine::Utf16Length(text) <= maxLength) return std::string(text);
    return ModuleGuard("AnalyticsUtils.TruncateText", [&] {
        const size_t suffixLength = engine::Utf16Length(suffix);
        if (suffixLength > maxLength)
            throw std::invalid_argument("the suffix is longer than the text may be");
        // With a maximum of 5, "abcdefgh" and ".." give "abc..".
        return std::optional(std::string(engine::Utf16Prefix(text, maxLength - suffixLength)).append(suffix));
    });
}

std::vector<std::string> AnalyticsUtils::CutIntoPieces(std::string_view text, size_t length) {
    std::vector<std::string> pieces;
    while (!text.empty()) {
        const std::string_view piece = engine::Utf16Prefix(text, length);
        // Happens at length 0, or at length 1 before a character of two units. Without the throw
        // the loop would never end.
        if (piece.empty()) throw std::invalid_argument("a piece is too short for one character");
        pieces.emplace_back(piece);
        text.remove_prefix(piece.size());
    }
    return pieces;
}

std::string AnalyticsUtils::InDeviceCulture(std::string number) {
    std::ranges::replace(number, '.', engine::Device::Facts().decimalSeparator);
    return number;
}

}  // namespace platform
