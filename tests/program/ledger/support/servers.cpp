/*
 * Reads and changes the state of the services, which lies as one JSON file for each in a shared
 * folder. Queries go through Of and read the file anew, so they see what has been written in the
 * meantime. Entrants turns the stored entries into what the point audits compare, Mark and MarkFor
 * remember a prize by the races closed at that time, and InCloud unpacks a save. Keep and SetBack
 * copy the whole folder away and back.
 */
#include "support/servers.h"

#include "backend/rankings/competition_group.h"

#include <algorithm>
#include <fstream>

#include <fmt/format.h>

namespace program::ledger {
namespace {

// Paired with `people` by index, so both need the same order, and this one at least as many
// elements.
constexpr const char* networkIds[]{"FACEBOOK 1001", "FACEBOOK 1002"};

}  // namespace

// A missing file gives an empty object, on which the callers' defaults work. Unreadable text gives
// a discarded value instead of a parse exception.
Json Servers::Of(const std::string& service) const {
    std::ifstream file(folder / (service + ".json"));
    return file ? Json::parse(file, nullptr, false) : Json::object();
}

// Replaces the whole file. The temporary stream is closed at the end of the statement, so a
// following Of reads the new state.
void Servers::Store(const std::string& service, const Json& state) const {
    std::ofstream(folder / (service + ".json")) << state;
}

std::map<std::string, std::string> Servers::Links() const {
    std::map<std::string, std::string> links;
    const Json stored = Of("ostrane").value("links", Json::object());
    for (size_t i = 0; i < std::size(people); ++i) {
        if (stored.contains(networkIds[i])) links[people[i]] = stored[networkIds[i]];
    }
    return links;
}

// An account without a list has no gift, and a gift with `claimedBy` no longer counts.
bool Servers::HasGift(const std::string& account) const {
    const Json gifts = Of("hollicot").value(account, Json::array());
    return std::ranges::any_of(gifts, [](const Json& gift) { return !gift.contains("claimedBy"); });
}

std::vector<Servers::Entrant> Servers::Entrants(engine::Moment now) const {
    std::vector<Entrant> entrants;
    const Json players = Of("vantrell");
    for (const auto& [account, player] : players.items()) {
        for (const auto& [type, entry] : player.at("entries").items()) {
            // Any type other than that of a race is taken for a rush.
            const bool isRace = type == backend::TypeOf(backend::Competition::Race);
            const auto competition = isRace ? backend::Competition::Race : backend::Competition::Rush;
            const backend::CompetitionGroup group(competition, account, entry, now);
            const engine::Moment joinedAt = backend::DateIn(entry.at("joinedAt"));
            // A race counts from the joining, a rush from the start of its round, even for someone
            // who joins later.
            const engine::Moment since = isRace ? joinedAt : group.round.Start();
            // The order matters: AuditAtRest unpacks an Entrant by position.
            entrants.push_back({account, group.Ids()[1], entry.at("score"), group.IsOver(), since, joinedAt});
        }
    }
    return entrants;
}

// Entries are stored by type, so an account has one race at most. It is returned even if it is
// over.
std::optional<Servers::Entrant> Servers::InRace(const std::string& account, engine::Moment now) const {
    for (const Entrant& entrant : Entrants(now))
        if (entrant.account == account && entrant.group.starts_with("race")) return entrant;
    return std::nullopt;
}

// An account has one mark, and a newer one replaces it. The closed races are stored along with it
// so that MarkFor can tell what has changed since.
void Servers::Mark(const Entry& prize, const std::string& race) const {
    Json marks = Of("marks");
    marks[prize.account] = {{"item", prize.item},
                            {"count", prize.amount},
                            {"race", race},
                            {"closed before", ClosedRaces(prize.account)}};
    Store("marks", marks);
}

Json Servers::MarkFor(const std::string& account, const std::string& deviceId) const {
    const Json mark = Of("marks").value(account, Json());
    if (mark.is_null()) return mark;
    const Json latest = ClosedRaces(account).value(deviceId, Json());
    // The mark is withheld if the device has closed something since, and the marked race isn't
    // among it. Marked in r7 with [r5] closed before, a device now at [r8] gets null; one at [r7],
    // or still at [r5], gets the mark.
    const bool isOfAnother = !latest.is_null() && latest != mark["closed before"].value(deviceId, Json()) &&
                             std::ranges::count(latest, mark["race"]) == 0;
    return isOfAnother ? Json() : mark;
}

// By device id. It is an empty object where anything on the way is missing, so that value() can be
// called on the result.
Json Servers::ClosedRaces(const std::string& account) const {
    const Json closed = Of("vantrell").value(account, Json::object()).value("closedBy", Json::object());
    return closed.value("race", Json::object());
}

std::string Servers::WriterOf(const std::string& account) const {
    return Of("imprinta").value(account, Json::object()).value("deviceId", "");
}

std::string Servers::TimeOf(const std::string& account) const {
    return Of("imprinta").value(account, Json::object()).value("lastUpdatedAt", "");
}

// The copy needs a folder without these files, since copying onto an existing one throws.
void Servers::Keep(const std::filesystem::path& copy) const {
    std::filesystem::create_directories(copy);
    std::filesystem::copy(folder, copy, std::filesystem::copy_options::recursive);
}

void Servers::SetBack(const std::filesystem::path& copy) const {
    // Both have to be read before the folder is emptied: the marks outlive the setback, and the
    // number of accounts must not fall.
    const Json marks = Of("marks");
    const size_t accounts = Of("ostrane").value("accounts", Json::object()).size();
    for (const auto& file : std::filesystem::directory_iterator(folder))
        std::filesystem::remove_all(file);
    std::filesystem::copy(copy, folder, std::filesystem::copy_options::recursive);
    if (!marks.empty()) Store("marks", marks);

    // No service gives an account the id of one that it has forgotten.
    Json ostrane = Of("ostrane");
    if (ostrane.empty()) ostrane = {{"accounts", Json::object()}, {"links", Json::object()}};
    // With 5 accounts before and 3 in the copy, this adds forgotten-3 and forgotten-4, both
    // deleted. Named by the current size, each gets a new key.
    while (ostrane["accounts"].size() < accounts) {
        ostrane["accounts"][fmt::format("forgotten-{}", ostrane["accounts"].size())] = {
            {"password", ""}, {"deleted", true}, {"bans", Json::array()}, {"tokens", Json::array()}};
    }
    Store("ostrane", ostrane);
}

std::optional<Copy> Servers::InCloud(const std::string& account) const {
    const Json save = Of("imprinta").value(account, Json::object());
    // Without a wallet the account counts as having no save at all.
    if (!save.contains("data") || !save["data"].contains("walletdata")) return std::nullopt;
    // A record is JSON text within a JSON string, so it is parsed once more. A missing one becomes
    // an empty object, and the defaults below apply.
    const auto record = [&](const char* key) {
        return Json::parse(save["data"].value(key, "{}"), nullptr, false);
    };
    Copy copy{account, record("playdata").value("highestClearedLevelIndex", 0),
              record("metaData").value("useCost", 0), record("walletdata")["inventoryItems"]};
    const Json pass = record("premiumPassData").value("premiumPassUserData", Json());
    // is_object() comes first because value() throws on null.
    copy.goods[Entry::pass] = pass.is_object() && pass.value("isPremiumUser", false);
    copy.goods[Entry::passClaims] = Copy::PassClaims(pass);
    copy.goods[Entry::rushGift] = record("dazeziDedaData").value("hasExposeRankingStartPopup", false);
    copy.goods[Entry::mails] = static_cast<int>(record("heartData").value("mailItems", Json()).size());
    // Turns local milliseconds into UTC seconds: 7200000 with an offset of 60 minutes gives 7200 -
    // 3600 = 3600. A stamp that is missing or 0 leaves no end for the item.
    const auto readEnd = [&](const char* key, const char* member, const char* item) {
        const Json stored = record(key);
        const double end = stored.value(member, 0.0) / 1000 - stored.value("utcOffsetMinutes", 0) * 60;
        if (stored.value(member, 0.0) > 0) copy.ends[item] = end;
    };
    readEnd("heartData", "infiniteHeartDestTimerStamp", "infinity_heart");
    readEnd("boosterData", "infinityRocketTimeDestStamp", "infinity_rocket");
    readEnd("boosterData", "infinityFireCrackerDestTimeStamp", "infinity_firecracker");
    readEnd("boosterData", "infinityBombDestTimeStamp", "infinity_bomb");
    readEnd("boosterData", "infinityRainbowDestTimeStamp", "infinity_rainbow");
    return copy;
}

}  // namespace program::ledger
