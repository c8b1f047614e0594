#include "services/team/facade/open_helps.h"

#include "platform/utilities/prefs_util.h"

#include <algorithm>

namespace services::team {

static constexpr const char* openHelpsKey = "QorviTroupel_OpenHelps_Key";

std::vector<std::string> OpenHelps::Load() {
    using Ids = std::vector<std::string>;
    return platform::PrefsUtil::GetObject<Ids>(openHelpsKey).value_or(Ids());
}

void OpenHelps::Add(const std::string& requestId) {
    std::vector<std::string> ids = Load();
    if (std::ranges::count(ids, requestId) > 0) return;
    ids.push_back(requestId);
    const engine::Preferences::Batch oneWrite;
    platform::PrefsUtil::SetObject(openHelpsKey, ids);
}

bool OpenHelps::Remove(const std::string& requestId) {
    std::vector<std::string> ids = Load();
    if (std::erase(ids, requestId) == 0) return false;
    const engine::Preferences::Batch oneWrite;
    platform::PrefsUtil::SetObject(openHelpsKey, ids);
    return true;
}

void OpenHelps::Clear() {
    if (Load().empty()) return;
    const engine::Preferences::Batch oneWrite;
    engine::Preferences::Current().DeleteKey(openHelpsKey);
}

}  // namespace services::team
