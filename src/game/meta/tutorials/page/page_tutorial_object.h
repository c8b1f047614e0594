#pragma once

#include "game/meta/tutorials/dialogue/dialogue_manager.h"
#include "game/meta/tutorials/dialogue/dialogue_object_handler.h"

namespace game::page_tutorial {

// Lies over a page while its tutorial is played.
class PageTutorialObject final : public dialogue::DialogueStage {
public:
    // False when the script could not be played to its end, also when the object went with its page.
    engine::Task<bool> ShowDialogue(std::string fileName);
    bool IsPlaying() const { return manager.IsActive(); }
    void Next() { manager.Next(); }
    void AllSkip();

    void WhenStarted() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Play(std::string fileName);

    engine::Canvas* canvas = nullptr;
    dialogue::DialogueManager manager;
    bool hasReachedEnd = false;
};

}  // namespace game::page_tutorial
