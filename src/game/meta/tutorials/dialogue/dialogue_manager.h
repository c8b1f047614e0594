#pragma once

#include "engine/core/json/json_record.h"
#include "game/meta/tutorials/dialogue/dialogue.h"
#include "game/meta/tutorials/dialogue/dialogue_command.h"

#include <optional>

namespace game::dialogue {

// Plays a script row by row, and waits for the player's tap after each row that doesn't go on by itself.
//
//     manager.LoadJson("GalleryDialogue");
//     co_await manager.ShowDialogue(stage);
//
// Manager and handler must outlive that task. A mistake in a row ends the script, and the task fails with a
// text that names script and row.
class DialogueManager {
public:
    // For all scripts from now on, each in place of one of the same name.
    static void InitCommandList(const CommandList& newCommandList);
    // The pause between rows in auto mode.
    static int MillisecondsDelay();
    static void SetMillisecondsDelay(int milliseconds);

    // From assets/tables. When it throws, the script that was there stays.
    template <std::derived_from<Dialogue> Row = Dialogue>
    void LoadJson(const std::string& fileName) {
        try {
            Load(engine::FromJsonText<std::vector<Row>>(ReadScript(fileName)), fileName);
        } catch (const std::exception& error) {
            throw std::runtime_error(fileName + ": " + error.what());
        }
    }
    template <std::derived_from<Dialogue> Row = Dialogue>
    void Load(std::vector<Row> rows, std::string name = "the script") {
        dialogues.emplace();
        for (Row& row : rows)
            dialogues->push_back(std::make_shared<const Row>(std::move(row)));
        scriptName = std::move(name);
    }

    // Uses the script up. Afterwards, however it has ended, the manager is as new.
    engine::Task<> ShowDialogue(IDialogueObjectHandler& handler);
    bool IsActive() const { return isActive; }
    // For reports.
    std::string NameOfCurrentRow() const;

    // The player's tap. One that reports inputs counts only when the expected ones are among them.
    void Next(const std::optional<std::vector<int>>& reported = std::nullopt);
    // Ends the script after the current row.
    void AllSkip();
    bool IsAuto() const { return isAuto; }
    void SetAuto(bool isValue) { isAuto = isValue; }
    // Numbers between commas, expected until the next wait is over. An empty text changes nothing.
    void SetInputInfos(std::string_view numbers);

private:
    static std::string ReadScript(const std::string& fileName);

    engine::Task<> PlayRows(IDialogueObjectHandler& handler);
    engine::Task<> TaskCommand(IDialogueObjectHandler& handler, const Dialogue& row);
    engine::Task<> TaskDelay();
    engine::CancellationToken BeginStep();
    void CutStepShort();
    bool CheckInputInfo(const std::vector<int>& reported) const;

    std::optional<std::vector<std::shared_ptr<const Dialogue>>> dialogues;
    std::string scriptName;
    size_t rowIndex = 0;
    std::shared_ptr<engine::CancellationSource> cancellationTokenSource;
    std::vector<int> inputInfos;
    bool isSkipable = false;
    bool isAllSkip = false;
    bool isAuto = false;
    bool isActive = false;
};

}  // namespace game::dialogue
