#pragma once

#include "platform/backend_config/environment.h"
#include "platform/common_db/common_db_data.h"
#include "platform/core/handlers.h"

namespace platform::common_db {

// The player's own record, with a copy in the preferences for each environment. CommonDBHelper keeps it in
// step with the service. Main thread only.
class CommonDBPrefs {
public:
    // Loaded on first use. Its content may be replaced during any wait.
    static CommonDBData& DataSet();
    // Loads that environment's copy, and drops what wasn't saved. A damaged copy is kept aside under another
    // key and reported; the record then stays as it is.
    static void Init(Environment environment);
    static std::string SaveKey();
    // Stores the record, then tells OnSave which keys have changed, even when none has.
    static void Save();

    static bool HasKey(const std::string& key) { return DataSet().HasKey(key); }
    static int GetInt(const std::string& key, int defaultValue) {
        return DataSet().GetInt(key, defaultValue);
    }
    static float GetFloat(const std::string& key, float defaultValue) {
        return DataSet().GetFloat(key, defaultValue);
    }
    static std::string GetString(const std::string& key, const std::string& defaultValue) {
        return DataSet().GetString(key, defaultValue);
    }
    // In memory only, until Save.
    static void SetInt(const std::string& key, int value) { DataSet().SetInt(key, value); }
    static void SetFloat(const std::string& key, float value) { DataSet().SetFloat(key, value); }
    static void SetString(const std::string& key, const std::string& value) {
        DataSet().SetString(key, value);
    }

    // The run's first synchronisation has ended, well or not.
    static bool IsReady();
    static Handlers<void()>& OnReplaceData();
    static Handlers<void(const UpdateRequest&)>& OnSave();

    // The rest is for the synchronisation.
    static void SetReady();
    static UpdateRequest GetUpdateRequestFromDirty() { return DataSet().GetUpdateRequestFromDirty(); }
    static void ClearDirty() { DataSet().ClearDirty(); }
    // The next save sends these keys, with the values that they have then.
    static void RestoreDirty(const UpdateRequest& request) { DataSet().RestoreDirty(request); }
    static ReplaceRequest ToReplaceRequest();
    // The stored copy follows at the next save.
    static void ReplaceDataSet(const std::optional<Common>& common);
    static void ReplaceDataSet(CommonDBData data);
};

}  // namespace platform::common_db
