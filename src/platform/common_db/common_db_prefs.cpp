/*
 * Holds the player's one record in memory, loads it from the preferences and stores it there as
 * JSON text. Reading and writing values goes through DataSet, which loads the record when there is
 * none yet. A save writes everything to the device, but tells its listeners only about the changed
 * keys. Replacing the record tells another set of listeners and leaves the stored text alone.
 */
#include "platform/common_db/common_db_prefs.h"

#include "engine/core/preferences.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/settings/keep_aside.h"
#include "platform/backend_config/config_manager.h"
#include "platform/core/module_guard.h"
#include "platform/http/json_validator.h"

#include <fmt/format.h>

namespace platform::common_db {
namespace {

using engine::Preferences;

// The environment counts only once Init has set it, and dataSet is empty until then.
struct OwnRecord : foundation::Singleton<OwnRecord> {
    Environment environment = Environment::Staging;
    std::optional<CommonDBData> dataSet;
    bool isReady = false;
    Handlers<void()> onReplaceData;
    Handlers<void(const UpdateRequest&)> onSave;
};

// No stored text is the normal first start and gives an empty record. Damaged text of either sort
// ends in a JsonError, which Init catches.
CommonDBData ReadStoredCopy(const std::string& text) {
    if (text.empty()) return {};
    if (!JsonValidator::Validate(text)) throw engine::JsonError("it is no whole JSON object");
    return engine::FromJsonText<CommonDBData>(text);
}

}  // namespace

CommonDBData& CommonDBPrefs::DataSet() {
    // Init leaves a record behind even when the stored text is damaged, so the access below is
    // valid.
    if (!OwnRecord::Instance().dataSet) Init(ConfigManager::TargetEnvironment());
    return *OwnRecord::Instance().dataSet;
}

void CommonDBPrefs::Init(Environment environment) {
    OwnRecord& record = OwnRecord::Instance();
    // Must come before SaveKey, which builds the key from it; otherwise the text would be read
    // under the previous environment's key.
    record.environment = environment;
    const std::string text = Preferences::Current().GetString(SaveKey());
    try {
        record.dataSet = ReadStoredCopy(text);
    } catch (const engine::JsonError& error) {
        // Reading throws before the assignment, so a record loaded earlier is still whole. An
        // empty one is made only if there was none.
        if (!record.dataSet) record.dataSet.emplace();
        const std::string aside = foundation::KeepAside(SaveKey() + ".damaged", text);
        foundation::QorviLogger::LogError(
            fmt::format("The preference {} is damaged, and kept as {}: {}", SaveKey(), aside, error.what()));
    }
}

std::string CommonDBPrefs::SaveKey() {
    return "CommonDBPrefs_" + EnvironmentsString::From(OwnRecord::Instance().environment);
}

void CommonDBPrefs::Save() {
    // First, since loading it chooses the environment and so the key.
    CommonDBData& data = DataSet();
    Preferences::Current().SetString(SaveKey(), engine::ToJsonText(data));
    Preferences::Current().Save();
    const UpdateRequest request = GetUpdateRequestFromDirty();
    // The order matters on both sides. The request is built from the marks, so they can't go
    // sooner; and a listener's sending that fails marks its keys again, which clearing after the
    // call could wipe out.
    ClearDirty();
    ModuleGuard("CommonDBPrefs.OnSave", [&] { OnSave().Call(request); });
}

bool CommonDBPrefs::IsReady() {
    return OwnRecord::Instance().isReady;
}

Handlers<void()>& CommonDBPrefs::OnReplaceData() {
    return OwnRecord::Instance().onReplaceData;
}

Handlers<void(const UpdateRequest&)>& CommonDBPrefs::OnSave() {
    return OwnRecord::Instance().onSave;
}

void CommonDBPrefs::SetReady() {
    OwnRecord::Instance().isReady = true;
}

ReplaceRequest CommonDBPrefs::ToReplaceRequest() {
    const CommonDBData& data = DataSet();
    // Hands over the maps themselves, not copies, so a value set before the request becomes text
    // is sent too.
    return {{data.IntData(), data.FloatData(), data.StringData()}};
}

void CommonDBPrefs::ReplaceDataSet(const std::optional<Common>& common) {
    CommonDBData data;
    data.Replace(common);
    ReplaceDataSet(std::move(data));
}

void CommonDBPrefs::ReplaceDataSet(CommonDBData data) {
    // Assigned into the existing object, so references from DataSet stay valid but show the new
    // content. The handlers run afterwards and therefore read the new values.
    DataSet() = std::move(data);
    ModuleGuard("CommonDBPrefs.OnReplaceData", [] { OnReplaceData().Call(); });
}

}  // namespace platform::common_db
