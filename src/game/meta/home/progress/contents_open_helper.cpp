/*
 * Keeps one stored flag for each feature, set the first time a check finds the feature available.
 * CheckContentsOpened asks each feature's manager or helper, and a flag stays set when its feature
 * later closes.
 */
#include "game/meta/home/progress/contents_open_helper.h"

#include "engine/core/enum_names.h"
#include "foundation/diagnostics/guard.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/events/spin/daily_spin_manager.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/social/rush/dazezi_deda_helper.h"

namespace game {

// Built from the entry's name, as in HasContentsOpened_DailySpin, so renaming an entry would lose
// the flag that players already have.
std::string ContentsOpenHelper::GetHasContentsOpenedKey(Contents contents) {
    return "HasContentsOpened_" + engine::EnumName(contents);
}

bool ContentsOpenHelper::HasEverOpened(Contents contents) {
    return PrefsHelper::GetInt(GetHasContentsOpenedKey(contents)) != 0;
}

void ContentsOpenHelper::SetHasEverOpened(Contents contents, bool hasOpened) {
    PrefsHelper::SetInt(GetHasContentsOpenedKey(contents), hasOpened ? 1 : 0);
}

void ContentsOpenHelper::CheckContentsOpened() {
    const auto openIf = [](Contents contents, bool isAvailable) {
        // Writes on the first time only: a flag already set is left alone, and a feature that is
        // closed now changes nothing.
        if (isAvailable && !HasEverOpened(contents)) SetHasEverOpened(contents, true);
    };
    // One line for each feature, in the order of Contents.
    foundation::Guard("CheckContentsOpened", [&] {
        // The availability is asked even where the flag is already set. One guard spans all the
        // lines, so a throw in one also skips those after it.
        openIf(Contents::PiggyBank, PiggyBankManager::Instance().CanShow());
        openIf(Contents::VuzezAriro, VuzezAriroManager::Instance().CanShow());
        openIf(Contents::ZedoZariz, ZedoZarizManager::Instance().CanShow());
        openIf(Contents::DailySpin, DailySpinManager::Instance().CanShow());
        openIf(Contents::DazeziDeda, DazeziDedaHelper::Instance().CanTakePart());
        openIf(Contents::DevadOvizu, DevadOvizuHelper::CanContentsOpen());
        openIf(Contents::PremiumPass, PremiumPassHelper::CanOpen());
        openIf(Contents::ZazoviZarer, ZazoviZarerManager::Instance().CanShow());
    });
}

}  // namespace game
