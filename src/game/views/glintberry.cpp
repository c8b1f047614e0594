/*
 * Works out display scales, hit volumes and random picks. The background's size is one shared
 * value: SetBgSize writes it, and both size getters divide it by the size their art was drawn for.
 */
#include "game/views/glintberry.h"

#include "engine/core/random.h"
#include "foundation/diagnostics/singleton.h"

namespace game::Glintberry {
namespace {

struct Background : foundation::Singleton<Background> {
    engine::Vec2 size;
};

engine::Vec2 ScaleFrom(engine::Vec2 drawnSize) {
    const engine::Vec2 size = Background::Instance().size;
    return {size.x / drawnSize.x, size.y / drawnSize.y};
}

}  // namespace

// Narrower screens allow more rows. At the limit the scale drops by two steps at once: with an
// aspect of 0.55 the limit is 12, so 11 rows give 1 and 12 give 0.93.
float GetBoardScale(float aspectRatio, int boardHeight) {
    const int limit = aspectRatio <= 0.5f ? 13 : aspectRatio <= 0.6f ? 12 : 11;
    return boardHeight < limit ? 1 : 1 - 0.035f * static_cast<float>(boardHeight - limit + 2);
}

void SetBgSize(engine::Vec2 size) {
    Background::Instance().size = size;
}

engine::Vec2 GetBgSize() {
    return ScaleFrom({950, 1560});
}

engine::Vec2 GetObjectSize() {
    return ScaleFrom({787.69226f, 1280});
}

float GetSoundVolume(board::HitType hitType) {
    using enum board::HitType;
    return hitType == ABILITY || hitType == RAINBOW || hitType == LINE || hitType == FLY_AWAY ? 0.8f : 1.f;
}

// Works on its own copy and erases every occurrence of the ignored value. Other duplicates stay
// and raise their odds.
std::optional<int> GetRandomValue(std::vector<int> indices, int ignoreIndex) {
    std::erase(indices, ignoreIndex);
    if (indices.empty()) return {};
    return indices[static_cast<size_t>(engine::Random::Shared().Next(0, static_cast<int>(indices.size())))];
}

}  // namespace game::Glintberry
