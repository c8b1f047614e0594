#include "services/team/facade/open_entry.h"

#include "platform/utilities/prefs_util.h"

namespace services::team {

static constexpr const char* openEntryKey = "QorviTroupel_OpenEntry_Key";

void OpenEntry::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    fields("enteredFrom", enteredFrom);
}

std::optional<OpenEntry> OpenEntry::Load() {
    return platform::PrefsUtil::GetObject<OpenEntry>(openEntryKey);
}

void OpenEntry::Store(const OpenEntry& entry) {
    const engine::Preferences::Batch oneWrite;
    platform::PrefsUtil::SetObject(openEntryKey, entry);
}

void OpenEntry::Forget() {
    const engine::Preferences::Batch oneWrite;
    engine::Preferences::Current().DeleteKey(openEntryKey);
}

}  // namespace services::team
