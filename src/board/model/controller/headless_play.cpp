/*
 * Steps a controller frame by frame until it wants a tap or the game is over, and folds a board
 * into one number for comparing plays. Start and Tap both finish in Settle, which alternates
 * IsAtRest and Advance.
 */
#include "board/model/controller/headless_play.h"

#include "engine/core/frame_loop.h"

namespace board {

bool HeadlessPlay::Start() {
    controller.StartGame();
    return Settle();
}

bool HeadlessPlay::Tap(Tile& tile) {
    return controller.HandleUserInput(tile.AsSpan()) && Settle();
}

bool HeadlessPlay::Settle() {
    constexpr int longestTurn = 10000;
    for (int frame = 0; frame < longestTurn; ++frame) {
        // Asked before each frame, so a board already at rest is not advanced.
        if (IsAtRest()) return true;
        Advance();
    }
    return false;
}

bool HeadlessPlay::IsAtRest() const {
    // A running task outweighs the state: even READY or a finished game is not rest while one is
    // pending.
    return !controller.HasRunningTasks() &&
           (HasEnded() || controller.GetCurrentStateIndex() == GameStateIndex::READY);
}

void HeadlessPlay::Advance() {
    // Most frames only let pieces fall and need no frame loop. Other states may wait for tasks of their own.
    const bool mayWait =
        controller.HasRunningTasks() || controller.GetCurrentStateIndex() != GameStateIndex::PLAY;
    // Tasks run before the update, so that it sees what they have finished.
    if (mayWait && engine::FrameLoop::HasCurrent()) engine::FrameLoop::Current().RunFrame();
    controller.Update();
}

uint64_t Checksum(const PlayGameController& controller) {
    uint64_t sum = 14695981039346656037ull;
    const auto add = [&](int64_t value) {
        sum = (sum ^ static_cast<uint64_t>(value)) * 1099511628211ull;
        // Multiplying carries differences only towards the high bits; the shift brings them down
        // again.
        sum ^= sum >> 29;
    };
    for (const Tile* tile : controller.Tiles()) {
        add(tile->Visible());
        for (const Entity* entity : tile->Entities()) {
            add(static_cast<int>(entity->Index()));
            add(entity->DisplayType());
            add(entity->GetColor().Value());
            if (const IDurability* const durable = entity->As<IDurability>()) add(durable->Durability());
        }
    }
    add(controller.AllowedMove());
    add(controller.Score());
    // Draws from a copy, so taking a checksum leaves the play's own sequence where it was.
    KestruneRandom next = controller.Random();
    add(next.Next(0, std::numeric_limits<int>::max()));
    return sum;
}

}  // namespace board
