/*
 * Takes a program from its arguments to an exit code: 2 for a mistaken option, 1 for a standard
 * exception, otherwise 0. Run builds the Program and gives it to Play, which opens the first
 * screen and then returns, runs the loop or follows a script from standard input. Play reports a
 * failure and throws it on; Run prints it after the Program has ended.
 */
#include "program/run.h"

#include "engine/core/application.h"
#include "engine/core/frame_loop.h"
#include "engine/core/tasks/unhandled_errors.h"
#include "program/drive/script.h"
#include "program/program.h"

#include <exception>
#include <iostream>

namespace program {
namespace {

// A failure is reported here, while the program and its crash reports are still there.
void Play(Program& program, const Options& options, const std::function<void(Program&)>& openFirstScreen) {
    try {
        openFirstScreen(program);
        // Checked first, so an unattended program ends here even if it is also driven.
        if (options.isUnattended) return;
        if (!options.isDriven) return program.Loop().Run();
        FollowScript(program, std::cin, std::cout, options.bridge);
        engine::Application::Quit();
    } catch (...) {
        engine::UnhandledErrors::Report(std::current_exception());
        throw;
    }
}

}  // namespace

int Run(const std::vector<std::string>& arguments, const std::vector<Option>& known, const Options& options,
        const std::function<void(Program&)>& openFirstScreen) {
    // This fills `options` through `known`, so nothing may read them earlier.
    if (const auto mistake = ReadOptions(arguments, known)) {
        // At the end, where a terminal still shows it.
        std::cerr << Usage(known) << '\n' << *mistake << '\n';
        return 2;
    }
    if (options.help) {
        std::cout << Usage(known);
        return 0;
    }
    engine::UnhandledErrors::ReportOnTerminate();
    try {
        Program program(options);
        Play(program, options, openFirstScreen);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}

}  // namespace program
