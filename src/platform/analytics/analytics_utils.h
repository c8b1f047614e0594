#pragma once

#include "platform/analytics/event_value.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Lengths count UTF-16 units, as the services do, but no character is cut in two.
class AnalyticsUtils {
public:
    static bool IsAlphanumericOrUnderscore(std::string_view text);
    // One "_" for each other character.
    static std::string Convert2AlphanumericOrUnderscore(std::string_view text);

    // A query begins with its "?". Nothing is encoded or decoded here. One with a piece that has no "=", or
    // with a key that comes twice, reads as empty.
    static TextMap ConvertUriQuery2Dict(std::string_view query);
    static std::string ConvertDict2UriQuery(const TextMap& dict);
    // A key that the address has keeps its place.
    static std::string AddDict2Uri(std::string_view uri, const TextMap& dict);
    // As "e", "v1", "v2" ... Nothing when the address has an "e" already.
    static std::optional<std::string> AddEventQueries2Uri(std::string_view uri, const std::string& eventName,
                                                          const EventValues& values);

    // A longer text ends in the suffix. Nothing when not even that fits.
    static std::optional<std::string> TruncateText(std::string_view text, size_t maxLength,
                                                   std::string_view suffix);
    // All but the last are full; an empty text has none.
    static std::vector<std::string> CutIntoPieces(std::string_view text, size_t length);

    // A number's text with the device's decimal separator in place of the point.
    static std::string InDeviceCulture(std::string number);
    // For the log, which never gets the values: tokens and the device's id are among them.
    template <typename Map>
    static std::string KeysOf(const Map& map) {
        std::string keys;
        for (const auto& [key, value] : map)
            keys += (keys.empty() ? "" : ", ") + key;
        return "{" + keys + "}";
    }
};

}  // namespace platform
