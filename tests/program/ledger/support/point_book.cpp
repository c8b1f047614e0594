#include "support/point_book.h"

#include "backend/rankings/round.h"

#include <algorithm>
#include <limits>

#include <fmt/format.h>

namespace program::ledger {

void PointBook::Follow(const std::string& phone, const Json& sight) {
    const std::string account = sight.at("user");
    Shown& shown = phones[phone];
    if (shown.awaitsStart) return;
    if (sight.at("knowsPoints")) shown.accountTold = account;
    if (shown.accountTold != account) return;
    Scores& scores = shown.scores[account];
    for (const auto& [group, score] : sight.at("points").items()) {
        const bool isRace = group.starts_with("race");
        const int most = isRace ? backend::Round::raceGoal : std::numeric_limits<int>::max();
        scores[group] = std::max(scores[group], std::min(score.get<int>(), most));
    }
}

std::vector<std::string> PointBook::Audit(const std::vector<Servers::Entrant>& entrants, engine::Moment now) {
    std::vector<std::string> faults;
    for (const Servers::Entrant& entrant : entrants) {
        const int wins = won[entrant.account] - WonUntil(entrant.since, entrant.account);
        if (entrant.score > wins && told.insert(entrant.account + " " + entrant.group).second)
            faults.push_back(fmt::format("{} has {} points in {} for {} wins", entrant.account, entrant.score,
                                         entrant.group, wins));
    }
    wonAtAudits[now] = won;
    return faults;
}

int PointBook::WonUntil(engine::Moment time, const std::string& account) const {
    const auto next = wonAtAudits.upper_bound(time);
    if (next == wonAtAudits.begin()) return 0;
    const std::map<std::string, int>& wins = std::prev(next)->second;
    const auto found = wins.find(account);
    return found == wins.end() ? 0 : found->second;
}

std::vector<std::string> PointBook::AuditAtRest(const std::vector<Servers::Entrant>& entrants,
                                                const std::string& phone, const std::string& account) {
    std::vector<std::string> faults;
    for (const auto& [owner, group, score, isOver, since] : entrants) {
        const int onPhone = owner == account && !isOver ? phones[phone].scores[account][group] : 0;
        if (score < onPhone)
            faults.push_back(fmt::format("{} has {} points in {}, and {} has shown {}", account, score, group,
                                         phone, onPhone));
    }
    return faults;
}

}  // namespace program::ledger
