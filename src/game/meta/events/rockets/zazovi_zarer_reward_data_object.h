#pragma once

#include "engine/scene/component.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class MissionRewardView;

// One mission in the column of the rockets' popup. It comes from the pool.
class ZazoviZarerRewardDataObject final : public engine::Component {
public:
    static constexpr const char* ItemName = "ZazoviZarerRewardDataObject";
    enum class State { Locked, Current, Finished };

    void Init(int index, State state);
    // The path down to the mission before it, and the stars along that.
    void SetWays(bool isWay1, bool isWay2);
    engine::SceneObject& GetSmallRewardChest() const;
    static void Release();

    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::SceneObject*> goWays;
    engine::Image* imageStarBg = nullptr;
    engine::SceneObject* goShine = nullptr;
    engine::TextLabel* textIndex = nullptr;
    engine::Image* imageBoardBg = nullptr;
    MissionRewardView* reward = nullptr;
    engine::SceneObject* goComplete = nullptr;
    engine::SceneObject* goLock = nullptr;
};

}  // namespace game
