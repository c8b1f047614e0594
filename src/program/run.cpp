#include "program/run.h"

#include "engine/core/application.h"
#include "program/drive/script.h"
#include "program/program.h"

#include <exception>
#include <iostream>

namespace program {

int Run(const std::vector<std::string>& arguments, const std::vector<Option>& known, const Options& options,
        const std::function<void(Program&)>& openFirstScreen) {
    if (const auto mistake = ReadOptions(arguments, known)) {
        std::cerr << *mistake << '\n' << Usage(known);
        return 2;
    }
    if (options.help) {
        std::cout << Usage(known);
        return 0;
    }
    try {
        Program program(options);
        openFirstScreen(program);
        if (options.isDriven) {
            FollowScript(program, std::cin, std::cout);
            engine::Application::Quit();
        } else {
            program.Loop().Run();
        }
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}

}  // namespace program
