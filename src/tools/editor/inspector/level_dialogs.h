#pragma once

#include "engine/core/tasks/task.h"

#include <filesystem>
#include <functional>
#include <string>

namespace tools {

enum class DialogAnswer;

// What the editor asks and tells its designer about levels and their files.
namespace LevelDialogs {

engine::Task<DialogAnswer> AskToSave(std::string file);
engine::Task<bool> Confirm(std::string question);

void TellOfMissing(const std::filesystem::path& file);
void TellOfDamaged(const std::filesystem::path& file, std::string_view why);
void TellOfLeftOut(const std::string& items);
// False, with a dialog, when the step throws.
bool TryOrTell(const std::function<void()>& step);

}  // namespace LevelDialogs
}  // namespace tools
