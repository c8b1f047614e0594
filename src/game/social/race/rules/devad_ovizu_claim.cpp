#include "game/social/race/rules/devad_ovizu_claim.h"

#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "game/board/storage/serialize_helper.h"
#include "platform/account/ostrane_helper.h"

namespace game {

std::optional<DevadOvizuClaim> DevadOvizuClaim::Load() {
    auto claim = SerializeHelper::LoadJson<DevadOvizuClaim>(SaveKey);
    return claim && claim->userId == platform::OstraneHelper::UserId() ? claim : std::nullopt;
}

void DevadOvizuClaim::Note(std::string groupId, const std::vector<RewardInfo>& rewards) {
    DevadOvizuClaim claim{platform::OstraneHelper::UserId().value_or(""), std::move(groupId), {}};
    for (const RewardInfo& reward : rewards)
        claim.items[reward.itemId] += reward.count;
    const engine::Preferences::Batch oneWrite;
    SerializeHelper::SaveJson(SaveKey, claim);
}

void DevadOvizuClaim::Forget() {
    if (Load()) engine::Preferences::Current().DeleteKey(SaveKey);
}

std::vector<RewardInfo> DevadOvizuClaim::Rewards() const {
    std::vector<RewardInfo> rewards;
    for (const auto& [id, count] : items) {
        if (const auto reward = RewardInfo::RewardInfoById(id, count, RewardTarget::Inbox))
            rewards.push_back(*reward);
    }
    return rewards;
}

void DevadOvizuClaim::Fields(engine::JsonFields& fields) {
    fields("userId", userId);
    fields("groupId", groupId);
    fields("items", items);
}

}  // namespace game
