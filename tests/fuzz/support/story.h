#pragma once

#include "support/chapters.h"
#include "support/edits.h"

#include <filesystem>

namespace fuzz {

// Plays the chapters on the whole game, each on the data that the one before has left. The first call for a
// chapter plays it, and those before it, as they are; that is kept for the rest of the process.
class Story {
public:
    // Plays it once more, with these edits of what is stored and of what the servers answer. Then it kills
    // the game and starts it again. Throws a Finding when that takes no input, or has lost something.
    static void Play(const Chapter& chapter, const Edits& edits);

    // The chapter's places, with what stood there. Beside the network's: "stored KEY" for a preference, and
    // "cached KEY" for a leaderboard's file.
    static const engine::JsonValue& SampleOf(const Chapter& chapter);
    // The data folder, as the chapter has left it.
    static std::filesystem::path FolderAfter(const Chapter& chapter);
};

}  // namespace fuzz
