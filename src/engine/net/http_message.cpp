#include "engine/net/http_message.h"

#include "engine/core/encoding/utf8.h"

#include <algorithm>
#include <cctype>

namespace engine {

std::optional<std::string> FindHeader(const HttpHeaders& headers, std::string_view name) {
    for (const auto& [candidate, value] : headers) {
        if (EqualsIgnoringCase(candidate, name)) return value;
    }
    return std::nullopt;
}

void SetHeader(HttpHeaders& headers, std::string name, std::string value) {
    std::erase_if(headers, [&](const auto& header) { return EqualsIgnoringCase(header.first, name); });
    headers.emplace_back(std::move(name), std::move(value));
}

bool IsValidHeader(std::string_view name, std::string_view value) {
    const auto fitsName = [](unsigned char c) { return std::isgraph(c) && c != ':' && c != ';'; };
    const auto fitsValue = [](unsigned char c) { return !std::iscntrl(c) || c == '\t'; };
    return !name.empty() && std::ranges::all_of(name, fitsName) && std::ranges::all_of(value, fitsValue);
}

}  // namespace engine
