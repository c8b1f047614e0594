#pragma once

#include "game/ui/title_holder.h"

namespace game {

struct Theme;

// A level's title that also says when the level is a hard one. The parts that say so may be missing.
class ThemeTitleHolder final : public TitleHolder {
public:
    void UpdateLevelTitle(int levelIndex, bool isClear, bool updateKey) override;
    void SetupTheme(const Theme& theme);

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* goThemeTitle = nullptr;
    engine::TextLabel* themeTitleText = nullptr;
};

}  // namespace game
