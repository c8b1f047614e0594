/*
 * Replays noted events to learn what a copy of the game should still have of timed goods, lives
 * and its pass, and holds that against what a phone shows. PromisedTo picks the events whose
 * markers the copy holds, sorts them by time and feeds them to Take, which first lets Follow hand
 * out the lives due until then. Audit and MayDiffer each begin with a fresh replay, so only the
 * list of events lasts between calls.
 */
#include "support/time_book.h"

#include "support/lasting_goods.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

namespace program::ledger {
namespace {

constexpr double lifeSeconds = 1800;
// The first day of the season after the one in which the evenings begin, and how far ahead of UTC it begins
// first.
constexpr engine::Moment nextSeason{std::chrono::year(2027) / 1 / 23};
constexpr double farthestEast = 14 * 3600;

double Seconds(engine::Moment time) {
    return std::chrono::duration<double>(time - engine::Moment()).count();
}

}  // namespace

// Each life moves nextLife on by half an hour, so a late call catches up: 3 lives, nextLife 1000
// and now 2900 give 5 lives. With five it stands still, and nextLife stays behind until Take sets
// it.
void TimeBook::Promised::Follow(double now) {
    for (; lives < mostLives && nextLife <= now; nextLife += lifeSeconds)
        ++lives;
}

void TimeBook::Promised::Take(const Json& event) {
    const std::string what = event.at("what");
    const int amount = event.at("amount");
    const double at = event.at("at");
    Follow(at);
    if (what == "heart") {
        if (lives == mostLives) nextLife = at + lifeSeconds;
        lives = std::max(lives + amount, 0);
    } else if (what == "all") {
        // What isn't named here falls back to its default, which wipes earlier ends, guesses and
        // flags; the ends must therefore be filled in afterwards.
        const Json& left = event.at("left");
        *this = {.lives = left.at("lives"),
                 .nextLife = at + left.at("next life").get<double>(),
                 .hadMoreLives = hadMoreLives,
                 .seasonOfPass = seasonOfPass};
        for (const auto& [each, seconds] : left.at("seconds").items())
            ends[each] = sureEnds[each] = at + seconds.get<double>();
    } else if (what == "ahead") {
        mayBeEarly = true;
    } else if (what == "lost track") {
        hasLostTrack = true;
    } else if (what == "pass") {
        seasonOfPass = event.at("season");
        hadMoreLives = true;
    } else {
        double &end = ends[what], &sureEnd = sureEnds[what];
        const double seconds = amount * 60;
        // Who may ask his team again waits anew.
        const bool beginsAnew = what == LastingGoods::teamsWait;
        // Time still left is added to, time run out is not: 15 minutes at 400 on an end of 1000
        // give 1900, at 1200 they give 2100.
        end = (beginsAnew ? at : std::max(end, at)) + seconds;
        if (event.at("by guess")) {
            // What was sure becomes a guess as well: with a sure end of 1000, 10 minutes added at
            // 400 raise the guess by 600 + 600 and leave nothing sure.
            guessed[what] += std::max(sureEnd - at, 0.0) + seconds;
            sureEnd = 0;
        } else {
            if (beginsAnew) guessed[what] = 0;
            sureEnd = (beginsAnew ? at : std::max(sureEnd, at)) + seconds;
        }
        if (what == "infinity_heart") lives = mostLives;
    }
}

TimeBook::Promised TimeBook::PromisedTo(const Json& sight) const {
    const Copy copy = Copy::Of(sight);
    std::vector<Json> held;
    for (const Json& event : events) {
        const Json& marker = event.at("marker");
        if (copy.TimesOf(
                {.what = "", .account = "", .item = marker.at("item"), .amount = marker.at("count")}) > 0)
            held.push_back(event);
    }
    // Take needs the events by time, whatever order they were written in; those with the same time
    // keep that order.
    std::ranges::stable_sort(held, {}, [](const Json& event) { return event.at("at").get<double>(); });
    Promised promised;
    for (const Json& event : held)
        promised.Take(event);
    promised.Follow(sight.at("lasting").at("now"));
    return promised;
}

double TimeBook::TeamsWait(const std::string& account) const {
    double end = 0;
    for (const Json& event : events) {
        if (event.at("what") == LastingGoods::teamsWait && event.at("account") == account)
            end = std::max(end, event.at("at").get<double>() + event.at("amount").get<int>() * 60);
    }
    return end;
}

bool TimeBook::MayDiffer(const Json& sight) const {
    const Promised promised = PromisedTo(sight);
    const bool hasUsualLives = sight.at("lasting").at("left").at("most lives") == mostLives;
    return promised.mayBeEarly || promised.hasLostTrack || (promised.hadMoreLives && hasUsualLives);
}

std::vector<std::string> TimeBook::Audit(const Json& sight) const {
    const Json& seen = sight.at("lasting");
    const Json& left = seen.at("left");
    Promised promised = PromisedTo(sight);
    const double now = seen.at("now");
    std::vector<std::string> faults;
    for (const auto& [what, shown] : left.at("seconds").items()) {
        // Goods that were never promised get a 0 from the map, so nothing is due for them.
        const double seconds = shown, due = std::max(0.0, promised.ends[what] - now);
        const double sure = std::max(0.0, promised.sureEnds[what] - now), guessed = promised.guessed[what];
        // With 600 s sure and 1200 s guessed, anything from 580 to 1820 passes.
        if (promised.hasLostTrack && seconds >= sure - tolerance && seconds <= sure + guessed + tolerance)
            continue;
        if (what == LastingGoods::teamsWait && seconds > due &&
            now + seconds <= TeamsWait(sight.at("user")) + tolerance)
            continue;
        if (std::abs(seconds - due) > tolerance)
            faults.push_back(
                fmt::format("{} lasts {:.1f} min more, not {:.1f}", what, seconds / 60, due / 60));
    }
    if (std::abs(seen.at("error").get<double>()) > tolerance)
        faults.push_back(fmt::format("the trusted time is wrong by {} s", seen.at("error").get<double>()));
    if (promised.seasonOfPass) {
        const int season = seen.at("season");
        if (season == *promised.seasonOfPass && !seen.at("has pass"))
            faults.emplace_back("the pass has ended early");
        // The farthest east has its midnight 14 hours before UTC, so from 10:00 UTC on 22 January
        // another season is no fault.
        if (season != *promised.seasonOfPass && now < Seconds(nextSeason) - farthestEast)
            faults.push_back(fmt::format("season {} is over early", *promised.seasonOfPass));
    }
    // Within 20 s of a life's coming the phone may have counted it or not, so the number isn't
    // compared then.
    const bool isClose = std::abs(promised.nextLife - now) < tolerance ||
                         std::abs(promised.nextLife - lifeSeconds - now) < tolerance;
    const int lives = left.at("lives");
    // A life that may be early excuses only more lives than promised, not fewer.
    const bool mayDiffer =
        promised.hasLostTrack || promised.hadMoreLives || (promised.mayBeEarly && lives > promised.lives);
    if (left.at("most lives") == mostLives && !isClose && !mayDiffer && lives != promised.lives)
        faults.push_back(fmt::format("there are {} lives, not {}", lives, promised.lives));
    return faults;
}

}  // namespace program::ledger
