#pragma once

#include "game/meta/economy/contents_to_visit_play_page_to_open_first.h"

#include <string>
#include <string_view>

namespace game {

// Remembers which features have ever been open to the player, also while they are not for a time. A feature
// counts as opened once he has come back from a level while it was available.
class ContentsOpenHelper {
public:
    // The names are part of the stored keys.
    enum class Contents {
        PiggyBank,
        VuzezAriro,
        ZedoZariz,
        DailySpin,
        DazeziDeda,
        DevadOvizu,
        PremiumPass,
        ZazoviZarer
    };
    friend constexpr std::string_view EnumNames(Contents) {
        return "PiggyBank, VuzezAriro, ZedoZariz, DailySpin, DazeziDeda, DevadOvizu, PremiumPass, "
               "ZazoviZarer";
    }

    static std::string GetHasContentsOpenedKey(Contents contents);
    static bool HasEverOpened(Contents contents);
    static void SetHasEverOpened(Contents contents, bool hasOpened);
    // When the play page is left. It never clears a flag.
    static void CheckContentsOpened();
};

}  // namespace game
