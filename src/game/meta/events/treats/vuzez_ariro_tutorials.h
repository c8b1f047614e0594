#pragma once

#include "game/ui/widgets/popups/sequential_info_popup.h"

namespace engine {
class Animator;
}

namespace game {

class PlayPage;

class VuzezAriroInfoPopup final : public SequentialInfoPopup {
public:
    VuzezAriroInfoPopup() : SequentialInfoPopup("VuzezAriroInfoPopup") {}
};

// Points at the event popup's information button.
class VuzezAriroInfoTutorialPopup final : public ui::PopupHandler {
public:
    void OnWillEnter(const ui::AnyValue&) override;
    static void OnClickClose();

    void Describe(engine::Fields& fields) override;

private:
    engine::Animator* handAnimator = nullptr;
};

// Points at a cube with a treat. It is opened with the cube's place in the world.
class VuzezAriroPlayTutorialPopup final : public ui::BasePopupHandler {
public:
    VuzezAriroPlayTutorialPopup() : BasePopupHandler("VuzezAriroPlayTutorialPopup") {}

    // Shows it, if it is due, once the board rests with such a cube. A task of the play.
    static engine::Task<> CheckVuzezAriroPlayTutorial(PlayPage& page);

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* pointer = nullptr;
};

}  // namespace game
