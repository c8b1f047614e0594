#include "game/meta/home/icons/event_icon_status.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "platform/time/time_helper.h"
#include "platform/time/utility/timer.h"

namespace game {

void EventIconStatus::InitEventIconStatus(IEventManager& manager) {
    eventManager = &manager;
    StartTimer();
}

void EventIconStatus::StartTimer() {
    StopTimer();
    if (auto timer = eventManager ? eventManager->GetEventTimer() : nullptr)
        timerRoutine = StartRoutine(CoUpdateTimer(std::move(timer)));
}

engine::Task<> EventIconStatus::CoUpdateTimer(IEventManager::TimerPtr timer) {
    const std::string_view format = platform::TimeHelper::GetEventTimerFormat(timer->Span());
    while (!timer->IsDone()) {
        timerText->SetText(timer->DisplayByFormat(format));
        co_await engine::Delay(1);
    }
    OnTimerEnds();
}

void EventIconStatus::OnTimerEnds() {
    Object().SetActive(false);
}

void EventIconStatus::Describe(engine::Fields& fields) {
    fields.Add("timerText", timerText).Operation("OnClickEventIcon", [this] { OnClickEventIcon(); });
}

}  // namespace game
