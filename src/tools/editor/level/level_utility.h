#pragma once

#include <memory>

namespace board {
class IGameInitializer;
}

namespace tools {

class EditGameController;

// A size outside the limits of a level throws.
namespace LevelUtility {

// The blank level that a design starts from.
std::unique_ptr<EditGameController> MakeDefault(std::shared_ptr<const board::IGameInitializer> game,
                                                int width, int height);

enum class ResizeOption {
    AddLeft,
    RemoveLeft,
    AddRight,
    RemoveRight,
    AddTop,
    RemoveTop,
    AddBottom,
    RemoveBottom
};

// These give the level in another size and leave their source alone. One that cuts through a large piece
// throws.

// The top row stays that of the creators.
std::unique_ptr<EditGameController> Resize(ResizeOption option, EditGameController& source);
// Rows come and go at the bottom, columns at the right.
std::unique_ptr<EditGameController> Resize(int width, int height, EditGameController& source);

}  // namespace LevelUtility
}  // namespace tools
