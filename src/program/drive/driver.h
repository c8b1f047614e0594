#pragma once

#include "engine/graphics/geometry.h"
#include "program/drive/sight.h"
#include "program/program.h"

#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace board {
class Tile;
}

namespace program {

// What a hand could not have done. Nothing has changed then.
struct DriveError : std::runtime_error {
    using runtime_error::runtime_error;
};

// A hand and an eye on a driven game, for scripts and for tests; it can do nothing that they can't. Time
// passes only inside its calls. Places are in design units: (0, 0) is the middle of the screen, y grows
// upwards.
class Driver {
public:
    explicit Driver(Program& program) : program(program) {}

    void Wait(double seconds);
    // False when it never held.
    bool WaitUntil(const std::function<bool()>& condition, double atMostSeconds = 60);

    void Tap(engine::Vec2 place);
    void Drag(engine::Vec2 from, engine::Vec2 to, double seconds = 0.3);
    void HoldRightButton(double seconds);
    // By the names of engine::Input.
    void Key(const std::string& name);
    void Type(std::string_view text);
    // A button by its text or its object's name. One that costs something has been read: it stands still, and
    // takes the tap.
    void Press(std::string_view label);
    // Nothing happens when it has gone before it could be read.
    void Press(const Sight::Button& button) { TryPress(button); }
    // Taps what a tutorial shows, or else what the game would hint at.
    void Move();
    // Taps a tile of the level, and waits until the board has come to rest or the level has ended.
    void Move(const board::Tile& tile);
    // The board is at rest, and has not been decided.
    static bool WaitsForMove();
    // To the background, and back after that time.
    void Away(double seconds);
    // How many frames the phone draws from now on. The hand goes on between them.
    void SetFrameRate(double perSecond);
    // The next frame takes so long.
    void Hang(double seconds);
    // How the servers misbehave from now on, as --fail has it; "none" ends all faults. Throws when the back
    // end runs alone.
    void Fault(const std::string& fault);
    // The player sets the phone's clock, as --device-clock has it, or its zone.
    void SetClock(const std::string& setting);
    void SetTimeZone(const std::string& name);
    // The phone is switched off and on. The caller ends the game.
    void Reboot() { program.Reboot(); }

    void Picture(const std::filesystem::path& file);
    Sight Look() { return Sight::Of(program); }

private:
    bool TryPress(const Sight::Button& button);
    void FollowTutorial();
    // It takes no taps right after a popup.
    void AwaitBoard();
    void AwaitRest();
    // The hand's time, with the frames that are due in it.
    void Pass(long ticks);
    void LetFrameLast(double seconds);
    void RequireOnScreen(engine::Vec2 place);

    Program& program;
};

}  // namespace program
