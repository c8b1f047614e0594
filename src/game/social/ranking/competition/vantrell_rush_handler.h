#pragma once

#include "engine/scene/component.h"

#include <functional>

namespace engine {
class LayoutRect;
}
namespace services::vantrell {
class IVantrellUser;
}

namespace game {

class VantrellRushTableView;

enum class VantrellRushState { None, Loading, Connected, Disconnected };

// What stands above the handler. It hears only of changes.
class IVantrellRushStateListener {
public:
    virtual ~IVantrellRushStateListener() = default;
    virtual void OnChangeRushState(VantrellRushState state) = 0;
};

// Loads a group's table into the view, one load at a time. A load that has failed is not tried again.
class VantrellRushHandler final : public engine::Component {
public:
    // Once the event has ended, the list leaves room for a button.
    void Init(const services::vantrell::IVantrellUser* user);
    VantrellRushState State() const { return state; }

    void Redraw();
    // One load, to be run as a routine of the handler. The callback comes at its end, with or without
    // success.
    engine::Task<> UpdateList(VantrellRushTableView& view, std::function<void()> onPostUpdateCallback = {});
    // The rows stay.
    void Abandon();
    void ScrollToItem(int index);

    void Describe(engine::Fields& fields) override;

private:
    void SetState(VantrellRushState newState);

    engine::LayoutRect* myRect = nullptr;
    VantrellRushTableView* tableView = nullptr;

    const services::vantrell::IVantrellUser* vantrellUser = nullptr;
    VantrellRushState state = VantrellRushState::None;
};

// The marks of a list that loads, and of one that could not.
class VantrellRushStateIndicator final : public engine::Component {
public:
    void Init() { ChangeState(VantrellRushState::Loading); }
    void ChangeState(VantrellRushState state);

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* loading = nullptr;
    engine::SceneObject* disconnected = nullptr;
};

}  // namespace game
