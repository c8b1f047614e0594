#include "support/belongings.h"

#include "game/board/progress/player_info.h"
#include "game/meta/economy/wallet/wallet.h"

namespace program {

std::map<std::string, int> Belongings() {
    std::map<std::string, int> counts{{"levels", game::PlayerInfo::HighestClearedLevelIndex()}};
    for (const auto& item : game::Wallet::Inventory())
        counts[item.id] = game::Wallet::GetItemCount(item.id);
    // A season pass that has ended meanwhile takes its extra lives along.
    counts.erase(game::ItemId::Heart);
    return counts;
}

}  // namespace program
