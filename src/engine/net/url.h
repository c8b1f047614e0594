#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// An absolute address, taken apart.
struct Url {
    std::string scheme;
    std::string host;  // in small letters
    std::string port;  // empty: the scheme's own
    std::string path;
    std::string query;

    // Nothing unless the text is an absolute address with a host.
    static std::optional<Url> Parse(const std::string& text);
    // Where a link on the page `base` leads.
    static std::optional<Url> Resolve(const std::string& base, const std::string& link);

    // Whether the host is this machine.
    bool IsLoopback() const;
    // Path and query, as they stand in a request.
    std::string Target() const { return query.empty() ? path : path + "?" + query; }
    std::string ToString() const;
};

enum class HexDigits { Capital, Small };

// Writes everything but letters, digits and "-._~" as %XX, so that it can stand in an address.
std::string PercentEncode(std::string_view text, HexDigits digits = HexDigits::Capital);
// The reverse; a plus is read as a blank, as forms write it.
std::string PercentDecode(std::string text);

// The fields of a form or of a query, in their order.
using FormFields = std::vector<std::pair<std::string, std::string>>;

// "name=value&name=value", both percent-encoded.
std::string EncodeForm(const FormFields& fields);
FormFields DecodeForm(std::string_view text);

}  // namespace engine
