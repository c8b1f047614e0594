#include "support/household.h"

#include "engine/core/iso_date.h"
#include "foundation/extensions/date_text.h"

#include <algorithm>
#include <fstream>

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace program::ledger {
namespace {

namespace fs = std::filesystem;

constexpr const char* people[]{"Anna Baker", "Ben Miller"};
constexpr const char* networkIds[]{"FACEBOOK 1001", "FACEBOOK 1002"};

fs::path Made(fs::path folder) {
    fs::create_directories(folder);
    return folder;
}

std::string DateOf(engine::Moment moment) {
    return foundation::ToText(moment.ToUtc(), "yyyy-MM-dd'T'HH:mm:ss'Z'");
}

std::string WithCommas(int number) {
    std::string text = std::to_string(number);
    for (int at = static_cast<int>(text.size()) - 3; at > 0; at -= 3)
        text.insert(static_cast<size_t>(at), ",");
    return text;
}

int CoinsOf(const Copy& copy) {
    const auto coins = copy.goods.find("coin");
    return coins == copy.goods.end() ? 0 : coins->second;
}

}  // namespace

Household::Household(int seed, fs::path place, Clocks clocks)
    : folder(Made(std::move(place))),
      diary(this->folder / "diary.txt"),
      random(seed),
      seats{Seat("A", this->folder, 30), Seat("B", this->folder, 12)},
      now(engine::ParseIso8601("2026-12-26T12:00:00Z").value()),
      clocks(clocks) {}

// -- one step

bool Household::Step() {
    ++steps;
    Seat& seat = seats[static_cast<size_t>(random.Next(0, 2))];
    if (!seat.phone.IsOn()) {
        SwitchOn(seat);
    } else if (seat.question && !OneIn(3)) {
        Answer(seat);
    } else {
        Act(seat);
    }
    Audit();
    return !isUsedUp;
}

void Household::Act(Seat& seat) {
    if (clocks == Clocks::Random && !OneIn(3)) return ActByTime(seat);
    const std::string account = seat.copy ? seat.copy->account : "";
    const auto write = [&](const char* what, auto order) {
        std::optional<Entry> entry =
            book.Next(account, fmt::format("{} on {} in step {}", what, seat.phone.Name(), steps));
        if (!entry) return void(isUsedUp = true);
        const int before = seat.copy ? seat.copy->TimesOf(*entry) : 0;
        Do(seat, fmt::format("{} {} {}", what, entry->amount, entry->item), order(*entry));
        // Without a reply nobody knows, and the shop may have been out of reach.
        if (seat.copy && seat.copy->account == account && seat.copy->TimesOf(*entry) > before)
            book.Write(*entry);
    };
    const auto goods = [](const char* deed) {
        return [deed](const Entry& entry) {
            return Json{{"do", deed}, {"item", entry.item}, {"count", entry.amount}};
        };
    };
    const auto simple = [&](const char* deed) { Do(seat, deed, {{"do", deed}}); };

    if (seat.isInLevel && OneIn(2)) return EndLevel(seat);
    if (!seat.isSignedIn && OneIn(2)) return SignIn(seat);
    switch (random.Next(0, 24)) {
        case 0:
        case 1:
        case 2:
            return write("earned", goods("earn"));
        case 3:
        case 4:
        case 5:
            return write("bought", goods("buy"));
        case 6:
        case 7:
        case 8:
            return simple("win");
        case 9:
            return SendGift(seat);
        case 10:
            return simple("sign out");
        case 11:
        case 12: {
            const double seconds = random.NextDouble() * 10;
            return Do(seat, fmt::format("wait {:.1f}", seconds), {{"do", "wait"}, {"seconds", seconds}});
        }
        case 13:
        case 14: {
            constexpr int spans[]{5, 60, 600, 7200};
            const int seconds = spans[random.Next(0, std::size(spans))];
            return Do(seat, fmt::format("away {}", seconds), {{"do", "away"}, {"seconds", seconds}});
        }
        case 15:
        case 16:
            return ChangeTheWeather(seat);
        case 17:
            seat.isInLevel = true;
            return simple("begin level");
        case 18: {
            // What such a phone has noted of its last minutes is lost with it.
            if (clocks == Clocks::Random) return simple("rest");
            const int writes = random.Next(0, 12);
            return Do(seat, fmt::format("dies after {} writes", writes),
                      {{"do", "die at write"}, {"count", writes}});
        }
        case 19:
            Note(seat.phone.Name() + ": killed");
            return seat.phone.Kill();
        default:
            return simple("rest");
    }
}

void Household::SignIn(Seat& seat) {
    // Mostly the same person, who has both phones.
    const std::string person = people[OneIn(4) ? 1 : 0];
    Do(seat, "sign in " + person, {{"do", "sign in"}, {"person", person}});
    if (!OneIn(4)) Do(seat, "rest", {{"do", "rest"}});
}

void Household::EndLevel(Seat& seat) {
    seat.isInLevel = false;
    Do(seat, "end level", {{"do", "end level"}});
}

void Household::SendGift(Seat& seat) {
    if (!seat.copy) return;
    std::optional<Entry> gift = book.Next(seat.copy->account, fmt::format("sent in step {}", steps));
    if (!gift) return;
    gift->hasArrived = false;
    Do(seat, "gift " + gift->item,
       {{"do", "gift"}, {"user", gift->account}, {"item", gift->item}, {"count", gift->amount}});
    // Or it may not have been sent.
    if (seat.phone.IsOn()) book.Write(*gift);
}

void Household::ChangeTheWeather(Seat& seat) {
    constexpr const char* services[]{"all", "imprinta", "imprinta", "ostrane", "hollicot", "commondb"};
    constexpr const char* weathers[]{"down",    "silent",   "cut",        "cut,times=1",       "delay=3",
                                     "delay=9", "delay=14", "status=500", "status=500,times=1"};
    if (OneIn(5)) {
        const bool isThere = !OneIn(2);
        seat.isLineBad = !isThere;
        return Do(seat, isThere ? "online" : "offline", {{"do", "network"}, {"isThere", isThere}});
    }
    const std::string fault = OneIn(2) ? "none"
                                       : fmt::format("{}:{}", services[random.Next(0, std::size(services))],
                                                     weathers[random.Next(0, std::size(weathers))]);
    seat.isLineBad = fault.starts_with("all") || fault.starts_with("hollicot");
    Do(seat, "fault " + fault, {{"do", "fault"}, {"fault", fault}});
}

void Household::SwitchOn(Seat& seat) {
    const int seed = random.Next(0, 1000000);
    Markers(seat);
    seat.phone.SwitchOn(now, seed, seat.cleared, Settings(seat), seat.markers);
    seat.question.reset();
    seat.isInLevel = false;
    Do(seat, "switched on", {{"do", "wait"}, {"seconds", OneIn(2) ? 1 : 10}});
}

// -- the question

void Household::Answer(Seat& seat) {
    const bool takesCloud = OneIn(2);
    Do(seat, takesCloud ? "Load" : "Keep", {{"do", "press"}, {"button", takesCloud ? "Load" : "Keep"}});
    if (!seat.phone.IsOn() || seat.popup != "DataSyncConfirmPopup") return;
    Decide(seat, takesCloud);
    seat.question.reset();
    Do(seat, "Confirm", {{"do", "press"}, {"button", "Confirm"}});
}

// What he has seen is his to give up; the game of an account that somebody can sign in to is not.
void Household::Decide(const Seat& seat, bool takesCloud) {
    const auto& [onPhone, inCloud] = *seat.question;
    if (onPhone.account == inCloud.account)
        return takesCloud ? book.GiveUp(onPhone, inCloud) : book.GiveUp(inCloud, onPhone);
    const std::map<std::string, std::string> links = Links();
    const bool isLinked =
        std::ranges::any_of(links, [&](const auto& link) { return link.second == onPhone.account; });
    if (!takesCloud) return book.GiveUpAll(inCloud.account);
    if (!isLinked) book.GiveUpAll(onPhone.account);
}

void Household::Ask(Seat& seat, const Json& sight) {
    const std::optional<Copy> inCloud = InCloud(sight.at("other"));
    if (!inCloud) return;
    seat.question = {*seat.copy, *inCloud};
    const std::vector<std::string> texts = sight.at("texts");
    for (const Copy& copy : {*seat.copy, *inCloud}) {
        for (const std::string& number :
             {fmt::format("Level {}", copy.levels + 1), WithCommas(CoinsOf(copy))}) {
            if (std::ranges::count(texts, number) == 0)
                Report(fmt::format("the question lacks \"{}\" of {}, and says [{}]", number, copy.account,
                                   fmt::join(texts, ", ")));
        }
    }
}

// -- what is seen

void Household::Do(Seat& seat, const std::string& note, Json order) {
    order["at"] = DateOf(now);
    order["markers"] = Markers(seat);
    const Json sight = seat.phone.Do(order);
    // Nobody can tell an unanswered claim that was carried out from another phone's: both may pay.
    for (Entry& entry : book.Entries())
        if (seat.isLineBad && !entry.hasArrived) entry.mostTimes = 2;
    std::string trouble = sight.value("trouble", "");
    if (!trouble.empty()) trouble = " (" + trouble.substr(0, 90) + ")";
    const std::string state =
        sight.contains("off")
            ? "gone"
            : fmt::format("{}{} at level {}, {}", sight["user"].get<std::string>(),
                          sight["isSignedIn"] ? ", signed in," : "", sight["levels"].get<int>() + 1,
                          fmt::join(sight["popups"].get<std::vector<std::string>>(), " "));
    Note(fmt::format("{}: {}{} -> {}", seat.phone.Name(), note, trouble, state));
    now = std::max(now, seat.phone.Now()) + std::chrono::seconds(1);
    Follow(seat, sight);
    if (clocks == Clocks::Random) AuditTime(seat, sight);
}

void Household::Follow(Seat& seat, const Json& sight) {
    seat.copy.reset();
    if (sight.contains("off")) return Note(seat.phone.Name() + ": has ended");
    seat.copy = Copy::Of(sight);
    seat.isSignedIn = sight.at("isSignedIn");
    seat.popup = sight.at("popups").empty() ? "" : sight.at("popups").back().get<std::string>();
    const bool isAsked = sight.at("isAsked");
    if (isAsked && !seat.question) Ask(seat, sight);
    if (!isAsked && seat.popup != "DataSyncConfirmPopup") seat.question.reset();
}

void Household::Audit() {
    std::vector<Copy> copies;
    std::set<std::string> reachable;
    for (const auto& [person, account] : Links())
        reachable.insert(account);
    for (const Seat& seat : seats) {
        // A phone that has died, or was never on, may hold anything.
        if (!seat.copy) return;
        copies.push_back(*seat.copy);
        reachable.insert(seat.copy->account);
    }
    for (const std::string& account : reachable) {
        if (const auto copy = InCloud(account)) copies.push_back(*copy);
    }
    for (const std::string& fault : book.Audit(copies))
        Report(fault);
}

void Household::ComeToRest() {
    for (int round = 0; round < 6; ++round) {
        for (Seat& seat : seats) {
            if (!seat.phone.IsOn()) SwitchOn(seat);
            if (clocks == Clocks::Random) Do(seat, "clock +0h", {{"do", "clock"}, {"setting", "+0h"}});
            Do(seat, "fault none", {{"do", "fault"}, {"fault", "none"}});
            Do(seat, "online", {{"do", "network"}, {"isThere", true}});
            if (seat.isInLevel) EndLevel(seat);
            Do(seat, "away 130", {{"do", "away"}, {"seconds", 130}});
            Do(seat, "rest", {{"do", "rest"}});
            if (seat.question) Answer(seat);
            Do(seat, "rest", {{"do", "rest"}});
            Audit();
        }
    }
    const Json waiting = Servers("hollicot");
    for (const Entry& entry : book.Entries()) {
        if (!entry.hasArrived && !entry.isGivenUp && waiting.value(entry.account, Json::array()).empty())
            Report(fmt::format("{} has never got what was {}", entry.account, entry.what));
    }
}

void Household::Note(std::string step) {
    constexpr size_t kept = 40;
    lastSteps.push_back(fmt::format("{} {}", steps, step));
    if (lastSteps.size() > kept) lastSteps.pop_front();
    diary << lastSteps.back() << std::endl;
}

void Household::Report(const std::string& fault) {
    diary << "FAULT: " << fault << std::endl;
    faults.push_back(
        fmt::format("step {}: {}, after:\n    {}", steps, fault, fmt::join(lastSteps, "\n    ")));
}

// -- the servers

Json Household::Servers(const std::string& service) const {
    std::ifstream file(folder / "servers" / (service + ".json"));
    return file ? Json::parse(file, nullptr, false) : Json::object();
}

std::map<std::string, std::string> Household::Links() const {
    std::map<std::string, std::string> links;
    const Json stored = Servers("ostrane").value("links", Json::object());
    for (size_t i = 0; i < std::size(people); ++i) {
        if (stored.contains(networkIds[i])) links[people[i]] = stored[networkIds[i]];
    }
    return links;
}

std::optional<Copy> Household::InCloud(const std::string& account) const {
    const Json save = Servers("imprinta").value(account, Json::object());
    if (!save.contains("data") || !save["data"].contains("walletdata")) return std::nullopt;
    const Json& records = save["data"];
    const Json wallet = Json::parse(records["walletdata"].get<std::string>());
    const Json play = Json::parse(records.value("playdata", "{}"));
    return Copy{account, play.value("highestClearedLevelIndex", 0), wallet["inventoryItems"]};
}

}  // namespace program::ledger
