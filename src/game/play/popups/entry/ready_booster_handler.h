#pragma once

#include "engine/core/date_time.h"
#include "engine/graphics/sprite.h"
#include "game/meta/economy/boosters/booster_handler.h"

#include <optional>
#include <string>

namespace ui {
enum class MessageType;
}

namespace game {

// The button of a booster that a level can begin with. A tap chooses it or puts it back; nothing is spent
// before the level starts. While it is unlimited it chooses itself, and counts its time down.
class ReadyBoosterHandler final : public BoosterHandler {
public:
    enum class DRAW_TYPE { NONE = -1, AVAILABLE_COUNT, AVAILABLE_PLUS, SELECTED, LOCKED, INFINITE };

    DRAW_TYPE Status() const { return status; }
    game::Zone Zone() const { return zone; }
    bool IsBoosterSelected() const;
    // "120h", "05h 07m", "59:03"
    static std::string FormatRemainingTime(engine::TimeSpan remaining);

    void InitBooster(int newLevelIndex, game::Zone newZone, const Theme& theme) override;
    void Release() override { ToggleInfiniteTimer(false); }
    void OnClickBooster() override;

    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    void UpdateBoosterStatus() override;
    void UpdateBoosterSelection() override;

    bool IsUnlimited() const;
    bool IsUnlocked() const;
    void SelectWhileUnlimited();
    DRAW_TYPE ChooseStatus() const;
    engine::Task<> ClickReadyBooster();
    void ToggleToastMessage(ui::MessageType type) const;
    void ToggleInfiniteTimer(bool isOn);
    engine::Task<> CountDown();

    engine::TextLabel* unavailableCountText = nullptr;
    engine::SceneObject* unavailableCountBackground = nullptr;
    engine::Image* buttonBackground = nullptr;
    engine::SpriteRef readyNormalBackground, readySelectedBackground, readyLockedBackground;

    DRAW_TYPE status = DRAW_TYPE::NONE;
    std::optional<engine::RoutineId> countdown;
};

}  // namespace game
