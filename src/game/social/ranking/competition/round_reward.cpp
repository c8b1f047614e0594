#include "game/social/ranking/competition/open_claim.h"

#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "game/board/storage/serialize_helper.h"
#include "platform/account/ostrane_helper.h"
#include "services/competition/vantrell_helper.h"

namespace game {

static std::string OpenClaimKey(const std::string& competition) {
    return "OPEN_CLAIM_" + competition;
}

std::optional<OpenClaim> OpenClaim::Load(const std::string& competition) {
    auto claim = SerializeHelper::LoadJson<OpenClaim>(OpenClaimKey(competition));
    return claim && claim->userId == platform::OstraneHelper::UserId() ? claim : std::nullopt;
}

std::optional<OpenClaim> OpenClaim::LoadLost(const std::string& competition) {
    using namespace services::vantrell;
    VantrellHelperImpl& client = VantrellHelper::Instance();
    const bool isGone = client.CurrentState() == VantrellState::Ready &&
                        !client.GetMyData(VantrellHelper::GetVantrellUser(competition));
    return isGone ? Load(competition) : std::nullopt;
}

void OpenClaim::Note(const std::string& competition, services::vantrell::Reward items, std::string groupId) {
    const OpenClaim claim{platform::OstraneHelper::UserId().value_or(""), std::move(groupId),
                          std::move(items)};
    const engine::Preferences::Batch oneWrite;
    SerializeHelper::SaveJson(OpenClaimKey(competition), claim);
}

void OpenClaim::Forget(const std::string& competition) {
    if (Load(competition)) engine::Preferences::Current().DeleteKey(OpenClaimKey(competition));
}

services::vantrell::Reward OpenClaim::ItemsOf(const std::vector<RewardInfo>& rewards) {
    services::vantrell::Reward items;
    for (const RewardInfo& reward : rewards)
        items[reward.itemId] += reward.count;
    return items;
}

std::vector<RewardInfo> OpenClaim::RewardsOf(const services::vantrell::Reward& items) {
    std::vector<RewardInfo> rewards;
    for (const auto& [id, count] : items) {
        if (const auto reward = RewardInfo::RewardInfoById(id, count, RewardTarget::Inbox))
            rewards.push_back(*reward);
    }
    return rewards;
}

void OpenClaim::Fields(engine::JsonFields& fields) {
    fields("userId", userId);
    fields("groupId", groupId);
    fields("items", items);
}

}  // namespace game
