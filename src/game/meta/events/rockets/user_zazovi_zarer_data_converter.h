/*
 * Ties the generic collect event converter to the rockets' record, adding to its Read and Write
 * the fields beyond the shared ones.
 */
#pragma once

#include "game/meta/events/core/collect_event_converter.h"

namespace game {

class UserZazoviZarerDataConverter final : public BaseUserCollectEventDataConverter<UserZazoviZarerData> {
    CollectEventController& Manager() const override;
    void Read(UserZazoviZarerData& record) const override;
    void Write(const UserZazoviZarerData& record) override;
};

}  // namespace game
