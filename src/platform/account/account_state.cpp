/*
 * Keeps the record of the logged-in account in memory and in the sealed preferences, and beside it
 * which social id is linked to that account. A read fills the memory copy when it is empty. A
 * write goes to the store first, except for a newly created account, whose record is held in
 * memory while the storing is retried. EndFormerAccount compares user ids, so its caller has to
 * note the former id before the write that may change it.
 */
#include "platform/account/account_state.h"

#include "engine/core/encoding/crypto.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/login_info.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/sealed_prefs.h"
#include "platform/core/growing_pause.h"
#include "platform/utilities/prefs_util.h"

namespace platform::ostrane {
namespace {

// The type is part of the hashed text, so the same id from two providers gives two digests. The
// preferences then hold the digest and not the id itself.
std::string DigestOfPerson(LoginBridge& bridge) {
    return engine::ToHex(
        engine::Sha256(engine::EnumName(bridge.Type()) + " " + bridge.UniqueId().value_or("")));
}

void StoreLink(const std::string& account, const std::string& person) {
    engine::Preferences& preferences = engine::Preferences::Current();
    // An unchanged pair costs no write. Otherwise the batch keeps the two keys together, since an
    // account paired with another person's digest would name a link that nobody reported.
    if (preferences.GetString(AccountState::linkedAccountKey) == account &&
        preferences.GetString(AccountState::linkedPersonKey) == person)
        return;
    const engine::Preferences::Batch batch(preferences);
    preferences.SetString(AccountState::linkedAccountKey, account);
    preferences.SetString(AccountState::linkedPersonKey, person);
}

}  // namespace

const std::optional<AccountState::LoginInfo>& AccountState::Info() {
    // Finding no record isn't remembered: with nothing stored, each call reads the store again.
    if (!info) info = SealedPrefs::GetObject<LoginInfo>(foundation::LoginInfo::preferenceKey);
    return info;
}

void AccountState::SetInfo(const LoginInfo& newInfo) {
    // The store comes first: if it throws, the memory copy still matches what was stored before.
    SealedPrefs::SetObject(foundation::LoginInfo::preferenceKey, newInfo);
    info = newInfo;
}

void AccountState::KeepNewInfo(const LoginInfo& newInfo) {
    info = newInfo;
    foundation::ApplicationScope().Run(StoreInfo());
}

engine::Task<> AccountState::StoreInfo() {
    // The loop ends once a write succeeds or info has been emptied. Each try writes what info
    // holds at that moment, so a record replaced during a pause is the one that gets stored.
    for (GrowingPause pause; info;) {
        if (ModuleGuard("OstraneHelper.StoreInfo", [this] { SetInfo(LoginInfo(*info)); }) ==
            foundation::QorviConstants::Success)
            co_return;
        co_await engine::Delay(pause.Next());
    }
}

void AccountState::SetLoggedInType(TYPE type) {
    foundation::QorviLogger::Log("------------------- OstraneHelper :: set LoggedInType : " +
                                 engine::EnumName(type));
    // Stored as a number, so giving a TYPE another value changes what existing installs read back.
    PrefsUtil::SetAndSave(loggedInTypeKey, static_cast<int>(type));
}

void AccountState::SetLinked(LoginBridge& bridge) {
    StoreLink(OstraneHelper::UserId().value_or(""), DigestOfPerson(bridge));
}

void AccountState::SetUnlinked(LoginBridge& bridge) {
    // A link that was noted for another social id stays as it is.
    if (engine::Preferences::Current().GetString(linkedPersonKey) == DigestOfPerson(bridge))
        StoreLink("", "");
}

void AccountState::EndFormerAccount(const std::optional<std::string>& formerUserId) {
    if (OstraneHelper::UserId() == formerUserId) return;
    // The fresh source is in place before the old one is cancelled, so code that the cancellation
    // sets off already finds the new account's lifetime.
    std::exchange(lifetime, engine::CancellationSource()).Cancel();
}

void AccountState::SetServer(const LoginInfo& serverInfo, const LoginResponse& login) {
    server = {serverInfo, login.accessToken, BanInfoMapper::ToDomain(login.ban_infos)};
}

}  // namespace platform::ostrane
