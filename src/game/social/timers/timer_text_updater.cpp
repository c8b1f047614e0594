#include "game/social/timers/timer_text_updater.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/debugger.h"

namespace game {

using engine::Moment;
using platform::TimerEventType;

void TimerTextUpdater::WhenCreated() {
    if (!text) text = Object().GetBelow<engine::TextLabel>();
    if (type == "TeamRequestHeartCooltime") {
        timerType = &TimerTypeImpl::TeamRequestHeartCooltime;
    } else if (type != "None") {
        foundation::Debugger::Error(Object().Name() + ": there is no kind of timer \"" + type + "\"");
    }
}

void TimerTextUpdater::WhenEnabled() {
    if (!timerType) return;
    platform::TimerManager& timers = platform::TimerManager::Instance();
    updateTimerListenerKey = timers.AddListener(timerType->type, TimerEventType::TimerRunning,
                                                [this](Moment, Moment endUtc) { OnTimerUpdate(endUtc); });
    endTimerListenerKey = timers.AddListener(timerType->type, TimerEventType::TimerEnd,
                                             [this](Moment, Moment) { OnTimerEnd(); });
    const Moment endUtc = timers.GetEndTime(timerType->type);
    DateTimeWrapper::NowUtc() < endUtc ? OnTimerUpdate(endUtc) : OnTimerEnd();
}

void TimerTextUpdater::WhenDisabled() {
    if (!timerType) return;
    for (const int key : {updateTimerListenerKey, endTimerListenerKey})
        platform::TimerManager::Instance().RemoveListener(timerType->type, key);
}

std::string TimerTextUpdater::GetTimerText(Moment endUtc) const {
    return LocalTimerManager::ToString(endUtc - DateTimeWrapper::NowUtc(), timerType->displayFormat);
}

void TimerTextUpdater::OnTimerUpdate(Moment endUtc) {
    if (text) text->SetText(GetTimerText(endUtc));
}

void TimerTextUpdater::OnTimerEnd() {
    SetTimerFinished();
    onTimerEnd.Call();
}

void TimerTextUpdater::SetTimerFinished() {
    if (text) text->SetText(finishedText);
}

void TimerTextUpdater::Describe(engine::Fields& fields) {
    fields.Add("type", type).Add("text", text).Add("finishedText", finishedText);
}

}  // namespace game
