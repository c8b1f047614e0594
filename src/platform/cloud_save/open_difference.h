#pragma once

#include "platform/cloud_save/sync_state.h"

namespace platform::imprinta {

// What is stored from the moment a sync finds that the account's copy in the cloud differs, until the two are
// one again. Uploads are held meanwhile, in later runs too: this phone may be the registered one, and would
// overwrite what the player hasn't given up.
class OpenDifference {
public:
    static bool Exists();
    static void Note();
    static void Close();

    // The player keeps the phone's copy. That stands until the cloud has it, or until the one that he gives
    // up has been played on; a timer that moves there makes no difference.
    static void KeepPhones(const ServerCopy& givenUp);
    static bool KeepsPhones(const ServerCopy& cloud);
    // He has kept it once, whether or not that still stands.
    static bool HasKeptPhones();
};

}  // namespace platform::imprinta
