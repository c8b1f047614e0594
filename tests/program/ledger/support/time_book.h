#pragma once

#include "support/book.h"

#include <map>
#include <string>
#include <vector>

namespace program::ledger {

// All that anyone was promised for a time, or waits for, by the true time. What a copy of a game should have
// left, the markers among its goods tell (LastingGoods).
class TimeBook {
public:
    void Write(const Json& event) { events.push_back(event); }

    // What is wrong with what a phone shows that knows the time. `sight` is the phone's whole answer.
    std::vector<std::string> Audit(const Json& sight) const;
    // Lives that a guess has brought early are his; and what began by one guess and went on by another lasts
    // as long as nobody can tell, but never longer than was promised. What is left then has to be noted, to
    // tell what follows.
    bool MayDiffer(const Json& sight) const;

private:
    // By the true time, in seconds.
    struct Promised {
        void Follow(double now);
        void Take(const Json& event);

        std::map<std::string, double> ends{};
        // What a phone that has lost track has left of it: all that was added by a right clock since, and any
        // part of what there was when minutes were last added by a guess.
        std::map<std::string, double> sureEnds{}, guessed{};
        int lives = mostLives;
        double nextLife = 0;
        bool mayBeEarly = false, hasLostTrack = false;
        bool hadMoreLives = false;  // as a pass gives them
        std::optional<int> seasonOfPass{};
    };
    static constexpr int mostLives = 5;
    static constexpr double tolerance = 20;

    Promised PromisedTo(const Json& sight) const;
    // Until when anyone has told this account's team that he lacks lives: no copy of his game takes that
    // back.
    double TeamsWait(const std::string& account) const;

    std::vector<Json> events;
};

}  // namespace program::ledger
