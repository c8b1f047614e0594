#pragma once

#include "support/phone.h"

#include <map>
#include <optional>
#include <set>

namespace program::ledger {

// What was once earned, bought or sent, and must never be lost or paid twice. Each has an amount of its own,
// a power of four of some item, so that any copy of a game tells by its counts which of them it holds, and
// how often.
struct Entry {
    std::string what;  // "bought on A"
    std::string account;
    std::string item;
    int amount = 0;
    int mostTimes = 1;
    bool hasArrived = true;  // a gift does so some day
    bool isGivenUp = false;  // a player has chosen the copy without it, and saw what the one with it holds
};

// One copy of a game: a phone's, or the cloud's.
struct Copy {
    static Copy Of(const Json& sight);

    std::string account;
    int levels = 0;
    std::map<std::string, int> goods{};

    int TimesOf(const Entry& entry) const;
};

// All entries of one run, and whether the copies still agree with them.
class Book {
public:
    // None once the amounts are used up.
    std::optional<Entry> Next(std::string account, std::string what);
    void Write(const Entry& entry) { entries.push_back(entry); }
    std::vector<Entry>& Entries() { return entries; }

    // What is wrong with these copies, which are all that there are. Each fault is told once.
    std::vector<std::string> Audit(const std::vector<Copy>& copies);
    // `chosen` stays, in place of `other`: both as they were when the player saw their numbers.
    void GiveUp(const Copy& other, const Copy& chosen);
    void GiveUpAll(const std::string& account);

private:
    std::vector<Entry> entries;
    std::map<std::string, int> levels;         // the best that each account has
    std::map<std::string, int> levelsGivenUp;  // up to which it may fall
    std::set<std::string> told;
    int used = 0;
};

}  // namespace program::ledger
