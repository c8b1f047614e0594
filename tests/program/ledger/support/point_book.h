#pragma once

#include "support/servers.h"

namespace program::ledger {

// For a rush that he has still to join.
struct WaitingWins {
    engine::Moment at;
    int count = 0;
};

// The points of races and rushes, by the id of their group. A phone sends them when it can, and no record of
// the cloud save carries them; so they are missed only where a phone that has won them is at rest with the
// account whose they are.
class PointBook {
public:
    // `sight` is the phone's whole answer.
    void Follow(const std::string& phone, const Json& sight);
    // As many as it may have been: the phone may have ended since.
    void AddWins(const std::string& account, int wins) { won[account][account] += wins; }
    // A game goes on in another account, with what it has scored and the wins that wait for a rush. What that
    // account has of them already, counts once.
    void LetGoOn(const std::string& former, const std::string& account);

    // What had waited in a backup may have counted since, and nobody can tell. It does so again in that rush.
    void CountAgain(const std::string& account, const WaitingWins& wins) {
        if (wins.count > 0) countedAgain.emplace_back(account, wins);
    }

    // A phone has lived through this time only after the other one. What it sent then may have reached a race
    // that the other one had still to join.
    void NoteLate(engine::Moment from, engine::Moment until) { lateTimes.emplace_back(from, until); }

    // More points than wins.
    std::vector<std::string> Audit(const std::vector<Servers::Entrant>& entrants, engine::Moment now);
    // Of this account, when its phone has been at rest for long.
    std::vector<std::string> AuditAtRest(const std::vector<Servers::Entrant>& entrants,
                                         const std::string& phone, const std::string& account);

    // It has got another phone's backup.
    void Forget(const std::string& phone) { phones[phone] = {}; }
    // The service has been set back, and may use a group's id again. A game that runs on may show until its
    // end what is forgotten.
    void ForgetAll() {
        for (auto& [name, phone] : phones)
            phone = {.awaitsStart = true};
    }
    void Start(const std::string& phone) { phones[phone].awaitsStart = false; }

private:
    using Scores = std::map<std::string, int>;
    struct Shown {
        // What it shows until the service has told may be its former account's, or forgotten.
        std::optional<std::string> accountTold{};
        std::map<std::string, Scores> scores{};  // by account
        std::pair<std::string, int> inHand{};    // the account, and what it hasn't sent yet
        bool awaitsStart = false;
    };

    // By the account in which they count, and by the one in which they were made.
    using Wins = std::map<std::string, std::map<std::string, int>>;

    int WonSince(const Servers::Entrant& entrant) const;

    std::map<std::string, Shown> phones;
    Wins won;
    std::map<engine::Moment, Wins> wonAtAudits;
    std::vector<std::pair<std::string, WaitingWins>> countedAgain;
    std::set<std::string> told;
    std::vector<std::pair<engine::Moment, engine::Moment>> lateTimes;  // since the last audit
};

}  // namespace program::ledger
