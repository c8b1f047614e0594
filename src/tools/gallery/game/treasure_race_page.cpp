/*
 * Puts two race banners on the page, with buttons that submit one or five levels and a readout of
 * the coins in the wallet.
 */
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/social/race/service/vantrell_race_helper.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <fmt/format.h>

namespace tools {

namespace {

engine::Task<> AdvanceInRace(int levels) {
    // Submits go one at a time, each awaited before the next. The forced fetch follows the last,
    // so it asks for the state after them.
    for (int level = 0; level < levels; ++level)
        co_await game::VantrellRaceHelper::SubmitAsync();
    co_await game::VantrellRaceHelper::GetVantrellRaceDataAsync(game::RaceFetch::Forced);
}

}  // namespace

void ShowTreasureRace(engine::SceneObject& page) {
    AddTemplate(page, "VantrellRaceSceneBanner", {0, 330});
    AddCaption(page, "For a main screen", {0, 200});
    AddTemplate(page, "VantrellRacePopupBanner", {0, 40});
    AddCaption(page, "For a popup", {0, -90});
    // The tasks are handed to the application scope, not to the page.
    AddButtonPairs(page, -260,
                   {{"Clear a level", [] { foundation::ApplicationScope().Run(AdvanceInRace(1)); }},
                    {"Clear five", [] { foundation::ApplicationScope().Run(AdvanceInRace(5)); }}});
    AddReadout(page, {0, -390},
               [] { return fmt::format("Coins: {}", game::Wallet::GetItemCount(game::ItemId::Coin)); });
}

}  // namespace tools
