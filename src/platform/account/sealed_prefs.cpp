/*
 * Stores records as sealed text in the preferences and still reads those that lie there as plain
 * JSON. Read gets the text through Peek and hands it to the parser. What can't be opened or parsed
 * goes aside, and a plain record is sealed once it has parsed.
 */
#include "platform/account/sealed_prefs.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/preferences.h"
#include "engine/device/secret_store.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/settings/keep_aside.h"
#include "platform/utilities/prefs_util.h"

#include <fmt/format.h>

namespace platform {
namespace {

using engine::Preferences;
using engine::SecretStore;

// The only test that tells the two forms apart, so sealed text must never start with a brace.
bool IsPlainRecord(std::string_view stored) {
    return engine::Trim(stored).starts_with('{');
}

// Under its old name, so that it opens when it is put back. Even half a plain record may hold the secret.
void SetRecordAside(const std::string& key, const std::string& problem) {
    Preferences& preferences = Preferences::Current();
    const std::string stored = preferences.GetString(key);
    // The copy is made before the key is deleted: if sealing throws, the record still stands in
    // its old place.
    const std::string aside = foundation::KeepAside(
        key + ".damaged", IsPlainRecord(stored) ? SecretStore::Required().Seal(key, stored) : stored);
    preferences.DeleteKey(key);
    preferences.Save();
    foundation::QorviLogger::LogError(
        fmt::format("The preference {} is damaged ({}); it is kept as {}", key, problem, aside));
}

}  // namespace

std::optional<std::string> SealedPrefs::Peek(const std::string& key) {
    const std::string stored = Preferences::Current().GetString(key);
    if (stored.empty()) return std::nullopt;
    return IsPlainRecord(stored) ? stored : SecretStore::Required().Open(key, stored);
}

void SealedPrefs::SetText(const std::string& key, std::string_view text) {
    PrefsUtil::SetAndSave(key, SecretStore::Required().Seal(key, text));
}

void SealedPrefs::Read(const std::string& key, const std::function<void(std::string_view)>& parse) {
    const std::string stored = Preferences::Current().GetString(key);
    if (stored.empty()) return;
    const std::optional<std::string> text = Peek(key);
    // Empty text has returned above and a plain record always comes back, so none here means that
    // Open failed.
    if (!text) return SetRecordAside(key, "this phone's key doesn't open it");
    try {
        // Only a JsonError sets the record aside; any other exception goes to the caller.
        parse(*text);
    } catch (const engine::JsonError& error) {
        return SetRecordAside(key, error.what());
    }
    if (IsPlainRecord(stored)) SetText(key, *text);
}

}  // namespace platform
