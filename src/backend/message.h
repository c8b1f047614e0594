#pragma once

#include "engine/net/http_message.h"

#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include <nlohmann/json_fwd.hpp>

namespace backend {

// Keeps its members in their order, as the wire does.
using Json = nlohmann::ordered_json;

// The services' hosts are SERVICE.backend.test: names that exist nowhere else.
inline constexpr std::string_view domain = ".backend.test";
// Nothing for the host of somebody else.
std::optional<std::string> ServiceOfHost(std::string_view host);

// Thrown by a handler, it becomes the reply.
class Refusal : public std::runtime_error {
public:
    Refusal(int status, const std::string& why) : std::runtime_error(why), status(status) {}

    int status;
};

// For what comes from outside. Refuses it with 400 when it is damaged, or nested so deep or so full of
// members that reading it would end the server or keep it busy for minutes.
Json ReadJson(std::string_view text);

// What one player writes all others have to read, so a changed client must not make it long. Refuses a text
// of more than 300 letters (the game's longest field takes 120), and more than 4 kilobytes or 100 values in
// all.
void RefuseLongWriting(const Json& written);

// A level, score or count that a game sends. Nothing unless it is a whole number from 0 on that fits an int:
// others' games read it too.
std::optional<int> ReadCount(const Json& sent);
// Of such numbers. Folders from before they were looked at may hold any.
int SumOfCounts(int64_t sum);

struct Request {
    std::string service;
    std::string method;
    std::string path;
    std::string query{};
    engine::HttpHeaders headers{};
    std::string body{};  // as it was sent

    std::string Header(std::string_view name) const;
    // These refuse the request with 400 when what they read is missing or damaged.
    std::string Query(std::string_view name) const;
    std::string Form(std::string_view name) const;
    Json JsonBody() const;
    // The body, unpacked if its headers call it packed.
    std::string Content() const;
};

struct Reply {
    int status = 200;
    engine::HttpHeaders headers{};
    std::string body{};
    // Of a request that the service holds: asked again and again, until it gives the real reply.
    std::function<std::optional<Reply>()> later{};

    static Reply Held(std::function<std::optional<Reply>()> later) { return {.later = std::move(later)}; }
    static Reply Text(std::string text, int status = 200);
    static Reply Of(const Json& json, int status = 200);
    // The two members with which the player's services begin every answer, and no more.
    static Reply Result(std::string_view result, std::string_view reason = "");
};

}  // namespace backend
