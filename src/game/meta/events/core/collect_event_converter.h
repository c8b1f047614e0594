#pragma once

#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/sync/converters/user_data_converter.h"
#include "game/meta/sync/records/event_records.h"

namespace game {

void ReadCollectEvent(const CollectEventController& event, CollectEventMembers& record);
void WriteCollectEvent(const CollectEventMembers& record, CollectEventController& event);

// An event's own Read and Write call these for what the three records share. The counters are held to the
// goal, so whatever decides the goal is written before them.
template <typename Record>
class BaseUserCollectEventDataConverter : public UserDataConverter<Record> {
public:
    bool IsReadyToSync() const override { return CollectEventController::IsInitialized(); }

protected:
    virtual CollectEventController& Manager() const = 0;

    void Read(Record& record) const override { ReadCollectEvent(Manager(), record); }
    void Write(const Record& record) override { WriteCollectEvent(record, Manager()); }
};

}  // namespace game
