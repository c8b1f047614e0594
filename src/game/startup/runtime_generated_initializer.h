#pragma once

namespace game {

// The composition root: where the modules, which know only interfaces, are given the game's own parts. The
// program calls each moment once, in this order. None waits or shows anything.
class RuntimeGeneratedInitializer {
public:
    // Before anybody has read a preference: they are wiped here after an account's deletion.
    static void SubsystemRegistration();
    // Where levels are read from, action events, converters, resolvers, bridges, and all who listen to the
    // account.
    static void AfterAssembliesLoaded();
    // Senders and module contexts. The account starts, beside all that follows.
    static void BeforeSceneLoad();
    // The back ends of bundles and store updates.
    static void AfterSceneLoad();
};

}  // namespace game
