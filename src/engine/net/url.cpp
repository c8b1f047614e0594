/*
 * Takes addresses apart with libcurl's URL reader and puts them together again, and converts forms
 * to and from percent-encoded text. Parse and Resolve share one reader: Resolve feeds it the base
 * and then the link, which curl joins.
 */
#include "engine/net/url.h"

#include "engine/core/encoding/utf8.h"

#include <algorithm>
#include <cctype>
#include <memory>

#include <arpa/inet.h>
#include <curl/curl.h>
#include <fmt/format.h>

namespace engine {
namespace {

using CurlText = std::unique_ptr<char, void (*)(void*)>;

// The library that connects also reads the address, so that both see the same host in it.
class UrlReader {
public:
    // A second text is read as a link from the first.
    bool Read(const std::string& text) {
        // A null character would end the text early for curl, hiding the rest from it. Schemes
        // that curl can't carry are let through, so judging them is left to the caller.
        return text.find('\0') == text.npos &&
               curl_url_set(url.get(), CURLUPART_URL, text.c_str(), CURLU_NON_SUPPORT_SCHEME) == CURLUE_OK;
    }

    std::optional<Url> Result() const {
        // A user name or a fragment isn't kept. The port stays empty unless the address names one.
        Url parts{Piece(CURLUPART_SCHEME), ToLower(Piece(CURLUPART_HOST)), Piece(CURLUPART_PORT),
                  Piece(CURLUPART_PATH), Piece(CURLUPART_QUERY)};
        if (parts.host.empty()) return std::nullopt;
        return parts;
    }

private:
    std::string Piece(CURLUPart piece) const {
        char* text = nullptr;
        // Where the address lacks the piece, `text` stays null and counts as empty.
        curl_url_get(url.get(), piece, &text, 0);
        const CurlText owned(text, curl_free);
        return text ? text : "";
    }

    std::unique_ptr<CURLU, void (*)(CURLU*)> url{curl_url(), curl_url_cleanup};
};

}  // namespace

std::optional<Url> Url::Parse(const std::string& text) {
    UrlReader reader;
    return reader.Read(text) ? reader.Result() : std::nullopt;
}

std::optional<Url> Url::Resolve(const std::string& base, const std::string& link) {
    UrlReader reader;
    return reader.Read(base) && reader.Read(link) ? reader.Result() : std::nullopt;
}

bool Url::IsLoopback() const {
    in_addr address{};
    if (inet_pton(AF_INET, host.c_str(), &address) == 1) return ntohl(address.s_addr) >> 24 == IN_LOOPBACKNET;
    return host == "localhost" || host == "[::1]";
}

std::string Url::ToString() const {
    return fmt::format("{}://{}{}{}{}", scheme, host, port.empty() ? "" : ":", port, Target());
}

std::string PercentEncode(std::string_view text, HexDigits digits) {
    std::string encoded;
    for (const char c : text) {
        const auto byte = static_cast<unsigned char>(c);
        // The bound comes first so that no locale can pass a byte of a longer character as a
        // letter: "é" in UTF-8 becomes %C3%A9.
        if ((byte < 0x80 && std::isalnum(byte)) || std::string_view("-._~").find(c) != text.npos) {
            encoded += c;
        } else {
            encoded +=
                digits == HexDigits::Capital ? fmt::format("%{:02X}", byte) : fmt::format("%{:02x}", byte);
        }
    }
    return encoded;
}

std::string PercentDecode(std::string text) {
    // This has to precede the decoding, or an encoded plus would turn into a blank: "a+b%2Bc"
    // gives "a b+c".
    std::ranges::replace(text, '+', ' ');
    int length = 0;
    const CurlText decoded(curl_easy_unescape(nullptr, text.c_str(), static_cast<int>(text.size()), &length),
                           curl_free);
    // The length is passed on because the decoded text may contain null characters.
    return {decoded.get(), static_cast<size_t>(length)};
}

std::string EncodeForm(const FormFields& fields) {
    std::string text;
    for (const auto& [name, value] : fields)
        text += fmt::format("{}{}={}", text.empty() ? "" : "&", PercentEncode(name), PercentEncode(value));
    return text;
}

FormFields DecodeForm(std::string_view text) {
    FormFields fields;
    while (!text.empty()) {
        const std::string field(text.substr(0, text.find('&')));
        // Takes the "&" along, which the last field lacks: "a=1&b" loses 4 characters, then 1.
        text.remove_prefix(std::min(field.size() + 1, text.size()));
        if (field.empty()) continue;
        const size_t sign = field.find('=');
        // Only the first "=" divides: "a=b=c" is "a" with "b=c". Without one, the whole field is
        // the name.
        fields.emplace_back(PercentDecode(field.substr(0, sign)),
                            sign == field.npos ? "" : PercentDecode(field.substr(sign + 1)));
    }
    return fields;
}

}  // namespace engine
