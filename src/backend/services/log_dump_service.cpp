/*
 * Takes a multipart form, unpacks its gzip file and stores the text as a list of lines with the
 * name of the file and of the user. RequirePart finds a part by its name and refuses the request
 * when it is missing. All checks come before the state is changed, and the list of dumps is
 * bounded.
 */
#include "backend/services/log_dump_service.h"

#include "engine/core/encoding/gzip.h"
#include "engine/core/encoding/utf8.h"

#include <algorithm>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace backend {
namespace {

struct PostedPart {
    std::string fileName;
    std::string content;
};

// The quoted value behind `name="` in the headers of a part; empty when there is none.
std::string PartAttribute(std::string_view headers, std::string_view name) {
    // The leading "; " keeps a search for "name" from matching inside "filename".
    const std::string opening = fmt::format("; {}=\"", name);
    const size_t start = headers.find(opening);
    if (start == headers.npos) return "";
    headers.remove_prefix(start + opening.size());
    // Makes the value fit for JSON, which takes only UTF-8.
    return engine::ToValidUtf8(headers.substr(0, headers.find('"')));
}

// Walks from delimiter to delimiter and returns copies, since the body it searches ends with the
// call.
PostedPart RequirePart(const Request& request, std::string_view name) {
    constexpr std::string_view formType = "multipart/form-data; boundary=", blankLine = "\r\n\r\n";
    const std::string type = request.Header("Content-Type");
    if (!type.starts_with(formType)) throw Refusal(400, "The body is no multipart form");
    const std::string delimiter = "\r\n--" + type.substr(formType.size());
    // The first delimiter of a form has no line break before it. Adding one lets the same search
    // find it.
    const std::string body = "\r\n" + request.body;
    for (size_t start = body.find(delimiter); start != body.npos;) {
        start += delimiter.size();
        // The closing delimiter begins like the others, so it ends the last part too. Behind it no
        // further one is found, and the loop stops.
        const size_t end = body.find(delimiter, start);
        if (end == body.npos) break;
        const std::string_view part = std::string_view(body).substr(start, end - start);
        // The first blank line divides the headers from the content, which may itself hold blank
        // lines.
        const size_t gap = part.find(blankLine);
        if (gap != part.npos && PartAttribute(part.substr(0, gap), "name") == name)
            return {PartAttribute(part.substr(0, gap), "filename"),
                    std::string(part.substr(gap + blankLine.size()))};
        // The delimiter that ends this part also opens the next.
        start = end;
    }
    throw Refusal(400, fmt::format("The part \"{}\" is missing", name));
}

}  // namespace

LogDumpService::LogDumpService(const Site& site) : Service(site) {
    SetInitialState({{"dumps", Json::array()}});
    On("POST", "/*", &LogDumpService::Take);
}

Reply LogDumpService::Take(const Request& request) {
    // 8 << 20 is 8,388,608 bytes, counted after unpacking, since a small gzip can hold a very
    // large text.
    constexpr size_t dumpsKept = 30, largestDump = size_t{8} << 20;
    constexpr ptrdiff_t mostLines = 100'000;
    const PostedPart file = RequirePart(request, "file");
    const std::string username = engine::ToValidUtf8(RequirePart(request, "username").content);
    const std::optional<std::string> unpacked = engine::Gunzip(file.content, largestDump);
    // Each line becomes a JSON string of its own, so many short lines would cost far more memory
    // than their bytes. Exactly 100,000 line breaks still pass.
    if (!unpacked || std::ranges::count(*unpacked, '\n') > mostLines)
        throw Refusal(400, fmt::format("{} is no gzip, or too large", file.fileName));
    const std::string text = engine::ToValidUtf8(*unpacked);
    Json& dumps = State()["dumps"];
    dumps.push_back({{"name", file.fileName}, {"username", username}, {"lines", engine::Split(text, '\n')}});
    // The 31st dump pushes out the oldest.
    if (dumps.size() > dumpsKept) dumps.erase(0);
    return Reply::Text("OK");
}

}  // namespace backend
