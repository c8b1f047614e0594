#pragma once

#include <string>
#include <vector>

namespace services::team {

// The requests for lives, by their ids, that the player is answering and has not been rewarded for. They are
// noted before the life is sent, so that the next start knows of them.
class OpenHelps {
public:
    static std::vector<std::string> Load();
    static void Add(const std::string& requestId);
    // False when it was rewarded before.
    static bool Remove(const std::string& requestId);
    static void Clear();
};

}  // namespace services::team
