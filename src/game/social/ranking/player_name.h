#pragma once

#include <string>

namespace game {

// What the player is called in every ranking.
class PlayerName {
public:
    static constexpr const char* TempNameKey = "MARQUEL_TEMPLATE_TEMP_NAME";

    // The name that the team service knows, or else the one that he has chosen, or else the temporary one.
    static std::string MyName();
    // Made and saved when it is first asked for.
    static std::string TempMyName();
    // "User004521"
    static std::string CreateTempMyName();
};

}  // namespace game
