#include "support/book.h"

#include <algorithm>

#include <fmt/format.h>

namespace program::ledger {
namespace {

// Which the game itself gives only by a few.
constexpr const char* items[]{"item_scoop",     "item_rollingpin",     "item_mixingbowl", "booster_bomb",
                              "booster_rocket", "booster_firecracker", "booster_rainbow"};
constexpr int firstPower = 4, lastPower = 14;

int PowerOfFour(int power) {
    return 1 << (2 * power);
}

}  // namespace

Copy Copy::Of(const Json& sight) {
    return {sight.at("user"), sight.at("levels"), sight.at("goods")};
}

int Copy::TimesOf(const Entry& entry) const {
    const auto found = goods.find(entry.item);
    return found == goods.end() ? 0 : found->second / entry.amount % 4;
}

std::optional<Entry> Book::Next(std::string account, std::string what) {
    const int count = std::size(items), turn = used / count;
    if (firstPower + turn > lastPower) return std::nullopt;
    const char* const item = items[used++ % count];
    return Entry{std::move(what), std::move(account), item, PowerOfFour(firstPower + turn)};
}

std::vector<std::string> Book::Audit(const std::vector<Copy>& copies) {
    std::vector<std::string> faults;
    const auto report = [&](std::string fault) {
        if (told.insert(fault).second) faults.push_back(std::move(fault));
    };
    for (Entry& entry : entries) {
        int most = 0;
        for (const Copy& copy : copies) {
            const int times = copy.TimesOf(entry);
            if (copy.account == entry.account) most = std::max(most, times);
            if (copy.account != entry.account && times > 0)
                report(fmt::format("{} has what {} has {}", copy.account, entry.account, entry.what));
        }
        if (most > entry.mostTimes)
            report(fmt::format("{} has {} times what was {}", entry.account, most, entry.what));
        if (most > 0) entry.hasArrived = true;
        if (most == 0 && entry.hasArrived && !entry.isGivenUp)
            report(fmt::format("{} has lost what was {}", entry.account, entry.what));
    }
    std::map<std::string, int> best;
    for (const Copy& copy : copies)
        best[copy.account] = std::max(best[copy.account], copy.levels);
    for (const auto& [account, level] : best) {
        if (level < levels[account] && levels[account] > levelsGivenUp[account])
            report(fmt::format("{} has fallen from level {} to {}", account, levels[account], level));
        levels[account] = level;
    }
    return faults;
}

void Book::GiveUp(const Copy& other, const Copy& chosen) {
    for (Entry& entry : entries) {
        if (entry.account == other.account && other.TimesOf(entry) > 0 && chosen.TimesOf(entry) == 0)
            entry.isGivenUp = true;
    }
    // Another phone may hold that copy a while longer.
    if (other.levels > chosen.levels)
        levelsGivenUp[other.account] = std::max(levelsGivenUp[other.account], other.levels);
}

void Book::GiveUpAll(const std::string& account) {
    for (Entry& entry : entries)
        if (entry.account == account) entry.isGivenUp = true;
    levels.erase(account);
}

}  // namespace program::ledger
