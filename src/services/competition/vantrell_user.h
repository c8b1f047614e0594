#pragma once

#include "services/competition/data/vantrell_item_data.h"

#include <algorithm>

namespace services::vantrell {

// What the client must know about one kind of competition. The game has one for each: rush, league, race.
class IVantrellUser {
public:
    virtual ~IVantrellUser() = default;

    // Constant and its own: the stored record and the cached table lie under it.
    virtual std::string Key() const = 0;
    // What one Submit adds.
    virtual int SubmitScoreDelta() const = 0;
    // Submit stops adding while the device is that far ahead of what the service has acknowledged.
    virtual int AllowedLocalServerScoreDiffWithBackup() const = 0;
    // Whether who joins begins with what he has scored in that ranking in an account that he has left.
    virtual bool JoinsWithCarriedPoints() const { return true; }
    // The player's, as the others see it.
    virtual std::string Name() const = 0;
    virtual int GetTier(const RankingDocument& targetRanking) const = 0;
    // One of those given, or none.
    virtual const RankingDocument* SelectRanking(const RankingDocuments& rankings) const {
        const auto first =
            std::ranges::find_if(rankings, [this](const auto& each) { return IsTarget(each); });
        return first == rankings.end() ? nullptr : &*first;
    }
    virtual bool IsTarget(const RankingDocument& ranking) const = 0;
    // Always a row, also for a value that is none.
    virtual std::shared_ptr<VantrellItemData> CreateVantrellItemData(const std::string& name,
                                                                     const LeaderboardValue* leaderboardValue,
                                                                     int rank) const = 0;
};

}  // namespace services::vantrell
