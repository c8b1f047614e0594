/*
 * Holds the one list of collect events and passes each game-wide call on to them, one after
 * another. InitEventList has to run first: before it the list is empty, and the other calls go
 * through without doing anything. Each event's step has its own Guard, named after the step.
 */
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"

namespace game {

namespace {

// The list only borrows its pointers: the events are singletons that live elsewhere.
struct RegisteredEvents : foundation::Singleton<RegisteredEvents> {
    std::vector<CollectEventController*> list;
    bool isInitialized = false;
};

// One that fails holds up no other.
template <typename Step>
void ForEachEvent(const char* name, const Step& step) {
    for (CollectEventController* event : CollectEventController::CollectEventList())
        foundation::Guard(name, [&] { step(*event); });
}

}  // namespace

void CollectEventController::InitEventList() {
    RegisteredEvents& events = RegisteredEvents::Instance();
    // The list is filled before Init runs, because ForEachEvent walks this same list. Its order is
    // the order of every later round. A second call would replace the entries, not double them,
    // but would run each Init again.
    events.list = {&ZazoviZarerManager::Instance(), &VuzezAriroManager::Instance(),
                   &ZedoZarizManager::Instance()};
    ForEachEvent("Init", [](auto& event) { event.Init(); });
    // Set last, so that the sync converters, which wait for it, find no event whose Init is still
    // to come. It tells that each Init was tried, not that each succeeded.
    events.isInitialized = true;
}

bool CollectEventController::IsInitialized() {
    return RegisteredEvents::Instance().isInitialized;
}

const std::vector<CollectEventController*>& CollectEventController::CollectEventList() {
    return RegisteredEvents::Instance().list;
}

void CollectEventController::CheckAndResetEvents() {
    ForEachEvent("CheckAndResetEvents", [](auto& event) { event.CheckAndReset(); });
}

void CollectEventController::ProcessEventsOnStart() {
    ForEachEvent("ProcessOnStart", [](auto& event) { event.ProcessOnStart(); });
}

void CollectEventController::ProcessEventsOnWin(const PlayPageParam& playParam,
                                                const std::string& stageName) {
    ForEachEvent("ProcessOnWin", [&](auto& event) { event.ProcessOnWin(playParam, stageName); });
}

void CollectEventController::ProcessEventsOnLose() {
    ForEachEvent("ProcessOnLose", [](auto& event) { event.ProcessOnLose(); });
}

void CollectEventController::RegisterEventAlarms() {
    ForEachEvent("RegisterAlarms", [](auto& event) { event.RegisterAlarms(); });
}

}  // namespace game
