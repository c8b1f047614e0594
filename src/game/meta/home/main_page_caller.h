#pragma once

#include "engine/scene/component.h"

namespace game {

// Opens the first page of the main scene: the first level for a new player, the main page for all others. A
// page that a tool has opened by then stays.
class MainPageCaller final : public engine::Component {
public:
    // In the frame in which the splash goes, so that none is empty.
    void CoverScreen();

    void WhenStarted() override { StartRoutine(OpenFirstPage()); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> OpenFirstPage();

    engine::SceneObject* transitionObject = nullptr;
};

}  // namespace game
