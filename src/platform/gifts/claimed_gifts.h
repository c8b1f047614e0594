#pragma once

#include "platform/gifts/item_info.h"

#include <vector>

namespace platform::hollicot {

// An account's gifts, noted before they are claimed. The service forgets them as it agrees, so after a stop
// or a lost reply only this note knows of them.
class ClaimedGifts {
public:
    // False when the phone can't store the note: then they must not be claimed.
    static bool Note(const std::vector<ItemInfo>& gifts);
    // Takes them off the note, for the caller to give within the same Preferences::Batch. Those that still
    // wait at the service were not claimed after all, and will be offered again.
    static std::vector<ItemInfo> Take(const std::vector<ItemInfo>& waiting);
    // The service has refused the claim: another phone may have them.
    static void Drop(const std::vector<ItemInfo>& gifts);
};

}  // namespace platform::hollicot
