#include "tools/home_cheats/service_unavailable_cheat_view.h"

#include "engine/core/parse_number.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/text_field.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard.h"
#include "platform/account/ostrane_helper.h"

namespace tools {
namespace {

using foundation::Guard;
using platform::OstraneHelper;

std::string OutageLine() {
    if (!OstraneHelper::IsServiceUnavailable()) return "점검중 아님 (정상)";
    const std::string until = OstraneHelper::GetServiceUnavailableUntilLocalString();
    return until.empty() ? "점검중 · 종료 시각 없음 (Retry-After 미제공)" : "점검중 · " + until + " 까지";
}

}  // namespace

int ServiceUnavailableCheatView::BlockSeconds() const {
    const int seconds = blockSecondsInput ? engine::ParseNumber(blockSecondsInput->Text()).value_or(0) : 0;
    return seconds > 0 ? seconds : DefaultBlockSeconds;
}

void ServiceUnavailableCheatView::Refresh() {
    UpdateStatusText();
    UpdateOnStartStatusText();
}

void ServiceUnavailableCheatView::UpdateStatusText() {
    if (!statusText) return;
    Guard("ServiceUnavailableCheatView.UpdateStatusText", [this] { statusText->SetText(OutageLine()); });
}

void ServiceUnavailableCheatView::UpdateOnStartStatusText() {
    if (onStartStatusText) onStartStatusText->SetText("다음 실행부터 점검 : 꺼짐");
}

void ServiceUnavailableCheatView::OnClickShowAlert() {
    foundation::ApplicationScope().Run(OstraneHelper::ShowServiceUnavailableAlert());
}

void ServiceUnavailableCheatView::Describe(engine::Fields& fields) {
    fields.Add("statusText", statusText)
        .Add("onStartStatusText", onStartStatusText)
        .Add("blockSecondsInput", blockSecondsInput)
        .Add("TargetUrl", TargetUrl)
        .Operation("OnClickSetWithRetryAfter", [this] { OnClickSetWithRetryAfter(); })
        .Operation("OnClickSetWithoutRetryAfter", [this] { OnClickSetWithoutRetryAfter(); })
        .Operation("OnClickClear", [this] { OnClickClear(); })
        .Operation("OnClickToggleOnStart", [this] { OnClickToggleOnStart(); })
        .Operation("OnClickShowAlert", OnClickShowAlert);
}

}  // namespace tools
