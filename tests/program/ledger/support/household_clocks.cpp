/*
 * Sends a phone deeds that depend on time and checks what the phone then tells of them. ActByTime
 * draws a deed and hands it to Do. AuditTime takes the phone's sight, writes its events to the
 * book of times and compares what is left with that book. Events are told apart by markers:
 * Markers fills a phone's stock from the ledger's book, AuditTime takes the used ones out, and the
 * first event without one ends the comparison for the whole household. While a phone only guesses
 * the time, FollowGuess holds the comparison back.
 */
#include "support/household.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

namespace program::ledger {

// Next leaves out its upper bound, as its use as an index shows, so the draw is 0 to 19. Time
// goods come 4 times in 20, and an absence takes what the cases leave, 18 and 19. The seat must
// have a copy: the gift is addressed to the account in it.
void Household::ActByTime(Seat& seat) {
    constexpr const char* lasting[]{"infinity_heart", "infinity_heart", "infinity_bomb", "infinity_rocket"};
    constexpr const char* zones[]{"UTC", "Pacific/Honolulu", "Pacific/Auckland", "Europe/Berlin"};
    switch (random.Next(0, 20)) {
        case 0:
        case 1:
        case 2:
        case 3: {
            const std::string item = lasting[random.Next(0, std::size(lasting))];
            const int minutes = random.Next(1, 120);
            // On the phone the one goes through the rewards and the other through the shop; the
            // count is in minutes for both.
            const std::string deed = OneIn(2) ? "gain time" : "buy";
            return Do(seat, fmt::format("{} {} min of {}", deed, minutes, item),
                      {{"do", deed}, {"item", item}, {"count", minutes}});
        }
        case 4:
        case 5:
            return Do(seat, "lose life");
        case 6:
            return Do(seat, "ask team");
        case 7:
        case 8:
            return SetClock(seat);
        case 9:
            seat.zone = zones[random.Next(0, std::size(zones))];
            return Do(seat, "zone " + seat.zone, {{"do", "zone"}, {"name", seat.zone}});
        case 10:
        case 11:
            // The reboot and the clock are orders to the running game, so the kill has to come
            // last.
            Do(seat, "reboot");
            if (OneIn(4)) SetClock(seat);
            return seat.phone.Kill();
        case 12:
        case 13:
            return ChangeTimeService(seat);
        case 14:
        case 15:
            return Do(seat, "rest");
        case 16:
            // The note does nothing on a phone without the pass, so a purchase that failed leaves
            // no event.
            Do(seat, "buy pass");
            return Do(seat, "note pass");
        case 17: {
            const Json gift{
                {"do", "gift"}, {"user", seat.copy->account}, {"item", AnyOf(lasting)}, {"count", 45}};
            return Do(seat, "gift 45 min of " + gift["item"].get<std::string>(), gift);
        }
        default: {
            const int seconds = random.Next(60, 7200);
            return Do(seat, fmt::format("away {}", seconds), {{"do", "away"}, {"seconds", seconds}});
        }
    }
}

void Household::SetClock(Seat& seat) {
    constexpr const char* settings[]{"+0h", "+0h", "+1h", "-2h", "+1d", "+10d", "-30d"};
    seat.clock = settings[random.Next(0, std::size(settings))];
    Do(seat, "clock " + seat.clock, {{"do", "clock"}, {"setting", seat.clock}});
}

// The fault is set whether the phone is offline or not, so it may wait there until the network is
// back.
void Household::ChangeTimeService(Seat& seat) {
    constexpr const char* faults[]{"none", "time:silent", "time:status=503", "time:cut", "time:delay=20"};
    seat.isOffline = OneIn(2);
    Do(seat, seat.isOffline ? "offline" : "online", {{"do", "network"}, {"isThere", !seat.isOffline}});
    SetWeather(seat, AnyOf(faults));
}

// Turns the seat's state into arguments for the program. The fields are written before the
// matching order is given, so they agree with what the phone was last told. A phone that is
// offline in Berlin, with its clock right and no fault, gets --zone Europe/Berlin --device-clock
// +0h --offline.
std::vector<std::string> Household::Settings(const Seat& seat) const {
    std::vector<std::string> settings{"--zone", seat.zone, "--device-clock", seat.clock};
    if (seat.isOffline) settings.emplace_back("--offline");
    if (seat.weather != "none") settings.insert(settings.end(), {"--fail", seat.weather});
    return settings;
}

// Fills the seat's stock up to six and returns just the new ones, since the phone still holds the
// others: with four left it adds two. When the book has no more, hasMarkers goes false for all
// seats, and AuditTime then stops comparing.
Json Household::Markers(Seat& seat) {
    constexpr size_t stock = 6;
    Json added = Json::array();
    while (evening.hasClocks && hasMarkers && seat.markers.size() < stock) {
        const std::optional<Entry> marker = book.Next("", "");
        hasMarkers = marker.has_value();
        if (!marker) break;
        added.push_back({{"item", marker->item}, {"count", marker->amount}});
        seat.markers.push_back(added.back());
    }
    return added;
}

void Household::AuditTime(Seat& seat, const Json& sight) {
    seat.lasting = sight.value("lasting", Json());
    const Json events = sight.value("events", Json::array());
    // From the first without a marker on nobody can tell the copies apart, and those that are left may have
    // been used since.
    hasMarkers &= std::ranges::all_of(events, [](const Json& event) { return event.contains("marker"); });
    if (!hasMarkers) return seat.markers.clear();
    // Each event is copied, because the account it belongs to is added before it is written.
    for (Json event : events) {
        Note(fmt::format("{}: {} {:+}", seat.phone.Name(), event["what"].get<std::string>(),
                         event["amount"].get<int>()));
        // The phone has used this one up, which makes room for another in Markers.
        std::erase(seat.markers, event["marker"]);
        event["account"] = sight.at("user");
        times.Write(event);
    }
    // What it had, or has used since, nobody knows.
    if (sight.contains("off")) return seat.markers.clear();
    FollowGuess(seat, sight.at("lasting"));
    if (seat.guess) return;
    // Needs the events of this sight in the book already, and a phone that knows the time.
    const std::vector<std::string> found = times.Audit(sight);
    for (const std::string& fault : found)
        Report(fmt::format("{}: {}", seat.phone.Name(), fault));
    // What follows from it is no fault of its own.
    if (!found.empty() || times.MayDiffer(sight)) Do(seat, "note all");
}

// Keeps the phone's error in seconds for as long as it guesses. It is compared with the one from
// the sight before, not with the first: 120 and then 135 differ by more than 10 and the phone
// loses track, while 120, 128 and 136 pass.
void Household::FollowGuess(Seat& seat, const Json& lasting) {
    constexpr double tolerance = 10;
    // Cleared first, so that a phone that knows the time again is left without a guess.
    const std::optional<double> before = std::exchange(seat.guess, std::nullopt);
    if (lasting.at("knows the time")) return;
    seat.guess = lasting.at("error");
    if (!before) Note(fmt::format("{}: guesses the time, {:+.0f} min", seat.phone.Name(), *seat.guess / 60));
    if (before && std::abs(*before - *seat.guess) > tolerance)
        Do(seat, fmt::format("loses track, {:+.0f} min", *seat.guess / 60), {{"do", "lose track"}});
}

void Household::AuditGiftAtRest(Seat& seat) {
    // The home offers it as he comes in.
    seat.phone.Kill();
    SwitchOn(seat);
    Do(seat, "go home");
    // AuditTime fills this from each sight, so it is read only after the phone has been started
    // and has gone home.
    const Json& lasting = seat.lasting;
    if (!seat.copy || lasting["gift day"] >= lasting["today"]) return;
    Report(fmt::format("{}: the latest daily gift is of day {}, not {}", seat.phone.Name(),
                       lasting["gift day"].get<int>(), lasting["today"].get<int>()));
}

}  // namespace program::ledger
