#include "engine/net/multipart.h"

#include "engine/core/encoding/crypto.h"
#include "engine/net/url.h"

#include <fmt/format.h>

namespace engine {
namespace {

// No name can end its quotes or its line.
std::string PartHeaderText(std::string_view text) {
    std::string safe;
    for (const char c : text) {
        const std::string letter(1, c);
        safe += c == '"' || c == '\\' || c == '\r' || c == '\n' ? PercentEncode(letter) : letter;
    }
    return safe;
}

}  // namespace

HttpRequest MultipartPost(std::string url, const std::vector<FormPart>& parts) {
    // Nobody can guess it, so no content holds it.
    const std::string boundary = ToHex(SecureRandomBytes(16));
    std::string body;
    for (const FormPart& part : parts) {
        body += fmt::format("--{}\r\nContent-Disposition: form-data; name=\"{}\"", boundary,
                            PartHeaderText(part.name));
        if (!part.fileName.empty()) body += fmt::format("; filename=\"{}\"", PartHeaderText(part.fileName));
        body +=
            fmt::format("\r\nContent-Type: {}\r\n\r\n{}\r\n", PartHeaderText(part.contentType), part.content);
    }
    body += fmt::format("--{}--\r\n", boundary);
    return {std::move(url),
            "POST",
            {{"Content-Type", "multipart/form-data; boundary=" + boundary}},
            std::move(body)};
}

}  // namespace engine
