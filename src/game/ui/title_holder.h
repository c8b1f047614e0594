#pragma once

#include "engine/scene/component.h"

#include <string>

namespace engine {
class TextLabel;
}

namespace game {

// The title of a popup: a free text, or a level's number.
class TitleHolder : public engine::Component {
public:
    void SetTitle(std::string title);
    // Levels count from 0 here, and from 1 on the screen.
    void UpdateLevelIndexText(int levelIndex);
    // With `updateKey` the level is also recorded as tried, or as cleared; see PlayerInfo.
    virtual void UpdateLevelTitle(int levelIndex, bool isClear, bool updateKey);

    void Describe(engine::Fields& fields) override;

protected:
    engine::TextLabel& LevelIndexText() const { return *levelIndexText; }

private:
    engine::TextLabel* levelIndexText = nullptr;
};

}  // namespace game
