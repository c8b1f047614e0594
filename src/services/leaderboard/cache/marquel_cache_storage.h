#pragma once

#include "services/leaderboard/cache/cache_file.h"

namespace services::marquel {

// The two files from which the lists are shown during an outage. A status is QorviConstants::Success or Fail.
class MarquelCacheStorage {
public:
    static constexpr const char* CacheDirectory = "qorviplatform/caches/";
    static constexpr const char* PLAYERS_KEY = "players";
    static constexpr const char* TEAMS_KEY = "teams";

    // Saving and loading do it by themselves. It fails while no password is configured.
    static int Prepare();

    // The status tells only that the save was begun.
    static int SavePlayers(std::shared_ptr<const PlayersListResponse> resp);
    static int SaveTeams(std::shared_ptr<const TeamsListResponse> resp);
    static std::shared_ptr<const PlayersListResponse> LoadPlayers();
    static std::shared_ptr<const TeamsListResponse> LoadTeams();

    // Both lists once lay in this one file.
    static std::string LegacySaveFilePath();
    static void DeleteLegacyFile();
    static engine::SaveFile CreateSettings(const std::string& path);
    static bool IsBrokenFile(const std::exception_ptr& exception);
};

}  // namespace services::marquel
