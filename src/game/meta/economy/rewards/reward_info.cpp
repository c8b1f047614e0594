/*
 * Builds rewards from item ids and sorts those ids into kinds. The sprite table serves two ends:
 * it gives a reward its picture, and it is the list of ids that RewardInfoById() accepts. That
 * function also picks the type, and with it whether the count means items or minutes. Code that
 * stores just an id and a count gets the full reward back through it.
 */
#include "game/meta/economy/rewards/reward_info.h"

#include "foundation/diagnostics/qorvi_logger.h"

#include <map>

namespace game {
namespace {

// An unlimited item shows the sprite of its counted twin.
const std::map<std::string_view, std::string_view> SPRITE_NAMES{
    {ItemId::Heart, "reward_heart"},
    {ItemId::InfiniteHeart, "reward_heart"},
    {ItemId::Coin, "reward_coin"},
    {ItemId::Rocket, "reward_booster_rocket"},
    {ItemId::FireCracker, "reward_booster_firecracker"},
    {ItemId::Bomb, "reward_booster_bomb"},
    {ItemId::Rainbow, "reward_booster_rainbow"},
    {ItemId::InfiniteRocket, "reward_booster_rocket"},
    {ItemId::InfiniteFireCracker, "reward_booster_firecracker"},
    {ItemId::InfiniteBomb, "reward_booster_bomb"},
    {ItemId::InfiniteRainbow, "reward_booster_rainbow"},
    {ItemId::Scoop, "reward_item_scoop"},
    {ItemId::RollingPin, "reward_item_rollingpin"},
    {ItemId::PastryBag, "reward_item_pastrybag"},
    {ItemId::MixingBowl, "reward_item_mixingbowl"},
};

}  // namespace

RewardInfo::RewardInfo(RewardType type, std::string itemId, int count, RewardTarget target)
    : RewardInfo(type, std::move(itemId), count, "", target) {
    // The lookup must use the member, since the parameter of the same name was already moved from.
    // An id that is not in the table keeps the empty sprite name.
    if (const auto found = SPRITE_NAMES.find(this->itemId); found != SPRITE_NAMES.end())
        spriteName = found->second;
}

RewardInfo::RewardInfo(RewardType type, std::string itemId, int count, std::string spriteName,
                       RewardTarget target)
    : itemId(std::move(itemId)),
      type(type),
      count(count),
      spriteName(std::move(spriteName)),
      isInbox(target == RewardTarget::Inbox) {}

std::optional<RewardInfo> RewardInfo::RewardInfoById(const std::string& id, int count, RewardTarget target) {
    // A new item needs its line in the table, or it is refused here even if the checks below know
    // it.
    if (!SPRITE_NAMES.contains(id)) {
        foundation::QorviLogger::LogWarning("RewardInfo.RewardInfoById: there is no reward \"" + id + "\"");
        return std::nullopt;
    }
    if (id == ItemId::Heart) return Heart(count, target);
    // The id alone decides how the count is read: 30 with InfiniteRocket is thirty minutes, 3 with
    // Rocket is three pieces.
    const bool isTime = id == ItemId::InfiniteHeart || IsInfiniteReadyBooster(id);
    // The target is not passed on, so these rewards always have isInbox false.
    return RewardInfo(isTime ? RewardType::TIME : RewardType::COUNT, id, count);
}

bool RewardInfo::IsReadyBooster(std::string_view id) {
    return id == ItemId::Rocket || id == ItemId::FireCracker || id == ItemId::Bomb || id == ItemId::Rainbow ||
           IsInfiniteReadyBooster(id);
}

bool RewardInfo::IsInfiniteReadyBooster(std::string_view id) {
    return id == ItemId::InfiniteRocket || id == ItemId::InfiniteFireCracker || id == ItemId::InfiniteBomb ||
           id == ItemId::InfiniteRainbow;
}

// Shares no id with IsReadyBooster(). Coins and lives, unlimited ones too, belong to neither
// group.
bool RewardInfo::IsIngameBooster(std::string_view id) {
    return id == ItemId::Scoop || id == ItemId::PastryBag || id == ItemId::RollingPin ||
           id == ItemId::MixingBowl;
}

}  // namespace game
