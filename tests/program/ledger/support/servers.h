#pragma once

#include "support/book.h"

namespace program::ledger {

constexpr const char* people[]{"Anna Baker", "Ben Miller"};

// What the phones' servers have stored, as the ledger reads it behind their backs.
class Servers {
public:
    explicit Servers(std::filesystem::path folder) : folder(std::move(folder)) {}

    Json Of(const std::string& service) const;
    // The accounts of those people who have signed in.
    std::map<std::string, std::string> Links() const;
    std::optional<Copy> InCloud(const std::string& account) const;
    bool HasGift(const std::string& account) const;
    // In the race or rush that an account is in, or whose prize still waits.
    struct Entrant {
        std::string account, group;
        int score = 0;
        bool isOver = false;
        // From when on his wins count: a rush takes those that have waited for it.
        engine::Moment since, joinedAt;
    };
    std::vector<Entrant> Entrants(engine::Moment now) const;
    std::optional<Entrant> InRace(const std::string& account, engine::Moment now) const;
    // By which a copy tells that it has the prize of this race.
    void Mark(const Entry& prize, const std::string& race) const;
    // Its item and count, for a phone that is paid a prize; null if that is another race's, which a hurried
    // player has won by himself.
    Json MarkFor(const std::string& account, const std::string& deviceId) const;
    // Which phone may write this account's copy, and when one has.
    std::string WriterOf(const std::string& account) const;
    std::string TimeOf(const std::string& account) const;

    // As they are, to that folder, and from there. What the ledger itself keeps among them stays.
    void Keep(const std::filesystem::path& copy) const;
    void SetBack(const std::filesystem::path& copy) const;

private:
    void Store(const std::string& service, const Json& state) const;
    // For each phone the latest race that it has closed.
    Json ClosedRaces(const std::string& account) const;

    std::filesystem::path folder;
};

}  // namespace program::ledger
