#include "backend/message.h"

#include "engine/core/encoding/gzip.h"
#include "engine/net/url.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace backend {
namespace {

std::string RequireField(std::string_view form, std::string_view name) {
    for (const auto& [candidate, value] : engine::DecodeForm(form)) {
        if (candidate == name) return value;
    }
    throw Refusal(400, fmt::format("\"{}\" is missing", name));
}

}  // namespace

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
    try {
        return Json::parse(Content());
    } catch (const Json::exception& error) {
        throw Refusal(400, error.what());
    }
}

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

Reply Reply::Result(std::string_view result, std::string_view reason) {
    return Of({{"result", result}, {"reason", reason}});
}

}  // namespace backend
