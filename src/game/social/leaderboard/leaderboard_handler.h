#pragma once

#include "engine/scene/scene_object.h"
#include "game/social/leaderboard/double_buffering_object.h"
#include "game/social/leaderboard/leaderboard_table_view.h"

#include <functional>
#include <optional>

namespace engine {
class Image;
}

namespace game {

enum class LeaderboardState { None, Loading, Connected, Disconnected };

// What stands above the handler.
class ILeaderboardStateListener {
public:
    virtual ~ILeaderboardStateListener() = default;
    virtual void OnChangeLeaderboardState(LeaderboardState state) = 0;
};

class LeaderboardHandlerBase : public engine::Component {
public:
    virtual void Activate();
    virtual void Deactivate();
    virtual void Redraw(Group, SubGroup) {}
    virtual void Abandon() = 0;
};

// Loads one list at a time. One that has to be fetched passes through Loading; one from the cache replaces
// the former without it. Its object must stay on while the tables are hidden, or its update would end.
class LeaderboardHandler final : public LeaderboardHandlerBase {
public:
    static constexpr size_t MaxCount = 1000;

    // Both drop the update that is under way.
    void Redraw(Group groupType, SubGroup subGroupType) override;
    void Abandon() override;
    void ScrollToItem(int idx) { FrontBuffer().ScrollToItem(idx); }

    LeaderboardState State() const { return state; }
    LeaderboardTableView& FrontBuffer() { return BufferObject().FrontBuffer(); }
    LeaderboardTableView& BackBuffer() { return BufferObject().BackBuffer(); }

    void Describe(engine::Fields& fields) override;

private:
    DoubleBufferingObject<LeaderboardTableView>& BufferObject();
    void SetState(LeaderboardState newState);
    engine::Task<> UpdateList(LeaderboardTableView* targetBuffer, Group groupType, SubGroup subGroupType,
                              std::function<void()> onPostUpdateCallback = {});

    LeaderboardTableView* firstTable = nullptr;
    LeaderboardTableView* secondTable = nullptr;
    std::optional<DoubleBufferingObject<LeaderboardTableView>> bufferObject;
    LeaderboardState state = LeaderboardState::None;
};

class LeaderboardStateIndicator final : public engine::Component {
public:
    void Init() { ChangeState(LeaderboardState::None); }
    void ChangeState(LeaderboardState state);
    void ShowDisconnected() { ChangeState(LeaderboardState::Disconnected); }
    bool IsDisconnected() const { return disconnected->IsSwitchedOn(); }

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* loading = nullptr;
    engine::SceneObject* disconnected = nullptr;
    engine::Image* picture = nullptr;  // of the latter
};

}  // namespace game
