#include "platform/cloud_save/open_difference.h"

#include "platform/account/ostrane_helper.h"
#include "platform/utilities/prefs_util.h"

namespace platform::imprinta {
namespace {

constexpr const char* differenceKey = "IMPRINTA_DIFFERENCE";
// What earlier builds stored: a flag, without account and choice.
constexpr const char* unsettledKey = "IMPRINTA_UNSETTLED";

struct Difference {
    void Fields(engine::JsonFields& fields) {
        fields("userId", userId);
        fields("keptOver", keptOver);
        fields("played", played);
    }

    std::string userId;
    // The time of the copy that the player gives up, and a digest of what he had done in it. Empty: he hasn't
    // chosen to.
    std::string keptOver, played;
};

std::string CurrentUser() {
    return OstraneHelper::UserId().value_or("");
}

std::optional<Difference> StoredDifference() {
    if (PrefsUtil::GetBool(unsettledKey)) return Difference{.userId = CurrentUser()};
    const auto stored = PrefsUtil::GetObject<Difference>(differenceKey);
    return stored && stored->userId == CurrentUser() ? stored : std::nullopt;
}

void Store(const Difference& difference) {
    const engine::Preferences::Batch oneWrite;
    engine::Preferences::Current().DeleteKey(unsettledKey);
    PrefsUtil::SetObject(differenceKey, difference);
}

}  // namespace

bool OpenDifference::Exists() {
    return StoredDifference().has_value();
}

void OpenDifference::Note() {
    if (!Exists()) Store({.userId = CurrentUser()});
}

void OpenDifference::Close() {
    const engine::Preferences::Batch oneWrite;
    engine::Preferences::Current().DeleteKey(unsettledKey);
    engine::Preferences::Current().DeleteKey(differenceKey);
}

void OpenDifference::KeepPhones(const ServerCopy& givenUp) {
    Store({CurrentUser(), givenUp.lastUpdatedAt, TextCopy(givenUp.data).played});
}

bool OpenDifference::KeepsPhones(const ServerCopy& cloud) {
    const std::optional<Difference> stored = StoredDifference();
    return stored && !stored->keptOver.empty() &&
           (stored->keptOver == cloud.lastUpdatedAt || stored->played == TextCopy(cloud.data).played);
}

bool OpenDifference::HasKeptPhones() {
    const std::optional<Difference> stored = StoredDifference();
    return stored && !stored->keptOver.empty();
}

}  // namespace platform::imprinta
