/*
 * Checks the points in the rankings from both sides: Audit reports entries with more points than
 * the wins can explain, AuditAtRest those with fewer than a phone has shown. Wins are kept by
 * account and origin, and each Audit stores a snapshot of them, from which WonSince works out what
 * has been won since an entry began to count. Follow has to see a phone's answers before an audit,
 * as it supplies the unsent and the shown points.
 */
#include "support/point_book.h"

#include "backend/rankings/round.h"

#include <algorithm>
#include <limits>

#include <fmt/format.h>

namespace program::ledger {

void PointBook::Follow(const std::string& phone, const Json& sight) {
    const std::string account = sight.at("user");
    Shown& shown = phones[phone];
    shown.inHand = {account, sight.at("pointsInHand")};
    if (shown.awaitsStart) return;
    if (sight.at("knowsPoints")) shown.accountTold = account;
    // After a change of account nothing is noted until an answer has `knowsPoints` for the new
    // one.
    if (shown.accountTold != account) return;
    Scores& scores = shown.scores[account];
    for (const auto& [group, score] : sight.at("points").items()) {
        const bool isRace = group.starts_with("race");
        // Were a race not capped, a phone that shows more than the goal would be held against an
        // entry that stops there.
        const int most = isRace ? backend::Round::raceGoal : std::numeric_limits<int>::max();
        scores[group] = std::max(scores[group], std::min(score.get<int>(), most));
    }
}

void PointBook::LetGoOn(const std::string& former, const std::string& account) {
    for (const auto& [origin, count] : std::map(won[former])) {
        int& known = won[account][origin];
        // The larger count, not the sum: 5 wins of one origin let go on to an account that knows 3
        // of them make 5.
        known = std::max(known, count);
    }
}

std::vector<std::string> PointBook::Audit(const std::vector<Servers::Entrant>& entrants, engine::Moment now) {
    std::vector<std::string> faults;
    for (const Servers::Entrant& entrant : entrants) {
        const int wins = WonSince(entrant);
        // The entry is remembered even if a late time excuses it below, so a later audit doesn't
        // report it either.
        const bool isNew = entrant.score > wins && told.insert(entrant.account + " " + entrant.group).second;
        const bool isOutOfOrder = std::ranges::any_of(lateTimes, [&](const auto& time) {
            return time.first < entrant.joinedAt && entrant.joinedAt < time.second;
        });
        if (isNew && !isOutOfOrder)
            faults.push_back(fmt::format("{} has {} points in {} for {} wins", entrant.account, entrant.score,
                                         entrant.group, wins));
    }
    // What a phone still has to send may count in what is joined next.
    Wins& before = wonAtAudits[now] = won;
    // With 10 won and 3 in hand the snapshot says 7, so those 3 still count for an entry that
    // starts later.
    for (const auto& [name, phone] : phones)
        before[phone.inHand.first][phone.inHand.first] -= phone.inHand.second;
    lateTimes.clear();
    return faults;
}

// All accounts' rushes begin at once. In a race the steps add up that he has made in two of them.
int PointBook::WonSince(const Servers::Entrant& entrant) const {
    const bool isRace = entrant.group.starts_with("race");
    // The last snapshot at or before `since`: with audits at 10 and 20, one since 15 gets that of
    // 10. Wins between 10 and 15 count too, which only raises the limit.
    const auto next = wonAtAudits.upper_bound(entrant.since);
    const Wins before = next == wonAtAudits.begin() ? Wins() : std::prev(next)->second;
    const auto countBefore = [&](const std::string& account, const std::string& origin) {
        const auto wins = before.find(account);
        return wins != before.end() && wins->second.contains(origin) ? wins->second.at(origin) : 0;
    };
    int sum = 0;
    for (const auto& [account, wins] : countedAgain)
        if (!isRace && account == entrant.account && entrant.since <= wins.at) sum += wins.count;
    if (!won.contains(entrant.account)) return sum;
    // Say B has taken over A's 10 wins, 6 of them in A's snapshot and none in B's. A rush then
    // allows B 4, a race all 10.
    for (const auto& [origin, count] : won.at(entrant.account))
        sum += std::max(0, count - countBefore(isRace ? entrant.account : origin, origin));
    return sum;
}

std::vector<std::string> PointBook::AuditAtRest(const std::vector<Servers::Entrant>& entrants,
                                                const std::string& phone, const std::string& account) {
    std::vector<std::string> faults;
    for (const auto& [owner, group, score, isOver, since, joinedAt] : entrants) {
        const int onPhone = owner == account && !isOver ? phones[phone].scores[account][group] : 0;
        if (score < onPhone)
            faults.push_back(fmt::format("{} has {} points in {}, and {} has shown {}", account, score, group,
                                         phone, onPhone));
    }
    return faults;
}

}  // namespace program::ledger
