#pragma once

#include <set>
#include <string>
#include <string_view>

namespace engine {

// Things that were asked for and don't exist. The console hears of each of them once; the game goes on.
class MissingNames {
public:
    // `kind` is what is looked for: "sprite", "sound".
    explicit MissingNames(std::string kind) : kind(std::move(kind)) {}

    void Report(std::string_view name);

private:
    std::string kind;
    std::set<std::string, std::less<>> reported;
};

}  // namespace engine
