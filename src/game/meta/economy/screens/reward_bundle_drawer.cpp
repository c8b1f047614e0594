/*
 * Shows one of three pictures by item kind, with a count, or nothing at all for NONE or a count of
 * 0 or less.
 */
#include "game/meta/economy/screens/reward_bundle_drawer.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"

namespace game {

void RewardBundleDrawer::Init(ItemKind itemKind, int count) {
    Object().SetActive(itemKind != ItemKind::NONE && count > 0);
    coin->SetActive(itemKind == ItemKind::Coin);
    readyBoostersBundle->SetActive(itemKind == ItemKind::ReadyBooster);
    playBoostersBundle->SetActive(itemKind == ItemKind::PlayBooster);
    // 100 coins read "100", while 3 boosters read "x3".
    countText->SetText((itemKind == ItemKind::Coin ? "" : "x") + std::to_string(count));
}

void RewardBundleDrawer::Describe(engine::Fields& fields) {
    fields.Add("coin", coin)
        .Add("readyBoostersBundle", readyBoostersBundle)
        .Add("playBoostersBundle", playBoostersBundle)
        .Add("countText", countText);
}

}  // namespace game
