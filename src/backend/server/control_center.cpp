// The operator's desk: writes to the control centre and the gifts of a back end, also while that runs.

#include "backend/backend.h"
#include "backend/services/account_service.h"
#include "backend/services/control_center_service.h"
#include "backend/services/gift_service.h"
#include "engine/core/parse_number.h"
#include "engine/core/resources.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <stdexcept>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace {

// Any other folder would take the orders, and no player would ever hear of them.
std::filesystem::path BackEndsFolder(const std::string& folder) {
    // Checked before a Backend is built on the folder, since both commands call this for the
    // constructor's argument.
    if (std::filesystem::exists(std::filesystem::path(folder) / "ostrane.json")) return folder;
    throw std::runtime_error(fmt::format(
        "{} isn't a back end's folder: no player has an account there (ostrane.json is missing). A game's is "
        "`backend` in its data folder.",
        folder));
}

// Looks through one of the two lists of the catalogue, so a shop item's id isn't found among the
// inventory items unless it stands there too. An unreadable table throws, for otherwise it would
// look like a mistyped item.
bool IsInCatalogue(const std::string& item, bool isShopItem) {
    const std::optional<std::string> table = engine::Resources::LoadText("TillwardScriptable");
    if (!table) throw std::runtime_error("The catalogue of items (TillwardScriptable.json) can't be read.");
    const backend::Json catalogue = backend::Json::parse(*table);
    const backend::Json& rows = catalogue.at(isShopItem ? "shopItems" : "inventoryItems");
    return std::any_of(rows.begin(), rows.end(),
                       [&](const backend::Json& row) { return row.at("id") == item; });
}

// What a game knows beside its catalogue, with the least amount that makes sense.
using Words = std::map<std::string, int>;
// An amount of 0 passes for "notification" but not for "levelcontrol", which needs 1. These words
// skip the look into the catalogue.
const Words wordsOfGifts{{"notification", 0},
                         {"piggybank_write_bank_coin", 0},
                         {"piggybank_reset_and_give_coin", 0},
                         {"levelcontrol", 1}};
const Words wordsOfMessages{{"gamemoney", 1}};

// What the player would read of, and not get.
void RefuseWhatCantBeGiven(const std::string& item, int amount, bool isShopItem, const Words& words) {
    constexpr int mostSeasons = 2;
    // A shop item never counts as a word: "levelcontrol" sent with "shop" has to stand in the
    // catalogue.
    const auto word = isShopItem ? words.end() : words.find(item);
    if (word == words.end() && !IsInCatalogue(item, isShopItem))
        throw std::runtime_error(
            fmt::format("The game's catalogue has no {} \"{}\".", isShopItem ? "shop item" : "item", item));
    // Items of the catalogue need 1 or more, words what their table says. So 0 of "gamemoney" is
    // refused in a message, and a negative amount is refused for everything.
    if (const int least = word == words.end() ? 1 : word->second; amount < least)
        throw std::runtime_error(fmt::format("Send {} or more of \"{}\".", least, item));
    // The ticket has one name as an inventory item and another as a shop item; 3 of either is
    // refused, 2 pass.
    if (item == (isShopItem ? "premiumpassbundle" : "gold_ticket") && amount > mostSeasons)
        throw std::runtime_error("A gold ticket counts for this season or the next: send two at most.");
    if (isShopItem && item == "piggybank")
        throw std::runtime_error("The piggy bank holds what its player has saved: send him coins.");
}

// Takes FOLDER gift USER ITEM AMOUNT [shop] [TITLE TEXT] and returns false when the words don't
// fit that form. The list is a copy because it is reshaped on the way.
bool SendGift(std::vector<std::string> words) {
    const bool isShopItem = words.size() > 5 && words[5] == "shop";
    // Without the marker, title and text stand at 5 and 6 whether or not it was given, and only 5
    // or 7 words remain valid.
    if (isShopItem) words.erase(words.begin() + 5);
    if (words.size() != 5 && words.size() != 7) return false;
    const std::optional<int> amount = engine::ParseNumber(words[4]);
    if (!amount) return false;
    RefuseWhatCantBeGiven(words[3], *amount, isShopItem, wordsOfGifts);
    // A gift without title and text gets empty ones, so that reading words[5] and words[6] below
    // stays within the list.
    words.resize(7);
    backend::Backend servers(BackEndsFolder(words[0]));
    servers.Obey([&] {
        // A mistyped one would never hear of it either.
        servers.Get<backend::AccountService>().Expect(words[2]);
        servers.Get<backend::GiftService>().Send(
            words[2], {words[3], *amount, isShopItem ? "shop" : "inventory", words[5], words[6]});
    });
    return true;
}

// False means that the words make no order, and main shows the usage; an order that is understood
// but can't be carried out throws.
bool Obey(const std::vector<std::string>& words) {
    if (words.size() > 1 && words[1] == "gift") return SendGift(words);
    const size_t count = words.size();
    // In these tests the count comes first, so words[1] isn't read from a list that is too short.
    const bool isLevel = count == 3 && words[1] == "level";
    const bool isShopItem = count == 7 && words[6] == "shop";
    const bool isMessage = (count == 4 || count == 6 || isShopItem) && words[1] == "message";
    // A message of 4 words carries no item, and "0" stands for its amount so that the parse
    // succeeds. A level is read from words[2], an amount from words[5].
    const std::optional<int> number = engine::ParseNumber(isLevel ? words[2] : count > 5 ? words[5] : "0");
    if ((!isLevel && !isMessage) || !number) return false;
    // Only messages with an item get here with more than 5 words; a level has 3.
    if (count > 5) RefuseWhatCantBeGiven(words[4], *number, isShopItem, wordsOfMessages);

    backend::Backend servers(BackEndsFolder(words[0]));
    servers.Obey([&] {
        auto& center = servers.Get<backend::ControlCenterService>();
        if (isLevel) {
            center.SetUserLevel(*number);
        } else {
            center.LeaveMessage(
                {words[2], words[3], count > 4 ? words[4] : "", *number, isShopItem ? "shop" : "inventory"});
        }
        // These changes are made outside a request, after which the state would have been saved.
        center.SaveState();
    });
    return true;
}

}  // namespace

// The program's own name is left out, so words[0] is the folder. Ends with 0 when the order was
// carried out, 2 for words that make none and 1 for a refusal or failure.
int main(int count, char** arguments) {
    try {
        if (Obey({arguments + 1, arguments + count})) return 0;
        fmt::print(stderr,
                   "./play --operator FOLDER level NUMBER\n"
                   "./play --operator FOLDER message TITLE TEXT [ITEM AMOUNT [shop]]\n"
                   "./play --operator FOLDER gift USER ITEM AMOUNT [shop] [TITLE TEXT]\n"
                   "FOLDER is the back end's: `backend` in a game's data folder.\n");
        return 2;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
