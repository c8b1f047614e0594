#include "support/household.h"

#include <algorithm>
#include <utility>

#include <fmt/format.h>

// Phones that get a backup, and servers that are set back. What only a lost copy held is lost; whatever a
// phone or the cloud still knows must stay.

namespace program::ledger {

using namespace std::chrono_literals;

void Household::UseBackup(Seat& seat) {
    !backup || OneIn(3) ? KeepBackup(seat) : RestoreBackup(seat);
}

void Household::KeepBackup(Seat& seat) {
    Do(seat, "rest");
    if (!seat.copy || seat.copy->account.empty() || seat.question || seat.isInLevel) return;
    Note(seat.phone.Name() + ": ended, and its backup is kept");
    seat.phone.Kill();
    backup = {folder / "backup", *seat.copy, seat.phone.Name(), {now, seat.waitingWins}};
    seat.phone.KeepBackup(backup->folder);
}

void Household::RestoreBackup(Seat& seat) {
    if (!AllCopies()) return Do(seat, "rest");
    const bool hasKeys = OneIn(2);
    Note(fmt::format("{}: gets the backup of {} with level {}, {} its keys", seat.phone.Name(),
                     backup->copy.account, backup->copy.levels + 1, hasKeys ? "and" : "without"));
    seat.phone.Kill();
    seat.phone.Restore(backup->folder, hasKeys ? Phone::Keys::With : Phone::Keys::Without);
    seat.copy = seat.lastCopy = backup->copy;
    seat.keptOver.reset();
    points.Forget(seat.phone.Name());
    seat.awaitsAccount = !hasKeys || !servers.Of("ostrane").at("accounts").contains(backup->copy.account);
    book.LoseAllBut(*AllCopies());
    // With the keys, an older backup of its own passes for the phone's newest copy until it has looked at the
    // cloud: whatever it sends before replaces a newer record there.
    const bool isUnnoticed = hasKeys && backup->phone == seat.phone.Name();
    if (isUnnoticed) {
        seat.weather = "none";
        points.CountAgain(backup->copy.account, backup->waitingWins);
    }
    seat.broughtWins = hasKeys ? WaitingWins() : backup->waitingWins;
    SwitchOn(seat);
    if (isUnnoticed) Do(seat, "rest");
}

void Household::FollowNewAccount(Seat& seat, const Copy& former) {
    if (!seat.awaitsAccount || !seat.copy || seat.copy->account == former.account) return;
    seat.awaitsAccount = false;
    std::set<std::string>& all = formerAccounts[seat.copy->account];
    all = formerAccounts[former.account];
    all.insert(former.account);
    book.LetGoOn(former);
    points.LetGoOn(former.account, seat.copy->account);
    // Perhaps nobody has the former one any more.
    if (const auto left = AllCopies()) book.LoseAllBut(*left);
}

void Household::FollowLink(Seat& seat, const Copy& former) {
    Copy now = *seat.copy;
    if (now.account == former.account) return;
    // Another phone from the same backup may have linked it meanwhile: this one can't know, and both go on.
    const bool isBack = formerAccounts[former.account].contains(now.account) && !seat.isLinked;
    now.account = former.account;
    if (isBack) book.LetGoOn(now);
    // Who has chosen the other game leaves his points where they are.
    if (!std::exchange(seat.takesOtherAccounts, false) && isBack) {
        points.LetGoOn(former.account, seat.copy->account);
        points.CountAgain(seat.copy->account, std::exchange(seat.broughtWins, {}));
    }
    if (isBack || now.HasAllOf(former)) book.GiveUpAll(former.account);
}

void Household::KeepServers() {
    if (!formerServers.empty() && now - formerServers.back().time < 20min) return;
    // Mostly they know both phones.
    const bool isNew = servers.Of("imprinta").size() < seats.size();
    if (isNew && !OneIn(10)) return;
    formerServers.push_back({folder / "former" / std::to_string(steps), now});
    servers.Keep(formerServers.back().folder);
}

void Household::SetServersBack(Seat& seat) {
    const auto isOld = [this](const FormerServers& former) { return now - former.time >= 1h; };
    while (formerServers.size() > 1 && isOld(formerServers[1]))
        formerServers.pop_front();
    const bool isAsked =
        std::ranges::any_of(seats, [](const Seat& each) { return each.question.has_value(); });
    if (formerServers.empty() || !isOld(formerServers.front()) || isAsked || !AllCopies())
        return Do(seat, "away 3000", {{"do", "away"}, {"seconds", 3000}});
    for (Seat& each : seats) {
        if (!OneIn(2)) continue;
        Note(each.phone.Name() + ": closed");
        each.phone.Kill();
    }
    Note(fmt::format("the servers are set back by {} min", (now - formerServers.front().time) / 1min));
    servers.SetBack(formerServers.front().folder);
    formerServers.resize(1);

    // A phone may hold what has reached only the cloud that is gone: it has something to lose.
    forgottenClouds = std::exchange(pastClouds, {});
    setBackClouds.clear();
    const Json accounts = servers.Of("ostrane").at("accounts");
    for (Seat& each : seats) {
        each.keptOver.reset();
        each.takenUpWith.reset();
        setBackClouds[each.copy->account] = servers.TimeOf(each.copy->account);
        each.awaitsAccount |= !accounts.contains(each.copy->account);
    }
    book.LoseAllBut(*AllCopies());
    for (Entry& entry : book.Entries())
        entry.mustArrive &= entry.hasArrived;
    prizes.clear();
    points.ForgetAll();
}

void Household::FollowFirstWriters() {
    std::erase_if(setBackClouds, [this](const auto& setBack) {
        const auto& [account, time] = setBack;
        const std::optional<Copy> inCloud = servers.InCloud(account);
        if (!inCloud || servers.TimeOf(account) == time) return false;
        const std::string writer = servers.WriterOf(account);
        for (const Seat& seat : seats) {
            if (seat.deviceId == writer)
                Note(fmt::format("{} is the first to save {}", seat.phone.Name(), account));
            if (seat.lastCopy && seat.lastCopy->account == account && seat.deviceId != writer)
                book.GiveUp(*seat.lastCopy, *inCloud);
        }
        return true;
    });
}

}  // namespace program::ledger
