/*
 * Drives an HTTP request from frame to frame, through its redirections, until it ends. The first
 * address and each one redirected to pass through Send, and so through the same checks. A refusal
 * or a missing network becomes a FailedTransfer, so Poll and Response have a transfer to work with
 * in those cases too.
 */
#include "engine/net/web_request.h"

#include "engine/core/console.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/frame_loop.h"
#include "engine/net/network.h"

namespace engine {
namespace {

constexpr int mostRedirections = 10;
constexpr const char* noConnection = "No internet connection";

// Why it must not be sent, if there is a reason. Neither the address nor a value is named: both may be
// secret.
std::optional<std::string> FindObjection(const HttpRequest& request) {
    const std::optional<Url> url = Url::Parse(request.url);
    if (!url) return "Malformed URL";
    if (url->scheme != "https" && !(url->scheme == "http" && url->IsLoopback()))
        return "Only https may go to " + url->host;
    if (!IsValidHeader(request.method, "")) return "Malformed method";
    for (const auto& [name, value] : request.headers) {
        if (!IsValidHeader(name, value)) return "Malformed header " + PercentEncode(name);
    }
    return std::nullopt;
}

// These two statuses ask for the same method and body again; after the others the request goes on
// as a GET, unless it was a HEAD.
bool KeepsMethod(int status) {
    return status == 307 || status == 308;
}

std::optional<std::string> RedirectionOf(const HttpResponse& response) {
    const bool redirects = (response.status >= 301 && response.status <= 303) || KeepsMethod(response.status);
    // A redirection without a Location is passed to the caller as the answer.
    return response.IsOk() && redirects ? FindHeader(response.headers, "Location") : std::nullopt;
}

}  // namespace

WebRequest::WebRequest(HttpRequest request)
    : request(std::move(request)), sentAt(FrameLoop::Current().UnscaledTime()) {
    Send();
}

bool WebRequest::Poll() {
    if (!Network::Current()) transfer->Fail(noConnection);
    if (!transfer->IsDone()) transfer->Advance();
    // Comes before the check for the end, since Redirect replaces the transfer. A redirection is
    // followed once its headers are there, without waiting for its body.
    if (const auto location = RedirectionOf(Response())) Redirect(*location);
    const bool hasLimit = request.timeout > HttpRequest::noTimeout;
    // `sentAt` isn't renewed by redirections, so the limit covers them all: with 10 seconds and
    // two hops of 6, the second is cut off.
    if (hasLimit && FrameLoop::Current().UnscaledTime() - sentAt > request.timeout)
        transfer->Fail("Request timed out");
    return transfer->IsDone();
}

void WebRequest::Send() {
    if (const auto objection = FindObjection(request)) return Refuse(*objection);
    Network* network = Network::Current();
    transfer = network ? network->Open(request) : std::make_unique<FailedTransfer>(noConnection);
}

void WebRequest::Refuse(const std::string& why) {
    Console::Write(ConsoleEntry::Warning, "A request was not sent: " + why);
    transfer = std::make_unique<FailedTransfer>(why);
}

void WebRequest::Redirect(const std::string& location) {
    // The tenth redirection is still followed, the eleventh refused.
    if (++redirections > mostRedirections) return Refuse("Too many redirections");
    const Url from = Url::Parse(request.url).value();
    const std::optional<Url> to = Url::Resolve(request.url, location);
    if (!to) return Refuse("Malformed redirection from " + from.host);
    if (from.scheme == "https" && to->scheme != "https")
        return Refuse(from.host + " redirects away from https");

    // The old response is read here, before Send puts a new transfer in its place.
    if (!KeepsMethod(Response().status) && request.method != "HEAD") {
        request.method = "GET";
        request.body.clear();
    }
    // What proves who we are was meant for the first server alone.
    const bool isSameServer = to->host == from.host && to->port == from.port;
    // Headers about the body share its fate, even on the way to another server. The others go
    // along only to the same server.
    std::erase_if(request.headers, [&](const auto& header) {
        const bool describesBody = EqualsIgnoringCase(header.first.substr(0, 8), "Content-");
        return describesBody ? request.body.empty() : !isSameServer;
    });
    request.url = to->ToString();
    Send();
}

Task<HttpResponse> SendHttp(HttpRequest request, CancellationToken token) {
    token.ThrowIfCancelled();
    WebRequest www(std::move(request));
    // Polling comes before waiting, so a request that is over at once costs no frame.
    while (!www.Poll())
        co_await NextFrame(token);
    co_return std::move(www.Response());
}

}  // namespace engine
