#pragma once

#include "foundation/diagnostics/singleton.h"

namespace game {

class CustomNormalPiece;

enum class SeasonPassMissionType { NormalPiece };

// The place for missions in a season. There are none: nothing calls it, and it counts nothing.
class SeasonPassController : public foundation::Singleton<SeasonPassController> {
public:
    void AddPlayCount() {}
    void CheckAddProgress(const CustomNormalPiece& /*normalPiece*/, int /*matchCount*/) {}
};

}  // namespace game
