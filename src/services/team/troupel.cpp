#include "services/team/troupel.h"

#include "engine/core/preferences.h"
#include "foundation/diagnostics/guard.h"
#include "platform/account/ostrane_helper.h"
#include "platform/device/native_interface.h"
#include "services/team/troupel_config.h"

#include <fmt/format.h>

namespace services::team {

std::string Troupel::CurrentLocale() const {
    return platform::NativeInterface::GetCurrentLocaleID();
}

bool Troupel::BeforeRequestHeart(std::string& failMessage) {
    failMessage.clear();
    return true;
}

bool Troupel::BeforeCreateMyTeam(std::string& failMessage) {
    failMessage.clear();
    return true;
}

std::string Troupel::GetTeamCreatePriceText() const {
    return "Create <sprite=0>50";
}

std::string Troupel::GetUnlockText() const {
    return "Pass <color=yellow>Level 23</color> to unlock";
}

std::string Troupel::GetTeamBadgeSpriteKey(int badgeIndex) const {
    return fmt::format("img_teamBadge_{:02}", int64_t{badgeIndex} + 1);
}

std::string Troupel::GetMemberJoinedSystemMessage(const std::string& userName) const {
    return userName + " joined the team!";
}

std::string Troupel::GetMemberLeftSystemMessage(const std::string& userName) const {
    return userName + " has left the team!";
}

std::string Troupel::GetTeamLeaderLeftSystemMessage() const {
    return "Team leader left the team!";
}

std::string Troupel::GetUserBecomeNewLeaderSystemMessage(const std::string& newLeaderName) const {
    return newLeaderName + " became a team leader!";
}

std::string Troupel::GetJoinRequestSystemMessage(const std::string& userName) const {
    return userName + " wants to join the team!";
}

std::string Troupel::GetHeartRequestSystemMessage(const std::string& userName) const {
    return userName + " asking for lives!";
}

std::string Troupel::GetMemberAcceptedSystemMessage(const std::string& userName,
                                                    const std::string& allowUserName) const {
    return userName + " was accepted to the team by " + allowUserName + "!";
}

std::string Troupel::GetMemberKickedOutSystemMessage(const std::string& userName,
                                                     const std::string& kickerUserName) const {
    return userName + " has been kicked out by " + kickerUserName + "!";
}

TextMap Troupel::GetTeamMemberMetaData(const std::string& count) const {
    return {{helpCountKey, count}};
}

TextMap Troupel::GetTeamMetaData(const std::string& badgeIndex) const {
    return {{badgeIndexKey, badgeIndex}};
}

std::string Troupel::TeamServerURL() const {
    return TroupelConfig::TroupelUrl();
}

std::string Troupel::ChatServerURL() const {
    return TroupelConfig::ChatUrl();
}

bool Troupel::IsReady() const {
    return platform::OstraneHelper::IsReady();
}

engine::Secret Troupel::AccessToken() const {
    return platform::OstraneHelper::AccessToken();
}

std::string Troupel::MyUserId() const {
    return platform::OstraneHelper::UserId().value_or("");
}

std::string Troupel::MyUserName() const {
    return engine::Preferences::Current().GetString(UserNameKey);
}

void Troupel::SetMyUserName(std::string name) {
    engine::Preferences::Current().SetString(UserNameKey, std::move(name));
    engine::Preferences::Current().Save();
}

User Troupel::GetUserData() const {
    return foundation::Guard("Troupel.GetUserData", [this] {
        return User{MyUserName(), MyUserId(), myTeamId, rank, level, crown, helpCount, CurrentLocale()};
    });
}

}  // namespace services::team
