#include "platform/cloud_save/choose.h"

#include "platform/cloud_save/open_difference.h"
#include "platform/cloud_save/shared_copy.h"

namespace platform::imprinta {

using Choice = ResolveDataConflictResult;

Choice Choose(const DataObjects& phone, const ServerCopy& cloud, const std::optional<std::string>& givenUp) {
    const SyncState& state = SyncState::Instance();
    const IDataConflictResolver& resolver = *state.dataConflictResolver;
    const TextCopy phoneTexts(phone);
    if (SharedCopy::IsOwn(cloud.data) || SharedCopy::WasSetBack(cloud.lastUpdatedAt) ||
        OpenDifference::KeepsPhones(cloud))
        return Choice::SelectClient;
    if (!resolver.IsReadable(cloud.data)) return Choice::Error;
    if (givenUp == phoneTexts.played) return Choice::SelectServer;
    // Who has kept the phone's over a copy that was played on since is to see that one first. Where he has
    // done the very same in both, such as claim the day's gift, there is nothing to choose.
    const bool mayFollow = (!SharedCopy::HasPlayedOn(phoneTexts) && !OpenDifference::HasKeptPhones()) ||
                           TextCopy(cloud.data).played == phoneTexts.played;
    if (mayFollow && resolver.MayTakeUnasked(phone, cloud.data)) return Choice::SelectServer;
    // What has come there by itself, such as lives, is nothing to choose for.
    if (!SharedCopy::HasPlayedOn(TextCopy(cloud.data))) return Choice::SelectClient;
    // Played on here and there, two copies may differ in more than he is shown: the pass, for one.
    const bool isHarmless =
        !SharedCopy::WasPlayedOnElsewhere(cloud.data) && IsEqual(state.target, phone, cloud.data);
    return isHarmless ? Choice::SelectClient : Choice::None;
}

}  // namespace platform::imprinta
