/*
 * Plays a random evening on two phones and compares what the games, the servers and the books say
 * as it goes on. Step picks a seat and a deed; nearly every deed goes through Do, which sends an
 * order to the phone, moves the common time on and hands the sight that comes back to Follow.
 * Follow renews what the seat knows and has the cloud's copies remembered, and Audit then holds
 * copies and books against each other. ComeToRest belongs at the end, as it clears the weather and
 * reports what has not arrived by then. Choices are drawn from one random source, so a draw that
 * is added or moved changes the rest of a seed's run.
 */
#include "support/household.h"

#include "backend/rankings/round.h"
#include "engine/core/iso_date.h"
#include "foundation/extensions/date_text.h"

#include <algorithm>

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace program::ledger {
namespace {

namespace fs = std::filesystem;

// Hands the path back so that the constructor can create the folder within its initialiser list,
// before the diary is opened in it: a file stream doesn't create folders.
fs::path Made(fs::path folder) {
    fs::create_directories(folder);
    return folder;
}

// The unit of Copy::ends, so that the two can be compared in the book. Midnight at the start of 2
// January 1970 gives 86400.
double SecondsSince1970(engine::Moment moment) {
    return std::chrono::duration<double>(moment - engine::Moment(std::chrono::year(1970) / 1 / 1)).count();
}

// In minutes. The game itself gives less at once.
constexpr int leastGift = 1000;

// In UTC and whole seconds, such as 2026-12-26T12:00:00Z, whatever zone a phone is set to.
std::string DateOf(engine::Moment moment) {
    return foundation::ToText(moment.ToUtc(), "yyyy-MM-dd'T'HH:mm:ss'Z'");
}

}  // namespace

// Members are initialised in the order of their declaration, not of this list. The folder has to
// stay declared before the diary, the servers and the seats, which all build their paths from it.
// The parameter has another name because it is moved from at once.
Household::Household(int seed, fs::path place, Evening evening)
    : folder(Made(std::move(place))),
      diary(this->folder / "diary.txt"),
      random(seed),
      servers(this->folder / "servers"),
      seats{Seat("A", this->folder, 30), Seat("B", this->folder, evening.hasClocks ? 31 : 12)},
      // Every other evening with clocks is a season's last one.
      now(engine::ParseIso8601(evening.hasClocks && seed % 2 == 0 ? "2027-01-22T08:00:00Z"
                                                                  : "2026-12-26T12:00:00Z")
              .value()),
      evening(evening) {}

// -- one step

void Household::Step() {
    // Counted before the deed, so the first step is 1. The number goes into the names of entries
    // and into the length of a gift of minutes, which must differ from step to step.
    ++steps;
    if (evening.hasSetBacks) KeepServers();
    Seat& seat = seats[static_cast<size_t>(random.Next(0, 2))];
    if (!seat.phone.IsOn()) {
        const bool isHasty = evening.isHurried && OneIn(2);
        isHasty ? Hurry(seat) : SwitchOn(seat);
    } else if (seat.question && !OneIn(3)) {
        // An open question is answered two times out of three. Otherwise the player does something
        // else while it stays open.
        Answer(seat);
    } else {
        Act(seat);
    }
    Audit();
}

// Each line is reached only if those above it haven't returned, so their order sets the real
// chances. A flag that is off also saves its draw, because it is tested first. The switch draws 0
// to 29; what has no case of its own is a rest.
void Household::Act(Seat& seat) {
    if (evening.hasClocks && !OneIn(3)) return ActByTime(seat);
    if (evening.hasBackups && OneIn(12)) return UseBackup(seat);
    if (evening.hasSetBacks && OneIn(25)) return SetServersBack(seat);
    if (seat.isInLevel && OneIn(2)) return EndLevel(seat);
    if (!seat.isSignedIn && OneIn(2)) return SignIn(seat);
    if (evening.isHurried && !OneIn(3)) return Hurry(seat);
    switch (random.Next(0, 30)) {
        case 0:
        case 1:
        case 2:
            return Gain(seat, "earned", "earn");
        case 3:
        case 4:
        case 5:
            return Gain(seat, "bought", "buy");
        case 6:
        case 7:
        case 8:
            return Do(seat, "win");
        case 9:
            return SendGift(seat);
        case 10:
            return Do(seat, "sign out");
        case 11:
        case 12:
        case 13: {
            const double seconds = random.NextDouble() * 10;
            return Do(seat, fmt::format("wait {:.1f}", seconds), {{"do", "wait"}, {"seconds", seconds}});
        }
        case 14:
        case 15: {
            const int seconds = AnyOf({5, 60, 600, 7200});
            return Do(seat, fmt::format("away {}", seconds), {{"do", "away"}, {"seconds", seconds}});
        }
        case 16:
        case 17:
            return ChangeTheWeather(seat);
        case 18:
            return Do(seat, "begin level");
        case 19:
            return DieSoon(seat);
        case 20:
            // A kill gives no sight back, so Follow isn't called. The seat keeps the copy that the
            // phone last showed, and the audit after this step still counts it.
            Note(seat.phone.Name() + ": killed");
            return seat.phone.Kill();
        case 21:
        case 22:
            return Do(seat, "build task");
        case 23:
            // Some of those evenings last longer than a pass.
            return evening.hasClocks ? Do(seat, "rest") : BuyPass(seat);
        case 24:
            // Only LastingGoods tells the time book of the wait.
            return Do(seat, evening.hasClocks ? "ask team" : "ask for lives");
        case 26:
            return WinRace(seat);
        case 25:
            return LeaveMessage(seat);
        case 27:
            return GainMinutes(seat);
        default:
            return Do(seat, "rest");
    }
}

void Household::Gain(Seat& seat, const char* what, const char* deed) {
    // Before its first account nobody can say whose it is.
    if (!seat.copy || seat.copy->account.empty()) return Do(seat, "rest");
    // The text names phone and step, as in "bought on A in step 7", and Find looks entries up by
    // it.
    std::optional<Entry> entry =
        book.Next(seat.copy->account, fmt::format("{} on {} in step {}", what, seat.phone.Name(), steps));
    if (!entry) return Do(seat, "rest");
    // Set before the entry is written, and the entry is written before the deed: Do leads to
    // FollowOwner, which is told by phone name what has come and must find the entry there.
    entry->phone = seat.phone.Name();
    // It may come later, or not at all where the shop is out of reach or the phone dies.
    book.Write(*entry);
    Do(seat, fmt::format("{} {} {}", what, entry->amount, entry->item),
       {{"do", deed}, {"item", entry->item}, {"count", entry->amount}});
}

void Household::BuyPass(Seat& seat) {
    // A pass takes no amount from Next, as there is one or none. It can't be told by its count, so
    // whether this purchase brought it shows only in the copies before and after.
    Entry pass{.what = fmt::format("bought as a pass on {} in step {}", seat.phone.Name(), steps),
               .account = seat.copy ? seat.copy->account : "",
               .item = Entry::pass,
               .amount = 1,
               .isForAll = true};
    // Without a copy nobody knows whether there was a pass. It then counts as had, and nothing is
    // written.
    const bool hadOne = !seat.copy || seat.copy->TimesOf(pass) > 0;
    Do(seat, "buy pass");
    // The account is compared too, for the phone may have come to another one during the deed, and
    // a pass found there wasn't bought here.
    if (!hadOne && seat.copy && seat.copy->account == pass.account && seat.copy->TimesOf(pass) > 0)
        book.Write(pass);
}

// One race after the other. Whichever phone claims the prize has it.
void Household::WinRace(Seat& seat) {
    const std::string account = seat.copy ? seat.copy->account : "";
    if (account.empty() || servers.InRace(account, now)) return Do(seat, "rest");
    const Entry* const former = book.Find(prizes[account]);
    // While the last prize is still to come, no new race is begun, since prizes keeps just one
    // entry for an account. The step then passes without a deed.
    if (former && !former->hasArrived) return;
    std::optional<Entry> prize = book.Next(account, fmt::format("won in step {}'s race", steps));
    if (!prize) return;
    prize->mustArrive = true;
    Do(seat, fmt::format("win race for {} {}", prize->amount, prize->item), {{"do", "win race"}});
    // The servers are asked, not the phone, which may have died or had no line. Only a score that
    // reaches the goal makes a prize. An entry written without one would be reported at the end as
    // never received.
    const auto race = servers.InRace(account, now);
    if (!race || race->score < backend::Round::raceGoal) return;
    servers.Mark(*prize, race->group);
    prizes[account] = prize->what;
    book.Write(*prize);
}

void Household::SignIn(Seat& seat) {
    // Mostly the same person, who has both phones.
    const std::string person = people[OneIn(evening.isHurried ? 10 : 4) ? 1 : 0];
    if (evening.isHurried) Do(seat, "rest");
    Do(seat, "sign in " + person, {{"do", "sign in"}, {"person", person}});
    if (!OneIn(4)) Do(seat, "rest");
}

void Household::EndLevel(Seat& seat) {
    Do(seat, "end level");
}

void Household::SendGift(Seat& seat) {
    if (!seat.copy) return;
    std::optional<Entry> gift = book.Next(seat.copy->account, fmt::format("sent in step {}", steps));
    if (!gift) return;
    // From here on the gift is owed: ComeToRest reports it unless it has arrived, was given up or
    // still waits on the servers.
    gift->mustArrive = true;
    Do(seat, "gift " + gift->item,
       {{"do", "gift"}, {"user", gift->account}, {"item", gift->item}, {"count", gift->amount}});
    // Or it may not have been sent.
    if (seat.phone.IsOn()) book.Write(*gift);
}

// Each gift of them has a length of its own.
void Household::GainMinutes(Seat& seat) {
    if (evening.hasClocks || !seat.copy) return Do(seat, "rest");
    const char* const item = AnyOf({"infinity_heart", "infinity_rocket", "infinity_rainbow"});
    if (OneIn(2)) {
        // 30 to 299 minutes, well below leastGift, so that NoteGifts can't take a purchase for a
        // gift.
        const int minutes = random.Next(30, 300);
        return Do(seat, fmt::format("buy {} min of {}", minutes, item),
                  {{"do", "buy"}, {"item", item}, {"count", minutes}});
    }
    // In step 17 it is 1017 minutes, a length that no gift of another step has. So the book can
    // tell by the minutes alone whether one gift was paid twice.
    const int minutes = leastGift + steps;
    Do(seat, fmt::format("gift {} min of {}", minutes, item),
       {{"do", "gift"}, {"user", seat.copy->account}, {"item", item}, {"count", minutes}});
}

// Each phone pays it once, and one that has got a backup is another phone.
void Household::LeaveMessage(Seat& seat) {
    if (evening.hasBackups) return Do(seat, "rest");
    std::optional<Entry> message = book.Next("", fmt::format("sent to all in step {}", steps));
    if (!message) return;
    // Once for each phone, so two times in all. Both may be on the same account, which then
    // rightly holds the amount twice.
    message->mostTimes = static_cast<int>(seats.size());
    message->isForAll = true;
    Do(seat, "message " + message->item,
       {{"do", "message"}, {"item", message->item}, {"count", message->amount}});
    book.WriteMessage(*message);
}

void Household::ChangeTheWeather(Seat& seat) {
    seat.takenUpWith.reset();
    // Names and weathers that stand here more than once are drawn more often: imprinta three times
    // in eight, a cut line two times in ten.
    constexpr const char* services[]{"all",     "imprinta", "imprinta", "imprinta",
                                     "ostrane", "ostrane",  "hollicot", "commondb"};
    constexpr const char* weathers[]{
        "down",    "silent",  "cut",      "cut",        "delay=1",
        "delay=3", "delay=9", "delay=14", "status=500", "status=503,retryAfter=30"};
    constexpr const char* cloudPaths[]{"/LoadDataIfNotEqual", "/ReplaceDataIfNotEqual", "/UpdateData",
                                       "/UpdateDeviceId"};
    // Of 45 changes about 9 switch the network, 12 set a slow line, 8 clear the weather and 16 set
    // a fault. Such a fault reads, for example, imprinta:cut,path=/UpdateData,times=2, where times
    // is 1 to 3.
    if (OneIn(5)) {
        const bool isThere = !OneIn(2);
        return Do(seat, isThere ? "online" : "offline", {{"do", "network"}, {"isThere", isThere}});
    }
    // So what the two phones do overlaps.
    constexpr const char* slowLines[]{"all:delay=0.3", "all:delay=1", "all:delay=2.5"};
    if (OneIn(3)) return SetWeather(seat, AnyOf(slowLines));
    const std::string service = AnyOf(services);
    std::string fault = "none";
    if (!OneIn(3)) {
        fault = service + ":" + AnyOf(weathers);
        if (service == "imprinta" && OneIn(2)) fault += std::string(",path=") + AnyOf(cloudPaths);
        if (OneIn(2)) fault += fmt::format(",times={}", random.Next(1, 4));
    }
    SetWeather(seat, fault);
}

void Household::SetWeather(Seat& seat, const std::string& fault) {
    // The seat remembers it even if the phone dies of this very order. SwitchOn goes back to none
    // in about half of the starts.
    seat.weather = fault;
    Do(seat, "fault " + fault, {{"do", "fault"}, {"fault", fault}});
}

void Household::DieSoon(Seat& seat) {
    // What such a phone has noted of its last minutes is lost with it.
    if (evening.hasClocks) return Do(seat, "rest");
    const int writes = random.Next(0, 12);
    Do(seat, fmt::format("dies after {} writes", writes), {{"do", "die at write"}, {"count", writes}});
}

void Household::Start(Seat& seat) {
    const int seed = random.Next(0, 1000000);
    // Comes before SwitchOn because it fills up seat.markers, which the phone is given whole. What
    // it returns, the new ones alone, is needed only by a phone that is already on.
    Markers(seat);
    seat.phone.SwitchOn(now, seed, seat.cleared, Settings(seat), seat.markers);
    points.Start(seat.phone.Name());
    seat.question.reset();
    seat.takenUpWith.reset();
}

void Household::SwitchOn(Seat& seat) {
    if (OneIn(2)) seat.weather = "none";
    Start(seat);
    // A start shows nothing by itself. This first wait brings the sight from which Follow fills
    // the seat again.
    Do(seat, "switched on", {{"do", "wait"}, {"seconds", OneIn(2) ? 1 : 10}});
}

void Household::Do(Seat& seat, const std::string& note, Json order) {
    order["at"] = DateOf(now);
    order["markers"] = Markers(seat);
    // Or it lies open on the table while the other one is played with.
    order["sleeps"] = OneIn(2);
    // Kept from before the deed, because Follow puts the new copy in place of lastCopy. If the
    // account has changed by then, the wins are added to both.
    const std::string account = seat.lastCopy ? seat.lastCopy->account : "";
    const engine::Moment before = seat.phone.Now(), begin = now;
    const Json sight = seat.phone.Do(order);
    if (sight.value("isLate", false)) points.NoteLate(before, begin);
    // A phone that died can't say how many wins it had, so the most that the order could have
    // brought is taken.
    const int wins = sight.value("wins", MostWins(order));
    points.AddWins(account, wins);
    std::string trouble = sight.value("trouble", "");
    if (!trouble.empty()) trouble = " (" + trouble.substr(0, 90) + ")";
    // Levels are those that are done, so 30 of them are shown as level 31, the one to be played
    // next.
    const std::string state =
        sight.contains("off")
            ? "gone"
            : fmt::format("{} {}{} at level {}, {}", sight["page"].get<std::string>(),
                          sight["user"].get<std::string>(), sight["isSignedIn"] ? ", signed in," : "",
                          sight["levels"].get<int>() + 1,
                          fmt::join(sight["popups"].get<std::vector<std::string>>(), " "));
    Note(fmt::format("{} {}: {}{} -> {}", foundation::ToText(seat.phone.Now().ToUtc(), "dd HH:mm:ss"),
                     seat.phone.Name(), note, trouble, state));
    // Both phones share this time. If it was 12:00:00 and the phone is now at 12:00:10, the next
    // order, to either phone, is dated 12:00:11. It never goes back, even if the phone's own time
    // is behind.
    now = std::max(now, seat.phone.Now()) + std::chrono::seconds(1);
    if (sight.contains("crash"))
        Report(seat.phone.Name() + "'s game has crashed: " + sight["crash"].get<std::string>());
    // Follow overwrites it. Sentences are checked only when the popup has changed, for one that
    // merely stays open tells of something earlier.
    const std::string formerPopup = seat.popup;
    Follow(seat, sight);
    NoteGifts(sight);
    // They may have come to the account that he has only got meanwhile.
    if (seat.lastCopy && seat.lastCopy->account != account) points.AddWins(seat.lastCopy->account, wins);
    // What a deed behind a popup makes untrue, a hand couldn't have done.
    const bool isHands =
        !evening.hasClocks && !order.contains("item") && order["do"] != "win" && order["do"] != "sign out";
    if (seat.copy && isHands && seat.popup != formerPopup) CheckSentences(seat, sight.at("texts"), before);
    if (evening.hasClocks) AuditTime(seat, sight);
}

int Household::MostWins(const Json& order) {
    const std::string deed = order.at("do");
    // At most one win in two seconds: 60 seconds may bring 30, and 5 seconds 2.
    if (deed == "hurry") return order.at("seconds").get<int>() / 2;
    return deed == "end level" ? 1 : deed == "win race" ? backend::Round::raceGoal : 0;
}

// -- what is seen

void Household::Follow(Seat& seat, const Json& sight) {
    // Emptied first, so that a phone that is off leaves none. AllCopies then gives nothing, and
    // the audits pause until the phone shows its game again. lastCopy stays, for the account and
    // the comparison at the next start.
    seat.copy.reset();
    if (sight.contains("off")) {
        seat.question.reset();
        seat.takenUpWith.reset();
        return Note(seat.phone.Name() + ": has ended");
    }
    seat.copy = Copy::Of(sight);
    if (seat.lastCopy && !seat.copy->account.empty()) {
        // Both need the copy from before this sight, so they must run before lastCopy is replaced
        // below.
        FollowNewAccount(seat, *seat.lastCopy);
        FollowLink(seat, *seat.lastCopy);
    }
    if (!seat.copy->account.empty()) {
        seat.lastCopy = seat.copy;
        book.FollowOwner(seat.phone.Name(), *seat.copy);
    }
    seat.deviceId = sight.at("device");
    seat.waitingWins = sight.at("waitingWins");
    seat.hasServices = sight.at("hasServices");
    seat.isSettled = sight.at("isSettled");
    points.Follow(seat.phone.Name(), sight);
    seat.isSignedIn = sight.at("isSignedIn");
    seat.isLinked = sight.at("isLinked");
    seat.isInLevel = sight.at("page") == "PlayPage";
    seat.popup = sight.at("popups").empty() ? "" : sight.at("popups").back().get<std::string>();
    // A marker makes his game a new one, also for what the time takes by itself, such as a pass's lives.
    if (std::ranges::any_of(sight.value("events", Json::array()),
                            [](const Json& event) { return event.contains("marker"); }))
        seat.takenUpWith.reset();
    const bool isAsked = sight.at("isAsked");
    // Asked anew if there was no question, or if one side had been picked and the phone asks all
    // the same. One without a pick stays as it was first seen.
    if (isAsked && (!seat.question || seat.question->takesCloud)) Ask(seat, sight);
    // While the popup for confirming is open, the phone no longer asks, but the pick still needs
    // its question.
    if (!isAsked && seat.popup != "DataSyncConfirmPopup") seat.question.reset();
    seat.seenAt = seat.phone.Now();
    RememberClouds();
}

// After a setback this phone may have decided for the other, which had them too.
void Household::NoteGifts(const Json& sight) {
    // A phone that has gone can still tell its user and what was paid before its end. Its copy
    // then holds nothing but the account.
    const Copy copy = sight.contains("off") ? Copy{sight.value("user", "")} : Copy::Of(sight);
    for (const Json& event : sight.value("events", Json::array())) {
        if (event.at("amount") >= leastGift) book.NoteMinutes(copy, event.at("what"), event.at("amount"));
    }
}

void Household::CheckSentences(const Seat& seat, const std::vector<std::string>& texts,
                               engine::Moment lastSeenAt) {
    const auto says = [&](const char* sentence) { return std::ranges::count(texts, sentence) > 0; };
    if (says("We couldn't sign you in.") && seat.isSignedIn)
        Report(seat.phone.Name() + " is signed in, and says that it isn't");
    if (says("You've successfully\nconnected with Facebook!") && !seat.isSignedIn)
        Report(seat.phone.Name() + " isn't signed in, and says that it is");
    // The other phone may have saved while this one lay aside with the answer.
    const auto wasInCloud = [&](const PastCopy& past) {
        // Any state counts that stood in the cloud at or after the moment when the phone was last
        // seen. If it was seen at 12:00:00 and its save stood until 12:00:05, when the other phone
        // replaced it, the sentence was true.
        return past.until >= lastSeenAt && seat.copy->DifferenceTo(past.copy).empty();
    };
    if (!says("Your progress is up to date.") ||
        std::ranges::any_of(pastClouds[seat.copy->account], wasInCloud))
        return;
    const std::optional<Copy> inCloud = servers.InCloud(seat.copy->account);
    const std::string difference = inCloud ? seat.copy->DifferenceTo(*inCloud) : "no copy";
    if (!difference.empty())
        Report(fmt::format("{}'s progress isn't up to date in the cloud, though it says so: {}",
                           seat.phone.Name(), difference));
}

void Household::RememberClouds() {
    const Json saves = servers.Of("imprinta");
    for (const auto& [account, save] : saves.items()) {
        const std::optional<Copy> copy = servers.InCloud(account);
        if (!copy) continue;
        std::deque<PastCopy>& past = pastClouds[account];
        // A new entry only when the numbers change; otherwise the last one just lasts longer. A
        // save seen at 12:00:01 and again, unchanged, at 12:00:09 is one entry from the first time
        // until the second.
        if (past.empty() || !past.back().copy.DifferenceTo(*copy).empty()) past.push_back({now, now, *copy});
        past.back().until = now;
        if (past.size() > 100) past.pop_front();
        for (Seat& seat : seats) {
            // IsSameAs also compares what lasts for a time, and DifferenceTo below doesn't. So a
            // change in the minutes alone ends keptOver but leaves takenUpWith.
            if (seat.keptOver && seat.keptOver->account == account && !seat.keptOver->IsSameAs(*copy))
                seat.keptOver.reset();
            // Somebody has played on since.
            if (seat.takenUpWith && seat.takenUpWith->account == account &&
                !seat.takenUpWith->DifferenceTo(*copy).empty())
                seat.takenUpWith.reset();
        }
    }
    FollowFirstWriters();
}

std::optional<std::vector<Copy>> Household::AllCopies() const {
    std::vector<Copy> copies;
    // Accounts that a link or a phone leads to. A save in any other doesn't count as a copy, since
    // nobody here could get back to it. As a set it gives a save once, even with both phones on
    // its account.
    std::set<std::string> reachable;
    for (const auto& [person, account] : servers.Links())
        reachable.insert(account);
    for (const Seat& seat : seats) {
        // With one copy unknown there can be no audit: what seems lost may be just there.
        if (!seat.copy || seat.copy->account.empty()) return std::nullopt;
        copies.push_back(*seat.copy);
        reachable.insert(seat.copy->account);
    }
    for (const std::string& account : reachable) {
        // Phones come first, in the order of their seats, then the saves by account. ComeToRest
        // compares two such lists place by place and relies on this order.
        if (const auto copy = servers.InCloud(account)) copies.push_back(*copy);
    }
    return copies;
}

void Household::Audit() {
    const auto copies = AllCopies();
    if (!copies) return;
    const auto report = [this](const std::vector<std::string>& found) {
        for (const std::string& fault : found)
            Report(fault);
    };
    report(book.Audit(*copies));
    report(points.Audit(servers.Entrants(now), now));
    if (!evening.hasClocks) report(book.AuditTime(*copies, SecondsSince1970(now)));
}

void Household::ComeToRest() {
    // Rounds count from 0, so at least five are played, and twenty at most if the copies don't
    // settle.
    constexpr int leastRounds = 4, mostRounds = 20;
    std::optional<std::vector<Copy>> copies;
    for (int round = 0; round < mostRounds; ++round) {
        for (Seat& seat : seats) {
            if (!seat.phone.IsOn()) SwitchOn(seat);
            if (evening.hasClocks) Do(seat, "clock +0h", {{"do", "clock"}, {"setting", "+0h"}});
            SetWeather(seat, "none");
            // Do changes only the phone that is running. This is what its next start would be set
            // to.
            seat.isOffline = false;
            Do(seat, "online", {{"do", "network"}, {"isThere", true}});
            if (seat.isInLevel) EndLevel(seat);
            Do(seat, "away 130", {{"do", "away"}, {"seconds", 130}});
            Do(seat, "rest");
            while (seat.question)
                Answer(seat);
            Do(seat, "rest");
            Audit();
        }
        // AllCopies is called first, then former gets the round before and copies this one. After
        // the first round former is empty, so it takes two rounds that are alike to be calm.
        const auto former = std::exchange(copies, AllCopies());
        const bool isCalm =
            former && copies && std::ranges::equal(*former, *copies, [](auto& one, auto& other) {
                return one.DifferenceTo(other).empty();
            });
        if (isCalm && round >= leastRounds) break;
    }
    if (copies) {
        for (const std::string& fault : book.AuditAtRest(*copies))
            Report(fault);
    }
    for (const Seat& seat : seats) {
        if (!seat.copy) continue;
        if (!seat.hasServices) Report(seat.phone.Name() + " can't log in any more");
        for (const std::string& fault :
             points.AuditAtRest(servers.Entrants(now), seat.phone.Name(), seat.copy->account))
            Report(fault);
    }
    // Last, for the start that this takes may ask a question: the other phone may have got the link.
    for (Seat& seat : seats)
        if (evening.hasClocks) AuditGiftAtRest(seat);
    // A prize that was waiting may have come with it.
    Audit();
    for (const Entry& entry : book.Entries()) {
        // What still waits on the servers for this account isn't lost, so it is no fault.
        const bool isWaiting = servers.HasGift(entry.account) || servers.InRace(entry.account, now);
        if (entry.mustArrive && !entry.hasArrived && !entry.isGivenUp && !isWaiting)
            Report(fmt::format("{} has never got what was {}", entry.account, entry.what));
    }
}

void Household::Note(std::string step) {
    constexpr size_t kept = 40;
    lastSteps.push_back(fmt::format("{} {}", steps, step));
    if (lastSteps.size() > kept) lastSteps.pop_front();
    // The diary keeps every step, while lastSteps holds the latest 40 for the reports. Each line
    // is flushed, so that the diary is complete up to the end even if the test itself is cut
    // short.
    diary << lastSteps.back() << std::endl;
}

void Household::Report(const std::string& fault) {
    diary << "FAULT: " << fault << std::endl;
    // The steps are joined into the text now, as later ones will push them out of the list.
    faults.push_back(
        fmt::format("step {}: {}, after:\n    {}", steps, fault, fmt::join(lastSteps, "\n    ")));
}

}  // namespace program::ledger
