// The operator's desk: writes to the control centre and the gifts of a back end, also while that runs.

#include "backend/backend.h"
#include "backend/services/account_service.h"
#include "backend/services/control_center_service.h"
#include "backend/services/gift_service.h"
#include "engine/core/parse_number.h"

#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include <fmt/format.h>

namespace {

// Any other folder would take the orders, and no player would ever hear of them.
std::filesystem::path BackEndsFolder(const std::string& folder) {
    if (std::filesystem::exists(std::filesystem::path(folder) / "ostrane.json")) return folder;
    throw std::runtime_error(fmt::format(
        "{} isn't a back end's folder: no player has an account there (ostrane.json is missing). A game's is "
        "`backend` in its data folder.",
        folder));
}

// What the player would read of, and not get.
void RefuseWhatCantBeGiven(const std::string& item, int amount, bool isShopItem) {
    constexpr int mostSeasons = 2;
    if (item == (isShopItem ? "premiumpassbundle" : "gold_ticket") && amount > mostSeasons)
        throw std::runtime_error("A gold ticket counts for this season or the next: send two at most.");
    if (isShopItem && item == "piggybank")
        throw std::runtime_error("The piggy bank holds what its player has saved: send him coins.");
}

bool SendGift(std::vector<std::string> words) {
    const bool isShopItem = words.size() > 5 && words[5] == "shop";
    if (isShopItem) words.erase(words.begin() + 5);
    if (words.size() != 5 && words.size() != 7) return false;
    const std::optional<int> amount = engine::ParseNumber(words[4]);
    if (!amount) return false;
    RefuseWhatCantBeGiven(words[3], *amount, isShopItem);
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

bool Obey(const std::vector<std::string>& words) {
    if (words.size() > 1 && words[1] == "gift") return SendGift(words);
    const size_t count = words.size();
    const bool isLevel = count == 3 && words[1] == "level";
    const bool isMessage = (count == 4 || count == 6 || count == 7) && words[1] == "message";
    const std::optional<int> number = engine::ParseNumber(isLevel ? words[2] : count > 5 ? words[5] : "0");
    if ((!isLevel && !isMessage) || !number) return false;
    if (count > 5) RefuseWhatCantBeGiven(words[4], *number, count > 6 && words[6] == "shop");

    backend::Backend servers(BackEndsFolder(words[0]));
    servers.Obey([&] {
        auto& center = servers.Get<backend::ControlCenterService>();
        if (isLevel) {
            center.SetUserLevel(*number);
        } else {
            center.LeaveMessage(
                {words[2], words[3], count > 4 ? words[4] : "", *number, count > 6 ? words[6] : "inventory"});
        }
        center.SaveState();
    });
    return true;
}

}  // namespace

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
