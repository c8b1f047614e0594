/*
 * Reports one solver result as a web request with all its fields in the query. The texts are
 * percent-encoded, since a character such as & would otherwise split a value. The answer is true
 * only if the request succeeded and the reply doesn't look like a page.
 */
#include "tools/runner/runs/solver_web_request.h"

#include "engine/core/encoding/utf8.h"
#include "engine/device/device.h"
#include "engine/net/url.h"
#include "foundation/extensions/date_text.h"
#include "foundation/settings/configuration.h"
#include "platform/core/platform_context.h"
#include "platform/http/service_address.h"
#include "platform/http/web_request_helper.h"

#include <fmt/format.h>

namespace tools {
namespace {

// "1.02:03:04.5000000"; days and fraction only where there are any.
std::string ConstantForm(engine::TimeSpan span) {
    using namespace std::chrono;
    // The day count is put in front only from one day on; 26 hours become "1.02:00:00".
    std::string text = foundation::ToText(span, span >= days(1) ? "d'.'hh:mm:ss" : "hh:mm:ss");
    // Counts the part below a second in steps of 100 nanoseconds, seven digits wide: half a second
    // is 5000000, and 0.0012 seconds are padded to "0012000".
    const auto ticks = duration_cast<nanoseconds>(span - floor<seconds>(span)).count() / 100;
    return ticks == 0 ? text : fmt::format("{}.{:07}", text, ticks);
}

}  // namespace

engine::Task<bool> SolverWebRequest::SendLog(ISolverWebRequestParameter parameter) {
    using engine::PercentEncode;
    constexpr float timeout = 30;
    // Looked up for each result; the service's own address serves when the setting is absent.
    const auto logUrl = foundation::Configuration::Get<std::string>(
        "Solver.LogUrl", platform::ServiceUrl("solverlog", "/solver-log"));
    std::string url = fmt::format(
        "{}?AppId={}&AppVersion={}&RunGroup={}&LevelIndex={}&ExecutionTime={}&EndResult={}"
        "&InitialMoveCount={}&UsedMoveCount={}",
        logUrl, PercentEncode(platform::PlatformContext::AppID()),
        PercentEncode(engine::Device::Facts().version), PercentEncode(parameter.RunGroup),
        parameter.LevelIndex, PercentEncode(ConstantForm(parameter.ExecutionTime)),
        PercentEncode(parameter.EndResult), parameter.InitialMoveCount, parameter.UsedMoveCount);
    // The values are numbered from 1, so the first is v1, and their order decides their names.
    for (size_t i = 0; i < parameter.Values.size(); ++i)
        url += fmt::format("&v{}={}", i + 1, PercentEncode(parameter.Values[i]));
    const auto reply = co_await platform::WebRequestHelper::Get(std::move(url), timeout);
    // A page is what a network that wants a sign-in first answers in the endpoint's place.
    co_return !reply.error.IsFailure() && !engine::Trim(reply.payload).starts_with('<');
}

}  // namespace tools
