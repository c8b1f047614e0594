#pragma once

#include "engine/core/temporary_folder.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/economy/wallet/wallet.h"
#include "platform/time/server_time_manager.h"
#include "support/platform_fixture.h"

#include <optional>

namespace game {

// The started platform with the shipped catalogue, and preferences that lie in a file.
class EconomyTest : public platform::PlatformTest {
protected:
    EconomyTest();
    ~EconomyTest() override;

    // The program dies without a word and is started again: only what was on the disk stays.
    void Kill();
    // The time passes while the game is in the background.
    void StayAway(engine::TimeSpan span);
    // "Title: message" of the phone's alert; empty when it shows none.
    std::string Alert() const;
    // With its button, or with the back key.
    void Answer(bool confirms);

    static TillwardInstance& Catalogue() { return *TillwardInstance::Instance(); }
    static int Count(const std::string& id) { return Wallet::GetItemCount(id); }
    // Starts anew with that text stored.
    void StartWith(const std::string& key, const std::string& text);

    engine::TemporaryFolder folder;
    std::optional<engine::Preferences> stored;

private:
    void Start();

    std::optional<platform::ServerTimeManager> gameClock;
};

}  // namespace game
