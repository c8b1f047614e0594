#pragma once

#include "platform/gifts/item_info.h"

#include <map>
#include <string>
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
    // The service tells by whose session each was claimed. Without it, a gift that this phone has claimed in
    // vain and another one with success is given on both.
    static void DropClaimedElsewhere(const std::map<std::string, std::string>& sessions);
};

}  // namespace platform::hollicot
