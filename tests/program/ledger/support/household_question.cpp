#include "support/household.h"

#include <algorithm>

#include <fmt/format.h>
#include <fmt/ranges.h>

// How the household answers the question which saved game to keep, and whether it was a true one.

namespace program::ledger {
namespace {

constexpr const char* confirmPopup = "DataSyncConfirmPopup";
constexpr std::chrono::seconds longestWay(15);  // of a reply

std::string WithCommas(int number) {
    std::string text = std::to_string(number);
    for (int at = static_cast<int>(text.size()) - 3; at > 0; at -= 3)
        text.insert(static_cast<size_t>(at), ",");
    return text;
}

// What a question that doesn't show this copy lacks.
std::string Unsaid(const Copy& copy, const std::vector<std::string>& texts) {
    const auto coins = copy.goods.find("coin");
    for (const std::string& number : {fmt::format("Level {}", copy.levels + 1),
                                      WithCommas(coins == copy.goods.end() ? 0 : coins->second)}) {
        if (std::ranges::count(texts, number) == 0) return number;
    }
    return "";
}

}  // namespace

// Anything may happen before he picks, before he confirms, and while his choice is carried out.
void Household::Answer(Seat& seat) {
    if (OneIn(4)) ChangeTheWeather(seat);
    if (OneIn(8) && seat.phone.IsOn()) DieSoon(seat);
    if (!seat.question) return;
    if (!seat.question->takesCloud) {
        const bool takesCloud = OneIn(2);
        const char* const button = takesCloud ? "Load" : "Keep";
        Do(seat, button, {{"do", "press"}, {"button", button}});
        if (!seat.question || seat.popup != confirmPopup) return;
        seat.question->takesCloud = takesCloud;
        if (OneIn(4)) return;
    }
    Decide(seat);
    Do(seat, "Confirm", {{"do", "press"}, {"button", "Confirm"}});
    // Nobody knows whether it was stored.
    if (!seat.phone.IsOn()) seat.keptOver.reset();
}

bool Household::IsLinked(const std::string& account) const {
    return std::ranges::any_of(servers.Links(), [&](const auto& link) { return link.second == account; });
}

// What he has seen is his to give up; the game of an account that somebody can sign in to is not.
void Household::Decide(Seat& seat) {
    const auto& [onPhone, inCloud, isCloudSure, takesCloud] = *seat.question;
    seat.takesOtherAccounts = *takesCloud && onPhone.account != inCloud.account;
    if (onPhone.account == inCloud.account) {
        if (!*takesCloud && isCloudSure) seat.keptOver = inCloud;
        return *takesCloud ? book.GiveUp(onPhone, inCloud) : book.GiveUp(inCloud, onPhone);
    }
    if (*takesCloud) {
        if (!IsLinked(onPhone.account)) book.GiveUpAll(onPhone.account);
    } else if (formerAccounts[onPhone.account].contains(inCloud.account)) {
        Copy goingOn = onPhone;
        goingOn.account = inCloud.account;
        book.GiveUp(inCloud, goingOn);
    } else {
        book.GiveUpAll(inCloud.account);
    }
}

// The newest that has these numbers: another phone may have replaced it since this one was last seen, or
// while a slow reply was on its way, and the servers may have been set back.
std::optional<Copy> Household::CloudAsShown(const Seat& seat, const std::string& account,
                                            const std::vector<std::string>& texts) const {
    std::optional<Copy> shown = servers.InCloud(account);
    if (shown && Unsaid(*shown, texts).empty()) return shown;
    for (const PastClouds* const clouds : {&forgottenClouds, &pastClouds}) {
        const auto past = clouds->find(account);
        if (past == clouds->end()) continue;
        for (const PastCopy& each : past->second)
            if (each.until + longestWay >= seat.seenAt && Unsaid(each.copy, texts).empty()) shown = each.copy;
    }
    return shown;
}

void Household::Ask(Seat& seat, const Json& sight) {
    const std::vector<std::string> texts = sight.at("texts");
    const std::optional<Copy> inCloud = CloudAsShown(seat, sight.at("other"), texts);
    if (!inCloud) return;
    if (seat.keptOver && seat.keptOver->IsSameAs(*inCloud))
        Report(seat.phone.Name() + " asks again what he has answered");
    const std::deque<PastCopy>& past = pastClouds[inCloud->account];
    const bool isCloudSure = !past.empty() && past.back().since + longestWay < seat.seenAt;
    seat.question = {*seat.copy, *inCloud, isCloudSure};
    CheckHaste(seat);
    for (const Copy& copy : {*seat.copy, *inCloud}) {
        if (const std::string number = Unsaid(copy, texts); !number.empty())
            Report(fmt::format("the question lacks \"{}\" of {}, and says [{}]", number, copy.account,
                               fmt::join(texts, ", ")));
    }
}

}  // namespace program::ledger
