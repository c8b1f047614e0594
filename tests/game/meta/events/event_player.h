#pragma once

#include "engine/core/temporary_folder.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "support/home_game.h"

#include <optional>

#include <gmock/gmock.h>

namespace game {

// A player nine hours east of UTC, whose phone keeps his data from one start to the next.
class EventPlayer : public testing::Test {
protected:
    using DuePopups = program::DuePopups;

    static VuzezAriroManager& Treats() { return VuzezAriroManager::Instance(); }
    static ZazoviZarerManager& Rockets() { return ZazoviZarerManager::Instance(); }
    static int Count(const std::string& itemId) { return Wallet::GetItemCount(itemId); }

    // At that time in UTC. At the settled home, unless a popup is to be kept.
    void Start(const std::string& time, int cleared, DuePopups due = DuePopups::Close);
    void Restart(const std::string& time, DuePopups due = DuePopups::Close);
    // Closes others on the way, and ends when that one takes touches.
    void WaitFor(const std::string& popup);
    bool IsOpen(const std::string& popup) { return game->TopPopup() == popup; }
    // Until the home has begun to show it.
    void WinWith(CollectEventController& event, int collected);
    // Through the continue popup to the view that says so.
    void GiveUpUntil(const std::string& warning);

    const engine::TemporaryFolder data;
    std::optional<program::HomeGame> game;
};

}  // namespace game
