#pragma once

#include "board/model/controller/hit_result.h"
#include "engine/graphics/geometry.h"

#include <optional>
#include <vector>

// What screens ask about sizes and volumes. What the rules ask stands in game/board/pieces.
namespace game::Glintberry {

// How much a board is made smaller that has many rows for the screen. The aspect is width by height.
float GetBoardScale(float aspectRatio, int boardHeight);

// The background that fills the screen. Until it is known, both scales are 0.
void SetBgSize(engine::Vec2 size);
// By how much a background, and what stands before it, is scaled from the size that it was drawn for.
engine::Vec2 GetBgSize();
engine::Vec2 GetObjectSize();

// What a special piece hits sounds softer than what the player breaks: there is more of it.
float GetSoundVolume(board::HitType hitType);

// For pictures: any but the ignored one, such as the one shown last. None when there is no other.
std::optional<int> GetRandomValue(std::vector<int> indices, int ignoreIndex = -1);

}  // namespace game::Glintberry
