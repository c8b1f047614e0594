#include "board/model/controller/creator.h"
#include "board/setup/framework_game.h"

namespace board {

void FrameworkGame::AddPaths() {
    AddTemplate<CreatorPiece>(creatorEntities);
}

}  // namespace board
