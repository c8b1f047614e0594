#pragma once

#include "platform/cloud_save/client_data.h"

namespace platform::imprinta {

// What the cloud is known to hold of the player's records, stored as digests. Which ones it lacks follows
// from that and from the records themselves: nobody has to remember a change, and a kill loses none.
class SharedCopy {
public:
    // It holds these records by now, and may hold others.
    static void Note(const TextCopy& records);
    // It holds these and no others. One that a phone with another version has sent may lack some.
    static void NoteWhole(const TextCopy& copy);
    // Before the phone goes on in an account that has a game of its own.
    static void Forget();
    // Those of the device that it doesn't hold.
    static TextCopy FindLacked(TextCopy device);

    // Before records are sent: the service may take them although no reply says so.
    static void NoteAttempt(const TextCopy& records);
    // All that the cloud holds came from this device. Nobody else has changed it since.
    static bool IsOwn(const DataObjects& serverData);
    // It was set back, as by a restored database: nobody has written there since it was last confirmed to
    // this device, and yet it may hold something else.
    static bool WasSetBack(const std::string& serverLastUpdatedAt);

    // The player has changed something on another device since the copies were one.
    static bool WasPlayedOnElsewhere(const DataObjects& serverData);
    // The player has changed something on this device that the cloud may lack.
    static bool HasPlayedOn(const TextCopy& device);
    // The phone's account was made in that one's place, and its game went on: a backup came without its keys.
    // Gives what he had done in that one's copy by then.
    static std::optional<std::string> PlayedInFormerAccount(const std::string& userId);
    // Once a run, before he can do anything: an update may read the same records otherwise. Where the former
    // build's last look had found nothing new, nothing is new.
    static void ReadAnewAfterUpdate(const ClientData& device);
    // To be told of each change: it keeps the time of his last one.
    static void NotePlaying(const TextCopy& device);
    // Of the device's copy, as the service writes times. "NONE" when neither is known.
    static std::string LastChangedAt(const TextCopy& device);
};

}  // namespace platform::imprinta
