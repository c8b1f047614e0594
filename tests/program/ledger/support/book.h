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
    // Items for the book only. Of a pass there is one or none.
    static constexpr const char *pass = "pass", *passClaims = "pass claims", *mails = "mails",
                                *rushGift = "rush gift";

    std::string what;  // "bought on A"
    std::string account;
    std::string item;
    int amount = 0;
    int mostTimes = 1;
    bool hasArrived = false;  // a copy has held it
    bool mustArrive = false;  // some day, as a gift
    bool isGivenUp = false;   // a player has chosen the copy without it, and saw what the one with it holds
    bool isForAll = false;    // other accounts may have one too
    std::string phone{};      // on which it is still to come, in whichever account that has by then
};

// One copy of a game: a phone's, or the cloud's.
struct Copy {
    static Copy Of(const Json& sight);
    // `pass` is its own record.
    static int PassClaims(const Json& pass);
    // Empty when they are alike.
    std::string DifferenceTo(const Copy& other) const;
    // Also in what lasts for a time.
    bool IsSameAs(const Copy& other) const { return DifferenceTo(other).empty() && ends == other.ends; }
    bool HasAllOf(const Copy& other) const;

    int CountOf(const std::string& item) const;
    int TimesOf(const Entry& entry) const;
    double EndOf(const std::string& item) const;
    int Stars() const { return levels - starsSpent; }

    std::string account;
    int levels = 0;
    int starsSpent = 0;  // on the home's tasks
    std::map<std::string, int> goods{};
    std::map<std::string, double> ends{};  // of what lasts for a time, in seconds since 1970
};

// All entries of one run, and whether the copies still agree with them.
class Book {
public:
    // None once the amounts are used up.
    std::optional<Entry> Next(std::string account, std::string what);
    void Write(const Entry& entry) { entries.push_back(entry); }
    // What the phone has now, of all that was earned and bought on it.
    void FollowOwner(const std::string& phone, const Copy& copy);
    std::vector<Entry>& Entries() { return entries; }
    const Entry* Find(const std::string& what) const;
    // To each phone, whichever game it has when the player takes it.
    void WriteMessage(const Entry& entry) { messages.push_back(entry); }

    // What is wrong with these copies, which are all that there are. Each fault is told once.
    std::vector<std::string> Audit(const std::vector<Copy>& copies);
    // The same when nothing has been under way for long: all copies of an account must be alike.
    std::vector<std::string> AuditAtRest(const std::vector<Copy>& copies);
    // `chosen` stays, in place of `other`: both as they were when the player saw their numbers.
    void GiveUp(const Copy& other, const Copy& chosen);
    void GiveUpAll(const std::string& account);

    // The same for what lasts for a time, if the phones' clocks are right.
    std::vector<std::string> AuditTime(const std::vector<Copy>& copies, double now);
    // This copy was given unlimited lives or boosters: a gift that is told from any other by its minutes.
    void NoteMinutes(const Copy& copy, const std::string& item, int minutes);

    // Copies are gone, and nobody can be blamed for it. These are left.
    void LoseAllBut(const std::vector<Copy>& left);
    // This game may go on in another account too.
    void LetGoOn(const Copy& copy);

private:
    // Of an account, that never falls unless it was given up.
    struct Progress {
        double best = 0, givenUp = 0;
    };

    // Whoever has it, has them for as long.
    struct PaidMinutes {
        std::string account, item;
        double end = 0;
        int times = 0;
    };

    void NoteMessages(const Copy& copy);
    void Tell(std::vector<std::string>& faults, std::string fault);

    std::vector<Entry> entries, messages;
    std::map<std::string, Progress> levels, starsSpent;
    std::map<std::string, std::map<std::string, Progress>> ends;  // by account and item
    std::map<std::string, int> claims;                            // what pass and rush have paid, by account
    std::map<std::string, PaidMinutes> minutesPaid;               // by account and gift
    std::vector<std::string> paidTwice;
    std::set<std::string> told;
    int used = 0;
};

}  // namespace program::ledger
