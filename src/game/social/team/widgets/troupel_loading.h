#pragma once

#include "engine/scene/component.h"

namespace game::troupel {

// Shows its indicator while neither of the two panels is on.
class TroupelLoading final : public engine::Component {
public:
    void WhenEnabled() override { StartRoutine(Loading()); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Loading();

    engine::SceneObject *goLoading = nullptr, *goSolo = nullptr, *goGroup = nullptr;
};

}  // namespace game::troupel
