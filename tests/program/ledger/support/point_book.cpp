#include "support/point_book.h"

#include "backend/rankings/round.h"

#include <algorithm>
#include <limits>

#include <fmt/format.h>

namespace program::ledger {

void PointBook::Follow(const std::string& phone, const Json& sight) {
    Scores& scores = shown[phone][sight.at("user")];
    for (const auto& [group, score] : sight.at("points").items()) {
        const bool isRace = group.starts_with("race");
        const int most = isRace ? backend::Round::raceGoal : std::numeric_limits<int>::max();
        scores[group] = std::max(scores[group], std::min(score.get<int>(), most));
    }
}

std::vector<std::string> PointBook::Audit(const std::vector<Servers::Entrant>& entrants) {
    std::vector<std::string> faults;
    for (const auto& [account, group, score, isOver] : entrants) {
        const std::string key = account + " " + group;
        // A rush begins with the wins that have waited for it.
        const int latest = std::min(wonAtLastAudit[account], won[account] - score);
        const int wins = won[account] - wonBefore.emplace(key, latest).first->second;
        if (score > wins && told.insert(key).second)
            faults.push_back(fmt::format("{} has {} points in {} for {} wins", account, score, group, wins));
    }
    wonAtLastAudit = won;
    return faults;
}

std::vector<std::string> PointBook::AuditAtRest(const std::vector<Servers::Entrant>& entrants,
                                                const std::string& phone, const std::string& account) {
    std::vector<std::string> faults;
    for (const auto& [owner, group, score, isOver] : entrants) {
        const int onPhone = owner == account && !isOver ? shown[phone][account][group] : 0;
        if (score < onPhone)
            faults.push_back(fmt::format("{} has {} points in {}, and {} has shown {}", account, score, group,
                                         phone, onPhone));
    }
    return faults;
}

}  // namespace program::ledger
