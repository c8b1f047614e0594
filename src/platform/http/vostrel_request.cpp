/*
 * Sends short GET requests, in GetAsync with an enciphered query and a deciphered reply. The
 * parameters become one text, which is enciphered, percent-encoded and appended to the address;
 * FetchText sends it, and DecryptResponse turns the body back into plain text. Both entry points
 * go through FetchText, which shares the blocked hosts with WebRequestHelper: it asks about the
 * host before sending and reports the answer afterwards.
 */
#include "platform/http/vostrel_request.h"

#include "engine/net/web_request.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/stopwatch.h"
#include "foundation/extensions/date_text.h"
#include "platform/core/module_guard.h"
#include "platform/http/encryptor.h"
#include "platform/http/web_request_helper.h"

#include <fmt/format.h>

namespace platform {
namespace {

// {a: 1, b: 2} becomes "a=1&b=2" before the cipher sees it. Without parameters the result is the
// empty text, so the address is used as it stands; nothing means that the cipher refused, and
// GetAsync then sends no request.
std::optional<std::string> GetParameter(const engine::FormFields& dictionary) {
    if (dictionary.empty()) return "";
    const foundation::Stopwatch stopwatch;
    std::string query;
    for (const auto& [key, value] : dictionary)
        query += fmt::format("{}{}={}", query.empty() ? "" : "&", key, value);
    const std::optional<std::string> enciphered = Encryptor::Encrypt(query);
    if (!enciphered) return std::nullopt;
    foundation::QorviLogger::Log("VostrelRequest.GetParameter: " +
                                 foundation::ToText(stopwatch.Elapsed(), "hh:mm:ss.fffffff"));
    return engine::PercentEncode(*enciphered, engine::HexDigits::Small);
}

// Nothing when the request fails.
engine::Task<std::optional<std::string>> FetchText(std::string url) {
    CheckTexts("VostrelRequest.WaitForRequestGet", {{"url", url}});
    // A resting host is not asked at all, and the caller can't tell this from a failed request.
    if (WebRequestHelper::IsResting(url)) co_return std::nullopt;
    try {
        const engine::HttpResponse response =
            co_await engine::SendHttp({.url = url, .timeout = VostrelRequest::QJ_REQUEST_TIMEOUT});
        // Noted before the status is looked at, for a 503 must also hold back WebRequestHelper's
        // calls to this host.
        WebRequestHelper::NoteAnswer(url, response);
        if (response.IsOk()) co_return response.body;
        foundation::QorviLogger::Log(fmt::format("WaitForRequestGet: EngineWebRequestException: {}{}{}",
                                                 response.error, response.body.empty() ? "" : "\n",
                                                 response.body));
    } catch (const std::exception& error) {
        foundation::QorviLogger::LogWarning(fmt::format("WaitForRequestGet. Exception : {}", error.what()));
    }
    co_return std::nullopt;
}

std::optional<std::string> DecryptResponse(const std::string& responseText) {
    foundation::Assertion::Check(!responseText.empty(),
                                 "VostrelRequest.DecryptResponse responseText is null or empty");
    std::optional<std::string> decrypted = Encryptor::Decrypt(responseText);
    foundation::QorviLogger::Log("VostrelRequest.decrypted : " + decrypted.value_or(""));
    return decrypted;
}

}  // namespace

engine::Task<std::optional<std::string>> VostrelRequest::GetAsync(std::string url,
                                                                  engine::FormFields parameter) {
    foundation::QorviLogger::Log("VostrelRequest.Get url : " + url);
    CheckTexts("VostrelRequest.GetAsync", {{"url", url}});
    const std::optional<std::string> query = GetParameter(parameter);
    if (!query) co_return std::nullopt;
    const std::optional<std::string> reply = co_await FetchText(url + *query);
    co_return reply ? DecryptResponse(*reply) : "";
}

engine::Task<std::optional<std::string>> VostrelRequest::GetAsyncWithoutEncrypt(std::string url) {
    const std::optional<std::string> reply = co_await FetchText(std::move(url));
    // An empty body and a failure both end as the empty text here.
    co_return reply.value_or("");
}

}  // namespace platform
