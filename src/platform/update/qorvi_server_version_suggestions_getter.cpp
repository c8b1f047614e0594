/*
 * Fetches the list of suggested versions for this app from the live or the test server, as a
 * setting decides, and keeps it once it has entries. Get builds the address and sends the request,
 * and Read turns the reply into the cache, which Get then returns.
 */
#include "platform/update/qorvi_server_version_suggestions_getter.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/json/json_record.h"
#include "engine/net/web_request.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/settings/configuration.h"
#include "platform/http/service_address.h"
#include "platform/time/server_time.h"

namespace platform {
namespace {

constexpr const char* suggestionsPath = "/api/storeupdate/";

}  // namespace

std::string QorviServerVersionSuggestionsGetter::ApiUrl() {
    return ServiceUrl("storeupdate", suggestionsPath);
}

std::string QorviServerVersionSuggestionsGetter::TestServerUrl() {
    return ServiceUrl("storeupdate-test", suggestionsPath);
}

engine::Task<std::vector<VersionSuggestion>> QorviServerVersionSuggestionsGetter::Get(
    engine::CancellationToken token) {
    // An empty list counts as not fetched, so after a failure or an empty reply the next call asks
    // again.
    if (!cache.empty()) co_return cache;
    const bool useTestServer = co_await foundation::Configuration::GetAsync(UseTestServerKey, false);
    const std::string url = (useTestServer ? TestServerUrl() : ApiUrl()) + ServerTime::GetBundleId();
    foundation::Debugger::Verbose("QorviServer url : " + url);
    try {
        // The request sets no time limit of its own; the caller's token is what ends a slow one.
        const engine::HttpResponse response =
            co_await engine::SendHttp({.url = url, .timeout = engine::HttpRequest::noTimeout}, token);
        if (response.IsOk() && !engine::Trim(response.body).empty()) Read(response.body);
    } catch (const engine::TaskCancelled& cancelled) {
        foundation::Debugger::Error(cancelled.what());
    }
    co_return cache;
}

void QorviServerVersionSuggestionsGetter::Read(const std::string& body) {
    // Parsing stands outside the try, so its error leaves through Get. The catch below covers JSON
    // of the wrong shape, and the cache then keeps its former content.
    const engine::JsonValue json = engine::JsonValue::Parse(body);
    try {
        cache = engine::FromJson<std::vector<VersionSuggestion>>(json);
    } catch (const engine::JsonError& error) {
        foundation::Debugger::Error("json 파싱에 실패했습니다 : " + body);
        foundation::Debugger::Error(error.what());
    }
}

}  // namespace platform
