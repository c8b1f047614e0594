/*
 * Keeps a record of what each account was given and finds, from the copies of a game, what was
 * lost, paid too often or came to the wrong account. The amounts given are powers of four, so a
 * copy's count of an item tells in its base-four digits how often each gift was paid. Next hands
 * out such gifts, the audits compare the copies with the entries and with what the last audit saw,
 * and AuditAtRest also wants the copies of one account to agree. An expected loss has to be noted
 * by GiveUp, GiveUpAll or LoseAllBut before the next audit, or it is told as a fault.
 */
#include "support/book.h"

#include <algorithm>
#include <utility>

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace program::ledger {
namespace {

// Which the game itself gives only by a few.
constexpr const char* items[]{"item_scoop",          "item_rollingpin", "item_mixingbowl",
                              "item_pastrybag",      "booster_bomb",    "booster_rocket",
                              "booster_firecracker", "booster_rainbow", "change_lollipop"};
// Counts below 256, the fourth power, are left to the game's own gifts. Up to the 14th, three
// times every amount of an item still adds up to less than 1073741824, which fits an int.
constexpr int firstPower = 4, lastPower = 14;
constexpr double tolerance = 60;  // in seconds

const double secondsBefore1970 =
    std::chrono::duration<double>(engine::Moment(std::chrono::year(1970) / 1 / 1) - engine::Moment()).count();

// Lives come by themselves, and a phone's minutes are a record of its own.
bool IsCompared(const std::string& item) {
    return item != "heart" && !item.starts_with("infinity") && item != Entry::rushGift;
}

int PowerOfFour(int power) {
    return 1 << (2 * power);
}

}  // namespace

// Keeps the moment at which running minutes end, not the seconds left, since those shrink by
// themselves between two sights.
Copy Copy::Of(const Json& sight) {
    Copy copy{sight.at("user"), sight.at("levels"), sight.at("starsSpent"), sight.at("goods")};
    const Json& lasting = sight.at("lasting");
    for (const auto& [item, seconds] : lasting.at("left").at("seconds").items()) {
        if (seconds > 0 && item.starts_with("infinity"))
            copy.ends[item] = lasting.at("now").get<double>() - secondsBefore1970 + seconds.get<double>();
    }
    return copy;
}

// Both first rewards and a list of true, false, true make 4. A pass that is no object, such as
// null, has no claims.
int Copy::PassClaims(const Json& pass) {
    if (!pass.is_object()) return 0;
    const Json claims = pass.value("rewardClaimList", Json::array());
    return pass.value("isClaimFirstFreeReward", false) + pass.value("isClaimFirstPremiumReward", false) +
           static_cast<int>(std::ranges::count(claims, Json(true)));
}

std::string Copy::DifferenceTo(const Copy& other) const {
    std::vector<std::string> differences;
    const auto compare = [&](const std::string& name, int mine, int theirs) {
        if (mine != theirs) differences.push_back(fmt::format("{} {} or {}", name, mine, theirs));
    };
    if (account != other.account) differences.push_back(account + " or " + other.account);
    compare("levels", levels, other.levels);
    compare("stars in tasks", starsSpent, other.starsSpent);
    for (const auto& [item, count] : goods)
        if (IsCompared(item)) compare(item, count, other.CountOf(item));
    return fmt::format("{}", fmt::join(differences, ", "));
}

// The account isn't compared, and having more than the other does no harm.
bool Copy::HasAllOf(const Copy& other) const {
    return levels >= other.levels && starsSpent >= other.starsSpent &&
           std::ranges::all_of(other.goods, [this](const auto& good) {
               return !IsCompared(good.first) || CountOf(good.first) >= good.second;
           });
}

int Copy::CountOf(const std::string& item) const {
    const auto found = goods.find(item);
    return found == goods.end() ? 0 : found->second;
}

double Copy::EndOf(const std::string& item) const {
    const auto found = ends.find(item);
    return found == ends.end() ? 0 : found->second;
}

// Reads one base-four digit. A count of 1283 is 1024 + 256 + 3, so amounts of 256 and 1024 were
// each paid once, and the division drops the 3. A fourth payment would read as 0 and carry into
// the next digit, so three is the most that can be told.
int Copy::TimesOf(const Entry& entry) const {
    return CountOf(entry.item) / entry.amount % 4;
}

// Goes through the items before it raises the power: used from 0 to 8 gives 256 of each item, 9
// gives 1024 of the first. So no two of these entries share a digit, and after 99 there are none
// left.
std::optional<Entry> Book::Next(std::string account, std::string what) {
    const int count = std::size(items), turn = used / count;
    if (firstPower + turn > lastPower) return std::nullopt;
    const char* const item = items[used++ % count];
    return Entry{std::move(what), std::move(account), item, PowerOfFour(firstPower + turn)};
}

// An entry noted for a phone goes to the account in whose copy it shows up there. Clearing the
// phone makes this happen once, so the entry doesn't move on when another account comes to that
// phone.
void Book::FollowOwner(const std::string& phone, const Copy& copy) {
    for (Entry& entry : entries) {
        if (entry.phone != phone || copy.TimesOf(entry) == 0) continue;
        entry.account = copy.account;
        entry.phone.clear();
    }
}

const Entry* Book::Find(const std::string& what) const {
    const auto found = std::ranges::find(entries, what, &Entry::what);
    return found == entries.end() ? nullptr : &*found;
}

// What was told is remembered from audit to audit, so a fault that lasts is reported only by the
// first that sees it.
void Book::Tell(std::vector<std::string>& faults, std::string fault) {
    if (told.insert(fault).second) faults.push_back(std::move(fault));
}

// Gives an account that holds a message's gift an entry of its own, so that Audit watches it there
// for loss and double payment. An entry with the same what is not added twice for one account.
void Book::NoteMessages(const Copy& copy) {
    for (const Entry& message : messages) {
        const bool isNoted = std::ranges::any_of(entries, [&](const Entry& entry) {
            return entry.account == copy.account && entry.what == message.what;
        });
        if (isNoted || copy.TimesOf(message) == 0) continue;
        entries.push_back(message);
        entries.back().account = copy.account;
    }
}

std::vector<std::string> Book::Audit(const std::vector<Copy>& copies) {
    std::vector<std::string> faults;
    for (const Copy& copy : copies) {
        NoteMessages(copy);
        if (copy.Stars() < 0) Tell(faults, fmt::format("{} has {} stars", copy.account, copy.Stars()));
        for (const auto& [item, count] : copy.goods)
            if (count < 0) Tell(faults, fmt::format("{} has {} of {}", copy.account, count, item));
    }
    for (Entry& entry : entries) {
        // The copy with the most counts, so one phone may lag behind: 0 and 1 make 1, and nothing
        // is lost. Only when an entry that had arrived is in no copy of its account is it missed.
        int most = 0;
        for (const Copy& copy : copies) {
            const int times = copy.TimesOf(entry);
            if (copy.account == entry.account) most = std::max(most, times);
            if (copy.account != entry.account && times > 0 && !entry.isForAll)
                Tell(faults, fmt::format("{} has what {} has {}", copy.account, entry.account, entry.what));
        }
        if (most > entry.mostTimes)
            Tell(faults, fmt::format("{} has {} times what was {}", entry.account, most, entry.what));
        if (most > 0) {
            entry.hasArrived = true;
            entry.phone.clear();
        }
        if (most == 0 && entry.hasArrived && !entry.isGivenUp)
            Tell(faults, fmt::format("{} has lost what was {}", entry.account, entry.what));
    }
    // best becomes what is seen now, even after a fall, so the next audit compares with this one
    // and not with the peak. Going from 12 levels to 10 is a fault unless 12 or more were given
    // up.
    const auto follow = [&](std::map<std::string, Progress>& progress, int Copy::*count, const char* name) {
        std::map<std::string, int> best;
        for (const Copy& copy : copies)
            best[copy.account] = std::max(best[copy.account], copy.*count);
        for (const auto& [account, now] : best) {
            Progress& former = progress[account];
            if (now < former.best && former.best > former.givenUp)
                Tell(faults, fmt::format("{} has fallen from {} {} to {}", account, former.best, name, now));
            former.best = now;
        }
    };
    follow(levels, &Copy::levels, "levels");
    follow(starsSpent, &Copy::starsSpent, "stars in tasks");
    return faults;
}

std::vector<std::string> Book::AuditAtRest(const std::vector<Copy>& copies) {
    std::vector<std::string> faults = Audit(copies);
    std::map<std::string, const Copy*> firstOnes;
    for (const Copy& copy : copies) {
        // emplace leaves an earlier copy in place, so the first of each account is what its later
        // ones are compared with.
        const Copy& first = *firstOnes.emplace(copy.account, &copy).first->second;
        std::vector<std::string> differences;
        if (copy.levels != first.levels)
            differences.push_back(fmt::format("{} or {} levels", first.levels, copy.levels));
        if (copy.starsSpent != first.starsSpent)
            differences.push_back(fmt::format("{} or {} stars in tasks", first.starsSpent, copy.starsSpent));
        for (const Entry& entry : entries) {
            if (entry.account == copy.account && copy.TimesOf(entry) != first.TimesOf(entry))
                differences.push_back(fmt::format("{} or {} times what was {}", first.TimesOf(entry),
                                                  copy.TimesOf(entry), entry.what));
        }
        if (!differences.empty())
            Tell(faults, fmt::format("at rest {} has {}", copy.account, fmt::join(differences, ", ")));
    }
    // What he has after all, he hasn't given up.
    for (Entry& entry : entries) {
        const auto first = firstOnes.find(entry.account);
        if (first != firstOnes.end() && first->second->TimesOf(entry) > 0) entry.isGivenUp = false;
    }
    // The state at rest is the new measure: givenUp goes back to its default along with the new
    // best, so a later fall counts again.
    for (const auto& [account, copy] : firstOnes) {
        levels[account] = {.best = double(copy->levels)};
        starsSpent[account] = {.best = double(copy->starsSpent)};
    }
    return faults;
}

// What the other copy has and the chosen one lacks may vanish from now on without a fault.
// Messages are noted first, because a gift without an entry couldn't be marked.
void Book::GiveUp(const Copy& other, const Copy& chosen) {
    NoteMessages(other);
    // A service that is set back later gives them to the copy that never had them.
    std::erase_if(minutesPaid, [&](const auto& gift) { return gift.first.starts_with(other.account + " "); });
    for (Entry& entry : entries) {
        if (entry.account == other.account && other.TimesOf(entry) > 0 && chosen.TimesOf(entry) == 0)
            entry.isGivenUp = true;
    }
    // Another phone may hold that copy a while longer.
    const auto giveUp = [&](Progress& progress, double given, double kept) {
        // With 20 given and 15 kept, givenUp becomes at least 20, and a later fall from 20 is
        // forgiven. If as much is kept, nothing changes.
        if (given > kept) progress.givenUp = std::max(progress.givenUp, given);
    };
    giveUp(levels[other.account], other.levels, chosen.levels);
    giveUp(starsSpent[other.account], other.starsSpent, chosen.starsSpent);
    for (const auto& [item, end] : other.ends)
        giveUp(ends[other.account][item], end, chosen.EndOf(item));
}

// With no copy to ask, this goes by the entries and by the best of the last audit. Entries that
// have not arrived yet are marked too.
void Book::GiveUpAll(const std::string& account) {
    for (Entry& entry : entries)
        if (entry.account == account) entry.isGivenUp = true;
    // Another phone may hold that game a while longer.
    const auto giveUp = [](Progress& progress) {
        progress.givenUp = std::max(progress.givenUp, progress.best);
    };
    giveUp(levels[account]);
    giveUp(starsSpent[account]);
    for (auto& [item, progress] : ends[account])
        giveUp(progress);
}

// now has to be in seconds since 1970, like the ends of the copies. Double payments found by
// NoteMinutes wait in paidTwice until this takes them out.
std::vector<std::string> Book::AuditTime(const std::vector<Copy>& copies, double now) {
    std::vector<std::string> faults;
    for (std::string& fault : std::exchange(paidTwice, {}))
        Tell(faults, std::move(fault));
    std::map<std::string, std::map<std::string, double>> latest;
    std::map<std::string, int> claimed;
    for (const Copy& copy : copies) {
        claimed[copy.account] =
            std::max(claimed[copy.account], copy.CountOf(Entry::passClaims) + copy.CountOf(Entry::rushGift));
        std::map<std::string, double>& mine = latest[copy.account];
        for (const auto& [item, end] : copy.ends)
            mine[item] = std::max(mine[item], end);
    }
    // If an account had 4 claims at the last audit and has 3 now, its lost minutes aren't told
    // this time.
    for (auto& [account, items] : latest) {
        // What pass and rush have paid comes again where its claim is gone too.
        const bool comesAgain = claimed[account] < std::exchange(claims[account], claimed[account]);
        // An item that has vanished from the copies gets an end of 0, or the loop below would pass
        // over its loss.
        for (const auto& [item, former] : ends[account])
            items.try_emplace(item, 0);
        for (const auto& [item, end] : items) {
            Progress& former = ends[account][item];
            // Time that has run out anyway isn't lost. If the former end is 30 minutes ahead of
            // now and the item is gone, lost is 1800 and the fault says 30 min.
            const double lost = former.best - std::max(end, now);
            if (!comesAgain && lost > tolerance && former.best > former.givenUp + tolerance)
                Tell(faults, fmt::format("{} has lost {:.0f} min of {}", account, lost / 60, item));
            former.best = end;
        }
    }
    return faults;
}

void Book::NoteMinutes(const Copy& copy, const std::string& item, int minutes) {
    const std::string gift = fmt::format("{} min of {}", minutes, item);
    // The same minutes of the same item for the same account count as one gift given again. The
    // space after the account lets GiveUp erase by prefix without taking the gifts of account 12
    // along with those of 1.
    PaidMinutes& paid = minutesPaid[copy.account + " " + gift];
    paid = {copy.account, item, copy.EndOf(item), paid.times + 1};
    if (paid.times > 1) paidTwice.push_back(copy.account + " was given twice " + gift);
}

// Entries that had arrived but are in none of the copies left are given up. Those that have not
// arrived stay as they are.
void Book::LoseAllBut(const std::vector<Copy>& left) {
    for (Entry& entry : entries) {
        entry.isGivenUp |= entry.hasArrived && std::ranges::none_of(left, [&](const Copy& copy) {
                               return copy.account == entry.account && copy.TimesOf(entry) > 0;
                           });
    }
    // A payment is remembered only if a copy left still runs to its end, give or take the
    // tolerance. Otherwise the same minutes may be paid anew without counting as twice.
    std::erase_if(minutesPaid, [&](const auto& each) {
        const PaidMinutes& paid = each.second;
        return std::ranges::none_of(left, [&](const Copy& copy) {
            return copy.account == paid.account && copy.EndOf(paid.item) + tolerance >= paid.end;
        });
    });
    // What was given up may come back with a backup, and go again.
    const auto beginAnew = [](std::map<std::string, Progress>& progress) {
        // With a best of 0 the next audit can't see a fall, while givenUp is kept.
        for (auto& [name, each] : progress)
            each.best = 0;
    };
    beginAnew(levels);
    beginAnew(starsSpent);
    for (auto& [account, items] : ends)
        beginAnew(items);
}

// Makes what this copy holds a message, which other accounts may have too. isForAll is set before
// the entry is copied, so the entries that NoteMessages makes from it carry it as well. What is
// for all already is passed over and not stored again.
void Book::LetGoOn(const Copy& copy) {
    std::vector<Entry> held;
    for (Entry& entry : entries) {
        if (entry.account != copy.account || copy.TimesOf(entry) == 0 || entry.isForAll) continue;
        entry.isForAll = true;
        held.push_back(entry);
    }
    messages.insert(messages.end(), held.begin(), held.end());
}

}  // namespace program::ledger
