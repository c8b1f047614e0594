#include "services/team/facade/open_helps.h"

#include "platform/utilities/prefs_util.h"

namespace services::team {

static constexpr const char* openHelpsKey = "QorviTroupel_OpenHelps_Key";

std::vector<std::string> OpenHelps::Load() {
    using Ids = std::vector<std::string>;
    return platform::PrefsUtil::GetObject<Ids>(openHelpsKey).value_or(Ids());
}

void OpenHelps::Add(const std::string& requestId) {
    std::vector<std::string> ids = Load();
    ids.push_back(requestId);
    const engine::Preferences::Batch oneWrite;
    platform::PrefsUtil::SetObject(openHelpsKey, ids);
}

void OpenHelps::Remove(const std::string& requestId) {
    std::vector<std::string> ids = Load();
    std::erase(ids, requestId);
    const engine::Preferences::Batch oneWrite;
    platform::PrefsUtil::SetObject(openHelpsKey, ids);
}

void OpenHelps::Clear() {
    if (Load().empty()) return;
    const engine::Preferences::Batch oneWrite;
    engine::Preferences::Current().DeleteKey(openHelpsKey);
}

}  // namespace services::team
