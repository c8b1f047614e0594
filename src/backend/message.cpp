/*
 * Checks what arrives from outside before the services use it, and builds the replies they send. A
 * handler reads a request through Query, Form or JsonBody. The last two go through Content, so a
 * packed body is unpacked on the way. Damaged or missing input leaves these functions as a thrown
 * Refusal that carries its HTTP status, so callers need no error paths of their own.
 */
#include "backend/message.h"

#include "engine/core/encoding/gzip.h"
#include "engine/core/encoding/utf8.h"
#include "engine/net/url.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace backend {
namespace {

// The first field of that name wins. One that is there but empty is returned as an empty string;
// only an absent one is refused.
std::string RequireField(std::string_view form, std::string_view name) {
    for (const auto& [candidate, value] : engine::DecodeForm(form)) {
        if (candidate == name) return value;
    }
    throw Refusal(400, fmt::format("\"{}\" is missing", name));
}

// Walks the values of objects and arrays but not the names of members. A long name is caught only
// by the size of the whole in RefuseLongWriting.
bool HasLongText(const Json& written) {
    constexpr size_t longestText = 300;
    if (written.is_string()) return engine::Utf16Length(written.get_ref<const std::string&>()) > longestText;
    return written.is_structured() && std::any_of(written.begin(), written.end(), HasLongText);
}

// A reader takes only so many, and lists what all players have written.
size_t ValuesIn(const Json& written) {
    // A container counts as one besides its contents, so {"a":[1,2]} makes 4: the object, the
    // array and two numbers.
    if (!written.is_structured()) return 1;
    return std::accumulate(written.begin(), written.end(), size_t{1},
                           [](size_t sum, const Json& member) { return sum + ValuesIn(member); });
}

}  // namespace

// An object that keeps its members in order looks through them for each new name, and copies them, with all
// that is nested in them, as it grows.
Json ReadJson(std::string_view text) {
    constexpr int deepest = 64;
    constexpr int mostMembers = 4000;
    int members = 0;
    try {
        return Json::parse(text, [&](int depth, Json::parse_event_t event, const Json&) {
            if (depth > deepest) throw Refusal(400, "The JSON is nested too deep");
            // Counts names over the whole text, not per object. Refusal is no Json::exception, so
            // it passes the catch below with its own message.
            if (event == Json::parse_event_t::key && ++members > mostMembers)
                throw Refusal(400, "The JSON has too many members");
            return true;
        });
    } catch (const Json::exception& error) {
        throw Refusal(400, error.what());
    }
}

void RefuseLongWriting(const Json& written) {
    constexpr size_t mostBytes = 4096, mostValues = 100;
    // Replacing invalid UTF-8 matters here: the default way of dumping would throw on it instead
    // of giving a size.
    const bool isLong = HasLongText(written) ||
                        written.dump(-1, ' ', false, Json::error_handler_t::replace).size() > mostBytes;
    if (isLong) throw Refusal(413, "The texts are too long");
    if (ValuesIn(written) > mostValues) throw Refusal(413, "There are too many values");
}

// 3.0 is a float and gives nothing. An unsigned number beyond int64_t turns negative in the
// conversion, so the range check drops it too.
std::optional<int> ReadCount(const Json& sent) {
    if (!sent.is_number_integer()) return std::nullopt;
    const auto number = sent.get<int64_t>();
    const bool isCount = number >= 0 && number <= std::numeric_limits<int>::max();
    return isCount ? std::optional(static_cast<int>(number)) : std::nullopt;
}

// Stops at the ends instead of wrapping: 3,000,000,000 becomes 2,147,483,647, and -5 becomes 0.
int SumOfCounts(int64_t sum) {
    return static_cast<int>(std::clamp<int64_t>(sum, 0, std::numeric_limits<int>::max()));
}

// "a.backend.test" gives "a". The bare domain gives an empty name, which is not the same as
// nothing.
std::optional<std::string> ServiceOfHost(std::string_view host) {
    if (!host.ends_with(domain)) return std::nullopt;
    return std::string(host.substr(0, host.size() - domain.size()));
}

std::string Request::Header(std::string_view name) const {
    return engine::FindHeader(headers, name).value_or("");
}

std::string Request::Query(std::string_view name) const {
    return RequireField(query, name);
}

std::string Request::Form(std::string_view name) const {
    return RequireField(Content(), name);
}

Json Request::JsonBody() const {
    return ReadJson(Content());
}

// Unpacks anew at each call, as the request keeps only the packed bytes.
std::string Request::Content() const {
    if (Header("Content-Encoding") != "gzip") return body;
    std::optional<std::string> unpacked = engine::Gunzip(body);
    if (!unpacked) throw Refusal(400, "The body is no gzip");
    return std::move(*unpacked);
}

Reply Reply::Text(std::string text, int status) {
    return {status, {{"Content-Type", "text/plain"}}, std::move(text)};
}

Reply Reply::Of(const Json& json, int status) {
    return {status, {{"Content-Type", "application/json"}}, json.dump()};
}

// Sent with status 200 even for a failure, which the client learns from the members alone.
Reply Reply::Result(std::string_view result, std::string_view reason) {
    return Of({{"result", result}, {"reason", reason}});
}

}  // namespace backend
