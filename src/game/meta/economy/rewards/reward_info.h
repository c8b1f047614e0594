#pragma once

#include "game/meta/economy/store/item_id.h"

#include <optional>
#include <string>
#include <string_view>

namespace game {

// Items, minutes of an unlimited item, or a placeholder that grants nothing.
enum class RewardType { COUNT, TIME, ETC };

// Where lives are seen to fly. They are granted to the inbox either way.
enum class RewardTarget { Bar, Inbox };

// One thing that the player gets, for RewardManager to grant and for the views to show.
class RewardInfo {
public:
    // With the sprite of that item, if it is one of the fifteen rewards.
    RewardInfo(RewardType type, std::string itemId, int count, RewardTarget target = RewardTarget::Bar);
    RewardInfo(RewardType type, std::string itemId, int count, std::string spriteName,
               RewardTarget target = RewardTarget::Bar);

    static RewardInfo Coin(int count) { return Count(ItemId::Coin, count); }
    static RewardInfo Heart(int count, RewardTarget target = RewardTarget::Bar) {
        return {RewardType::COUNT, ItemId::Heart, count, target};
    }
    static RewardInfo InfiniteHeart(int minutes) { return Time(ItemId::InfiniteHeart, minutes); }
    static RewardInfo Rocket(int count) { return Count(ItemId::Rocket, count); }
    static RewardInfo FireCracker(int count) { return Count(ItemId::FireCracker, count); }
    static RewardInfo Bomb(int count) { return Count(ItemId::Bomb, count); }
    static RewardInfo Rainbow(int count) { return Count(ItemId::Rainbow, count); }
    static RewardInfo InfiniteRocket(int minutes) { return Time(ItemId::InfiniteRocket, minutes); }
    static RewardInfo InfiniteFireCracker(int minutes) { return Time(ItemId::InfiniteFireCracker, minutes); }
    static RewardInfo InfiniteBomb(int minutes) { return Time(ItemId::InfiniteBomb, minutes); }
    static RewardInfo InfiniteRainbow(int minutes) { return Time(ItemId::InfiniteRainbow, minutes); }
    static RewardInfo Scoop(int count) { return Count(ItemId::Scoop, count); }
    static RewardInfo PastryBag(int count) { return Count(ItemId::PastryBag, count); }
    static RewardInfo RollingPin(int count) { return Count(ItemId::RollingPin, count); }
    static RewardInfo MixingBowl(int count) { return Count(ItemId::MixingBowl, count); }
    // Nothing, and a warning, for an id that is no reward. Only lives heed the target.
    static std::optional<RewardInfo> RewardInfoById(const std::string& id, int count,
                                                    RewardTarget target = RewardTarget::Bar);

    // Counted or unlimited.
    static bool IsReadyBooster(std::string_view id);
    static bool IsInfiniteReadyBooster(std::string_view id);
    static bool IsIngameBooster(std::string_view id);

    bool operator==(const RewardInfo&) const = default;

    std::string itemId;
    RewardType type;
    int count;
    std::string spriteName;  // may be empty
    bool isInbox;

private:
    static RewardInfo Count(const char* id, int count) { return {RewardType::COUNT, id, count}; }
    static RewardInfo Time(const char* id, int minutes) { return {RewardType::TIME, id, minutes}; }
};

class DummyRewardInfo : public RewardInfo {
public:
    DummyRewardInfo() : RewardInfo(RewardType::ETC, "", 0) {}
};

}  // namespace game
