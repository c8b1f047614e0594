#pragma once

#include "game/meta/events/core/collect_event_converter.h"

namespace game {

class UserZedoZarizDataConverter final : public BaseUserCollectEventDataConverter<UserZedoZarizData> {
    CollectEventController& Manager() const override;
    void Read(UserZedoZarizData& record) const override;
    void Write(const UserZedoZarizData& record) override;
};

}  // namespace game
