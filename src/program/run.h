#pragma once

#include "program/options.h"

#include <functional>
#include <string>
#include <vector>

namespace program {

class Program;

// A program from its arguments to its exit code. The known options fill `options`.
int Run(const std::vector<std::string>& arguments, const std::vector<Option>& known, const Options& options,
        const std::function<void(Program&)>& openFirstScreen);

}  // namespace program
