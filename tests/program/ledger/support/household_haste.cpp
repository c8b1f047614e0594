#include "support/household.h"

#include <algorithm>

#include <fmt/format.h>

namespace program::ledger {

bool Household::WaitsForNewest(const Seat& seat) {
    // Who has never signed in has no other phone, as far as the game can tell. Who has begun a level has done
    // something.
    if (!seat.copy || !seat.isLinked || !seat.isSettled || seat.isInLevel) return false;
    const std::optional<Copy> inCloud = servers.InCloud(seat.copy->account);
    const bool wasInCloud = std::ranges::any_of(pastClouds[seat.copy->account], [&](const PastCopy& past) {
        return past.copy.DifferenceTo(*seat.copy).empty();
    });
    return inCloud && wasInCloud && inCloud->levels >= seat.copy->levels;
}

// After a start, after a return, or in the middle of an evening.
void Household::Hurry(Seat& seat) {
    constexpr const char* lines[]{"all:delay=0.3", "all:delay=0.7", "all:delay=1.5", "all:delay=2.2",
                                  "all:delay=2.8"};
    const bool isStart = !seat.phone.IsOn() || OneIn(3);
    const int away = isStart || OneIn(3) ? 0 : AnyOf({20, 600, 7200});
    // It has lain open since it was last seen, and a reward may have come.
    if (away > 0) Do(seat, "look", {{"do", "wait"}, {"seconds", 0}});
    // No tap waits after a short absence, in which nobody plays elsewhere.
    const bool waits = (isStart || away > 30) && WaitsForNewest(seat);
    seat.weather = AnyOf(lines);
    seat.isOffline = false;
    if (isStart) {
        Note(seat.phone.Name() + ": taken up anew");
        seat.phone.Kill();
        Start(seat);
    }
    seat.takenUpWith = waits ? servers.InCloud(seat.copy->account) : std::nullopt;
    Json order{{"do", "hurry"}, {"fault", seat.weather}, {"away", away}, {"seconds", random.Next(3, 40)}};
    const std::string account = seat.copy ? seat.copy->account : "";
    std::optional<Entry> entry;
    if (!account.empty() && OneIn(2))
        entry = book.Next(account, fmt::format("bought in haste on {} in step {}", seat.phone.Name(), steps));
    if (entry) {
        entry->phone = seat.phone.Name();
        book.Write(*entry);
        order.update({{"item", entry->item}, {"count", entry->amount}});
    }
    Do(seat,
       fmt::format("hurries {} s{}{}, {}", order["seconds"].get<int>(),
                   away > 0 ? fmt::format(" after {} s away", away) : "",
                   order.contains("item") ? fmt::format(", buys {} {}", entry->amount, entry->item) : "",
                   seat.weather),
       order);
}

void Household::CheckHaste(const Seat& seat) {
    if (!seat.takenUpWith || !seat.question) return;
    if (seat.takenUpWith->DifferenceTo(seat.question->inCloud).empty())
        Report(seat.phone.Name() + " must choose only because he was faster than his newest game");
}

}  // namespace program::ledger
