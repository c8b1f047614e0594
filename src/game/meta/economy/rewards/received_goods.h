#pragma once

#include <string>
#include <vector>

namespace game {

// Which of the gifts and prizes that a service gives once the player has got, by their ids. A service whose
// state was set back offers them again: it is told that he has them, and nothing is paid. The list goes with
// the saved game that has the goods.
class ReceivedGoods {
public:
    // In the same Preferences::Batch as the goods.
    static void Note(const std::string& id);
    static bool Has(const std::string& id);

    // For the saved game's copies.
    static std::vector<std::string> All();
    static void Replace(std::vector<std::string> ids);
};

}  // namespace game
