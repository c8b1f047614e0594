#include "program/options.h"

#include <cstdio>

namespace game {

const char* const usage =
    "./play [OPTIONS]\n"
    "  --gallery [PAGE]         the developers' pages: what the engine can show\n"
    "  --level NUMBER           begin with that level in place of the next one\n"
    "  --seed NUMBER            the same cubes each time\n"
    "  --size WIDTHxHEIGHT      of the window, in pixels (720x1280)\n"
    "  --screenshot FILE.png    draw without a window, save a picture and end\n"
    "  --at SECONDS             when to take it, in the game's time (0.5); several times for several "
    "pictures\n"
    "  --tap X,Y@SECONDS        touch the screen there and then; (0, 0) is its middle, y grows upwards\n";

std::optional<Options> ReadOptions(const std::vector<std::string>& arguments) {
    Options options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string& argument = arguments[i];
        const bool hasValue = i + 1 < arguments.size() && !arguments[i + 1].starts_with("--");
        if (argument == "--help") {
            options.help = true;
            continue;
        }
        if (argument == "--gallery") {
            options.gallery = true;
            if (hasValue) options.galleryPage = arguments[++i];
            continue;
        }
        if (!hasValue) return std::nullopt;
        const char* value = arguments[++i].c_str();
        Options::Tap tap;
        if (argument == "--screenshot") {
            options.screenshot = value;
        } else if (argument == "--level") {
            if (std::sscanf(value, "%d", &options.level) != 1 || options.level < 1) return std::nullopt;
        } else if (argument == "--seed") {
            if (std::sscanf(value, "%d", &options.seed) != 1) return std::nullopt;
        } else if (argument == "--size") {
            if (std::sscanf(value, "%dx%d", &options.width, &options.height) != 2) return std::nullopt;
            if (options.width <= 0 || options.height <= 0) return std::nullopt;
        } else if (argument == "--at") {
            options.at.emplace_back();
            if (std::sscanf(value, "%lf", &options.at.back()) != 1) return std::nullopt;
        } else if (argument == "--tap") {
            if (std::sscanf(value, "%f,%f@%lf", &tap.position.x, &tap.position.y, &tap.at) != 3)
                return std::nullopt;
            options.taps.push_back(tap);
        } else {
            return std::nullopt;
        }
    }
    if (options.at.empty()) options.at.push_back(0.5);
    return options;
}

}  // namespace game
