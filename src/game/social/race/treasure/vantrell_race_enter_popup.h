#pragma once

#include "game/social/race/service/vantrell_race_data.h"
#include "ui/popup/popup_curtain_holder.h"
#include "ui/popup/popup_handler.h"

namespace engine {
class Button;
class TextLabel;
}  // namespace engine

namespace game {

class VantrellRaceTimer;

// Joins the race, or says that it is closed. It is opened with a SharedRaceData; a player who is racing or
// has a reward waiting is handed on to the progress popup.
class VantrellRaceEnterPopup final : public ui::PopupHandler, public ui::ICurtainClickListener {
public:
    void OnWillEnter(const ui::AnyValue& param) override;
    bool Interactable() const { return !connecting; }
    void OnClickQuit();
    void OnClickCurtain() override;

    void Describe(engine::Fields& fields) override;

private:
    static engine::Task<> HandOver(SharedRaceData data);
    void SetData(const SharedRaceData& data);
    void ShowView(std::string description, const char* caption, std::function<void()> onConfirm);
    void ShowOpen(std::string description);
    void ShowClose();
    engine::Task<> ShowCloseAsync();
    void ShowConnecting(bool connect);
    void OnClickStartButton();
    static engine::Task<SharedRaceData> Join();
    engine::Task<> OnClickStartAsync();

    engine::SceneObject* body = nullptr;
    VantrellRaceTimer* timer = nullptr;
    engine::TextLabel* descriptionLabel = nullptr;
    engine::SceneObject* buffering = nullptr;
    engine::Button* confirmButton = nullptr;
    engine::TextLabel* confirmButtonLabel = nullptr;
    bool connecting = false;
};

}  // namespace game
