#pragma once

#include "engine/core/files.h"
#include "engine/core/temporary_folder.h"
#include "services/leaderboard/marquel_helper.h"
#include "support/account_fixture.h"

namespace services::marquel {

// A data folder of its own, for the cache files.
class LeaderboardTest : public platform::AccountTest {
protected:
    LeaderboardTest() { engine::SetDataFolder(folder.Path()); }
    ~LeaderboardTest() override { engine::SetDataFolder(formerFolder); }

    std::filesystem::path PlayersFile() const {
        return folder.Path() / "qorviplatform/caches/marquel_players.sav";
    }

    const std::filesystem::path formerFolder = engine::DataFolder();
    const engine::TemporaryFolder folder;
};

}  // namespace services::marquel
