#pragma once

#include "engine/net/http_message.h"

#include <string>
#include <vector>

namespace engine {

// A text field of a form, or with a file name a file.
struct FormPart {
    std::string name;
    std::string content;
    std::string fileName{};
    std::string contentType = "text/plain; charset=utf-8";
};

// Posts the parts in their order, as "multipart/form-data".
HttpRequest MultipartPost(std::string url, const std::vector<FormPart>& parts);

}  // namespace engine
