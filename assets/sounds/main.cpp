// Synthesises the game's sounds into the folder that is given.

#include "sounds.h"

#include <cstdio>
#include <exception>
#include <future>

namespace {

void MakeAll(const std::filesystem::path& folder) {
    // The music takes longer than all the rest.
    auto home = std::async(std::launch::async, sounds::HomeMusic);
    auto level = std::async(std::launch::async, sounds::LevelMusic);
    auto all = sounds::Effects();
    for (const auto more : {sounds::BlockerEffects, sounds::LayerEffects}) {
        for (auto& sound : more())
            all.push_back(std::move(sound));
    }
    // get() waits for the worker and rethrows here whatever it threw, so a failed piece of music
    // ends the run before a file is written.
    all.push_back(home.get());
    all.push_back(level.get());
    // The folder is made only once every sound exists. Names become file names, so two sounds of
    // one name would end up in the same file.
    std::filesystem::create_directories(folder);
    for (auto& sound : all)
        sound.clip.Write(folder / (sound.name + ".wav"), sound.peak);
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 2) {
        std::fprintf(stderr, "usage: make_sounds FOLDER\n");
        return 2;
    }
    // Failures while making or writing sounds give 1; a wrong call gives 2.
    try {
        MakeAll(arguments[1]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "make_sounds: %s\n", error.what());
        return 1;
    }
    return 0;
}
