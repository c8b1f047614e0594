#include "services/competition/vantrell_helper.h"

#include "engine/core/guid.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/ostrane_helper.h"
#include "platform/utilities/prefs_util.h"
#include "services/competition/wire/vantrell_config.h"
#include "services/ranking/service_calls.h"

#include <fmt/format.h>

namespace services::vantrell {
namespace {

using foundation::QorviLogger;
using platform::LoginBridge;
using platform::LoginResult;

constexpr const char* deviceIdKey = "DSH_DEVICE_ID";
constexpr const char* noDeviceId = "NONE";

struct Registry : foundation::Singleton<Registry> {
    VantrellHelper::Users vantrellUsers;
    std::unique_ptr<VantrellHelperImpl> instance;
    std::vector<engine::Subscription> subscriptions;
    engine::Listeners<> onReadyAgain;
};

void OnCompleteInitOstrane(LoginResult, LoginBridge::TYPE) {
    if (VantrellConfig::UsePreInit()) VantrellHelper::Instance();
}

void OnCompleteOstraneSocialLogin(LoginResult result, LoginBridge::TYPE) {
    VantrellHelperImpl* const client = Registry::Instance().instance.get();
    if (!client || !IsSignedIn(result)) return;
    // Who has stayed with his account keeps the points that are still to be sent.
    if (client->HoldsFormerAccounts()) client->RemoveAllCaches();
    client->InitForSocial();
}

}  // namespace

void VantrellHelper::SetVantrellUser(std::shared_ptr<const IVantrellUser> user) {
    if (!foundation::Assertion::Check(user != nullptr,
                                      "Vantrell :: VantrellHelper :: SetVantrellUser : user is null !"))
        return;
    const std::string key = user->Key();
    if (VantrellUsers().contains(key))
        return QorviLogger::LogWarning("VantrellHelper.SetVantrellUser fail !! already contains key : " +
                                       key);
    Registry::Instance().vantrellUsers[key] = std::move(user);
}

void VantrellHelper::SetOstraneCallback() {
    using platform::OstraneHelper;
    Registry::Instance().subscriptions = {
        OstraneHelper::OnCompleteInit().Add(OnCompleteInitOstrane),
        OstraneHelper::OnCompleteSocialLogin().Add(OnCompleteOstraneSocialLogin)};
}

const IVantrellUser* VantrellHelper::GetVantrellUser(const std::string& key) {
    if (VantrellUsers().contains(key)) return VantrellUsers().at(key).get();
    QorviLogger::LogWarning("VantrellHelper.GetVantrellUser fail !! not contains key : " + key);
    return nullptr;
}

const VantrellHelper::Users& VantrellHelper::VantrellUsers() {
    return Registry::Instance().vantrellUsers;
}

VantrellHelperImpl& VantrellHelper::Instance() {
    std::unique_ptr<VantrellHelperImpl>& instance = Registry::Instance().instance;
    if (!instance) {
        PrepareDeviceId();
        instance = std::make_unique<VantrellHelperImpl>(platform::ConfigManager::TargetEnvironment());
        // Only now: the refresh may start the account again, whose listeners ask for the client.
        instance->Init();
    }
    return *instance;
}

void VantrellHelper::Reload() {
    if (VantrellHelperImpl* const client = Registry::Instance().instance.get()) client->Reload();
}

engine::Listeners<>& VantrellHelper::OnReadyAgain() {
    return Registry::Instance().onReadyAgain;
}

std::string VantrellHelper::DeviceId() {
    return engine::Preferences::Current().GetString(deviceIdKey, noDeviceId);
}

void VantrellHelper::SetDeviceId(const std::string& deviceId) {
    platform::PrefsUtil::SetAndSave(deviceIdKey, deviceId);
}

void VantrellHelper::PrepareDeviceId() {
    if (DeviceId() == noDeviceId) SetDeviceId(CreateDeviceId());
}

std::string VantrellHelper::CreateDeviceId() {
    return fmt::format("{0}_DEVICEID", engine::NewGuid());
}

}  // namespace services::vantrell
