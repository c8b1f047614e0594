/*
 * Holds one record in memory in front of the sealed preferences. The first Get loads it, Set
 * writes it through, and Reset removes it from both.
 */
#pragma once

#include "engine/core/preferences.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/sealed_prefs.h"

namespace platform {

// What a bridge remembers of its last sign-in. It throws as SealedPrefs does.
template <typename Record>
class StoredSignIn {
public:
    StoredSignIn(std::string key, std::string owner) : key(std::move(key)), owner(std::move(owner)) {}

    // The reference is to the cache itself, so it changes with a later Set or Reset.
    const std::optional<Record>& Get() const {
        if (!record) record = SealedPrefs::GetObject<Record>(key);
        return record;
    }
    void Set(const Record& newRecord) {
        // If sealing throws, the cache keeps the former record.
        SealedPrefs::SetObject(key, newRecord);
        record = newRecord;
    }
    void Reset() {
        foundation::QorviLogger::Log(owner + " :: Reset");
        // The cache must go too, or Get would still return the deleted record.
        record.reset();
        engine::Preferences& preferences = engine::Preferences::Current();
        if (!preferences.HasKey(key)) return;
        foundation::QorviLogger::Log("Remove " + owner + " Info");
        preferences.DeleteKey(key);
        preferences.Save();
    }

private:
    std::string key, owner;
    // Mutable so that the const Get can fill it.
    mutable std::optional<Record> record;
};

}  // namespace platform
