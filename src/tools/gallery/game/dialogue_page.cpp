/*
 * Plays a sample dialogue on its stage and lets taps drive it. One Tap starts the dialogue, moves
 * it on or replays it, depending on whether the manager says that one is active. The Auto and Skip
 * all buttons act on that same manager, which belongs to the player component on the stage object.
 */
#include "engine/ui/button.h"
#include "game/meta/tutorials/dialogue/dialogue_manager.h"
#include "game/meta/tutorials/dialogue/dialogue_object_handler.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

namespace tools {
namespace {

class DialoguePlayer final : public engine::Component {
public:
    explicit DialoguePlayer(game::dialogue::DialogueStage& stage) : stage(stage) {}

    // Or starts it again.
    void Tap() {
        if (manager.IsActive()) return manager.Next();
        // Loaded again for each run, replays included, and before ShowDialogue is called.
        manager.LoadJson("GalleryDialogue");
        StartRoutine(manager.ShowDialogue(stage));
    }
    void WhenStarted() override { Tap(); }

    game::dialogue::DialogueManager manager;

private:
    game::dialogue::DialogueStage& stage;
};

}  // namespace

void ShowDialogue(engine::SceneObject& page) {
    AddCaption(page, "Tap to play it again", {0, 0});
    engine::SceneObject& stage = AddTemplate(page, "GalleryDialogue", {0, 90});
    auto& player = stage.Add<DialoguePlayer>(*stage.Get<game::dialogue::DialogueStage>());
    game::dialogue::DialogueManager& manager = player.manager;
    OnClick(*stage.Get<engine::Button>(), [&player] { player.Tap(); });
    AddButtonPairs(page, -440,
                   {{"Auto", [&manager] { manager.SetAuto(!manager.IsAuto()); }}, {"Skip all", [&manager] {
                                                                                       // With no dialogue active the button does nothing.
                                                                                       if (manager.IsActive())
                                                                                           manager.AllSkip();
                                                                                   }}});
}

}  // namespace tools
