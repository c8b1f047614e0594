#pragma once

#include <memory>

namespace tools {

class EditGameController;

// Each gives the level in another size and leaves its source alone. A size outside the limits of a level, or
// one that cuts through a large piece, throws.
namespace LevelUtility {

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

// The top row stays that of the creators.
std::unique_ptr<EditGameController> Resize(ResizeOption option, EditGameController& source);
// Rows come and go at the bottom, columns at the right.
std::unique_ptr<EditGameController> Resize(int width, int height, EditGameController& source);

}  // namespace LevelUtility
}  // namespace tools
