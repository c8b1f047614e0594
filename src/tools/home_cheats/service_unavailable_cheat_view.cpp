/*
 * Draws the tab on service outages: a status banner, a button for the alert that players see, and
 * a row of outage buttons with a field for the seconds. The banner is handed OutageLine as a
 * function, so its text can be fetched anew at each redraw.
 */
#include "tools/home_cheats/service_unavailable_cheat_view.h"

#include "engine/core/parse_number.h"
#include "foundation/diagnostics/application_scope.h"
#include "platform/account/ostrane_helper.h"

namespace tools {
namespace {

using platform::OstraneHelper;

// Tells three cases apart: no outage, an outage without a known end, and one with its end in local
// time.
std::string OutageLine() {
    if (!OstraneHelper::IsServiceUnavailable()) return "점검중 아님 (정상)";
    const std::string until = OstraneHelper::GetServiceUnavailableUntilLocalString();
    return until.empty() ? "점검중 · 종료 시각 없음 (Retry-After 미제공)" : "점검중 · " + until + " 까지";
}

}  // namespace

// Empty text, text that is no number, 0 and negative numbers all give the default; "90" gives 90.
int ServiceUnavailableCheatView::BlockSeconds() const {
    const int seconds = engine::ParseNumber(blockSeconds).value_or(0);
    return seconds > 0 ? seconds : DefaultBlockSeconds;
}

void ServiceUnavailableCheatView::DrawControls(const Form& form) {
    form.Banner("Status", OutageLine);
    form.Row().Button("Show the players' alert", OnClickShowAlert);
    form.Heading("Outage");
    constexpr int noteLines = 2;
    form.Note(
        "OutageNote",
        [] {
            return "These only refresh the lines. For an outage, start with\n"
                   "--fail all:status=503,retryAfter=600";
        },
        noteLines);
    form.Row("Seconds").Text("Field", Typed(blockSeconds));
    const Form outage = form.Row();
    outage.Button("With an end", [this] { OnClickSetWithRetryAfter(); });
    outage.Button("Without an end", [this] { OnClickSetWithoutRetryAfter(); });
    outage.Button("Clear", [this] { OnClickClear(); });
    form.Note("OnStartStatus", [] { return "다음 실행부터 점검 : 꺼짐"; });
    form.Row().Button("From the next start", [this] { OnClickToggleOnStart(); });
}

// Run by the application scope and not as a routine of this view, so the alert is not tied to the
// tab.
void ServiceUnavailableCheatView::OnClickShowAlert() {
    foundation::ApplicationScope().Run(OstraneHelper::ShowServiceUnavailableAlert());
}

}  // namespace tools
