/*
 * Starts the testers' program: one TesterOptions object, owned by main, is filled by the option
 * table and read when the first screen opens.
 */
#include "engine/core/application.h"
#include "program/dev/tester_options.h"
#include "program/run.h"

int main(int count, char** arguments) {
    engine::Application::SetEditor(true);
    program::TesterOptions options;
    return program::Run({arguments + 1, arguments + count}, program::OptionsOf(options), options,
                        [&](program::Program& started) { program::OpenFirstScreen(started, options); });
}
