#pragma once

namespace platform {

// Tells the player that what he earns isn't stored safely: once in a run, and again when it gets worse. What
// the disk has refused is stored as soon as there is room.
class StorageAlert {
public:
    static void BeforeSceneLoad();
    // For who has just refused something because it couldn't be stored.
    static void ShowAgain();
};

}  // namespace platform
