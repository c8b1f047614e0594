/*
 * Runs a loaded script: ShowDialogue prepares the handler, PlayRows goes through the rows, and for
 * each one TaskCommand executes the command and TaskDelay waits for the player or the auto pause.
 * Each of these two steps gets a fresh cancellation source, which Next and AllSkip cancel to end
 * it early. Commands and the auto pause are shared by all managers, while the other state belongs
 * to one script and is reset after it. A script has to be loaded before each showing.
 */
#include "game/meta/tutorials/dialogue/dialogue_manager.h"

#include "engine/core/resources.h"
#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/tutorials/dialogue/dialogue_object_handler.h"

#include <algorithm>

#include <fmt/format.h>

namespace game::dialogue {

using namespace engine;

namespace {

// Starts with the built-in commands, so a game only adds or replaces some.
struct DialogueSettings : foundation::Singleton<DialogueSettings> {
    CommandList commandList = BuiltInCommands();
    int millisecondsDelay = 1000;
};

}  // namespace

void DialogueManager::InitCommandList(const CommandList& newCommandList) {
    for (const auto& [name, command] : newCommandList)
        DialogueSettings::Instance().commandList[name] = command;
}

int DialogueManager::MillisecondsDelay() {
    return DialogueSettings::Instance().millisecondsDelay;
}

void DialogueManager::SetMillisecondsDelay(int milliseconds) {
    DialogueSettings::Instance().millisecondsDelay = milliseconds;
}

std::string DialogueManager::ReadScript(const std::string& fileName) {
    if (auto text = Resources::LoadText(fileName)) return std::move(*text);
    throw std::runtime_error("there is no such script");
}

std::string DialogueManager::NameOfCurrentRow() const {
    // Counted from 1 for people: rowIndex 0 is row 1.
    return fmt::format("{}, row {}", scriptName, rowIndex + 1);
}

// -- playing

Task<> DialogueManager::ShowDialogue(IDialogueObjectHandler& handler) {
    isActive = true;
    handler.Init();
    Task<> playing = PlayRows(handler);
    std::exception_ptr failure;
    try {
        co_await playing;
    } catch (...) {
        // Held back so that the handler is released and the manager reset on failure too. The
        // reset also switches auto mode off and drops the script.
        failure = std::current_exception();
    }
    handler.Release();
    *this = {};
    if (failure) std::rethrow_exception(failure);
}

Task<> DialogueManager::PlayRows(IDialogueObjectHandler& handler) {
    // Thrown inside the task, so ShowDialogue still cleans up.
    if (!dialogues) throw std::logic_error("no script is loaded");
    // A command may load another.
    const auto rows = *dialogues;
    for (rowIndex = 0; rowIndex < rows.size(); ++rowIndex) {
        const Dialogue& row = *rows[rowIndex];
        // While the command runs, the row itself decides whether a tap counts; in the wait after
        // it, a tap always can.
        isSkipable = row.isSkipable;
        co_await TaskCommand(handler, row);
        if (!isAllSkip && !row.isAutoNext) {
            isSkipable = true;
            co_await TaskDelay();
            // Cleared only after a wait, so inputs set by a row that goes on by itself last until
            // a later row waits.
            inputInfos.clear();
        }
        if (isAllSkip) break;
    }
}

Task<> DialogueManager::TaskCommand(IDialogueObjectHandler& handler, const Dialogue& row) {
    const CancellationToken token = BeginStep();
    const CommandList& commandList = DialogueSettings::Instance().commandList;
    try {
        const auto found = commandList.find(row.command);
        if (found == commandList.end()) throw std::runtime_error("there is no such command");
        // A copy, which keeps the command alive if InitCommandList replaces it while it runs.
        const std::shared_ptr<const IDialogueCommand> command = found->second;
        co_await command->Execute(*this, handler, row, token);
    } catch (const TaskCancelled&) {
        // Cancelled by the player, the row has simply ended. Any other cancellation goes on as it
        // is, without the row's name.
        if (!token.IsCancelled()) throw;
    } catch (const std::exception& error) {
        throw std::runtime_error(
            fmt::format(R"({}, "{}": {})", NameOfCurrentRow(), row.command, error.what()));
    }
}

Task<> DialogueManager::TaskDelay() {
    const CancellationToken token = BeginStep();
    if (!isAuto) {
        // Switching auto mode on ends this wait at once, without the pause.
        co_await WaitUntil([&] { return token.IsCancelled() || isAuto; });
        co_return;
    }
    try {
        co_await Delay(MillisecondsDelay() / 1000.0, token);
    } catch (const TaskCancelled&) {
        // The player was quicker.
    }
}

CancellationToken DialogueManager::BeginStep() {
    // A new source for each step, so a tap that ended the last one doesn't cut the next.
    cancellationTokenSource = std::make_shared<CancellationSource>();
    return cancellationTokenSource->Token();
}

// -- the player

void DialogueManager::Next(const std::optional<std::vector<int>>& reported) {
    // A tap that reports nothing passes whatever inputs are expected.
    if (isSkipable && (!reported || CheckInputInfo(*reported))) CutStepShort();
}

void DialogueManager::AllSkip() {
    // Set before the cancel, since the script may go on within that call and has to see it. Unlike
    // Next, this ignores isSkipable.
    isAllSkip = true;
    CutStepShort();
}

void DialogueManager::CutStepShort() {
    // Kept, for the next step may begin within the call.
    if (const std::shared_ptr<CancellationSource> source = cancellationTokenSource) source->Cancel();
}

void DialogueManager::SetInputInfos(std::string_view numbers) {
    if (!numbers.empty()) inputInfos = ParseNumbers(numbers);
}

bool DialogueManager::CheckInputInfo(const std::vector<int>& reported) const {
    const auto isExpected = [this](int input) { return std::ranges::count(inputInfos, input) > 0; };
    // With nothing expected both sides are 0, so any report passes.
    return std::ranges::count_if(reported, isExpected) == std::ssize(inputInfos);
}

}  // namespace game::dialogue
