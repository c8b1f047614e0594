#pragma once

#include "engine/core/json/json_value.h"

#include <string>
#include <string_view>
#include <vector>

// A level that loads is played for some moves, without a screen.
namespace fuzz {

// The shipped ones, as the places "level NUMBER".
engine::JsonValue LevelTexts();
// Checks and builds the level that the first edit names.
void PlayEditedLevel(std::string_view edits);

std::vector<std::string> LevelRecords();
void PlayLevelRecord(std::string_view bytes);

}  // namespace fuzz
