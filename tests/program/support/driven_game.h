#pragma once

#include "program/drive/driver.h"
#include "program/program.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace program {

// The real game in a test, as `./play --drive` has it, with the same options. Seed and date are fixed unless
// they are among them, and levels have no tutorials without "--tutorials". What a hand could not do throws,
// and so fails the test. It begins when the first page enters or the phone asks something; with
// --first-prompts, before the splash's first frame.
class DrivenGame : public Driver {
public:
    // Called before the first frame.
    using Preparation = std::function<void(Program& program)>;

    explicit DrivenGame(const std::vector<std::string>& arguments = {}, const Preparation& prepare = {});

    Program& Running() { return *running; }
    backend::Backend& Servers() { return running->Servers(); }

    bool Shows(std::string_view text) { return Look().Shows(text); }
    bool Offers(std::string_view button) { return Look().FindButton(button) != nullptr; }
    // Of the game's own popups; empty without one.
    static std::string TopPopup();

    void PressAndWait(std::string_view button, double seconds = 1);
    // Until it is on top, and takes touches.
    void AwaitPopup(const std::string& name);
    // Leaves the picture in screens/ of the build folder, for the eye.
    void SaveScreen(std::string_view name);

private:
    explicit DrivenGame(std::unique_ptr<Program> started) : Driver(*started), running(std::move(started)) {}

    std::unique_ptr<Program> running;
};

}  // namespace program
