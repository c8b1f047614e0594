/*
 * Looks a name up without adding it; an unknown name gives null.
 */
#include "foundation/scene/white_board.h"

namespace foundation {

engine::SceneObject* WhiteBoard::Read(const std::string& name) const {
    const auto found = boards.find(name);
    return found == boards.end() ? nullptr : found->second.Get();
}

}  // namespace foundation
