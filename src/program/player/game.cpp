/*
 * Starts the player's game: the arguments go to Run, whose Program then opens the game.
 */
#include "program/program.h"
#include "program/run.h"

int main(int count, char** arguments) {
    program::Options options;
    return program::Run({arguments + 1, arguments + count}, program::OptionsOf(options), options,
                        [](program::Program& started) { started.OpenGame(); });
}
