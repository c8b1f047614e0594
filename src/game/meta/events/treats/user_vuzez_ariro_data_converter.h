/*
 * Adds the treats' own fields to the shared collect event record; its overrides are reached
 * through the base.
 */
#pragma once

#include "game/meta/events/core/collect_event_converter.h"

namespace game {

class UserVuzezAriroDataConverter final : public BaseUserCollectEventDataConverter<UserVuzezAriroData> {
    CollectEventController& Manager() const override;
    void Read(UserVuzezAriroData& record) const override;
    void Write(const UserVuzezAriroData& record) override;
};

}  // namespace game
