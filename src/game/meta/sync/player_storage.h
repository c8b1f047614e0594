#pragma once

#include "platform/cloud_save/player_storage.h"

namespace game {

// Whatever the preferences hold belongs to the player, unless PlayerStorage names it as the phone's own. So a
// new feature need not think of a change of account, except when it keeps what it has read: then it adds its
// line to Reload.
class PlayerStorage final : public platform::imprinta::IPlayerStorage {
public:
    void PayDebts() override;
    void Clear() override;
    void Reload() override;
};

}  // namespace game
