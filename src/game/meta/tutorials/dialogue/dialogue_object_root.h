#pragma once

#include "engine/core/tasks/cancellation.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

#include <string>

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game::dialogue {

// The few things on the screen that one kind of command drives. It shows and hides them by their objects,
// which therefore stand below its own.
class DialogueObjectRoot : public engine::Component {
public:
    static constexpr double backgroundSeconds = 0.5, characterSeconds = 0.2;

    // Empty and hidden.
    virtual void Init() = 0;
    virtual void Sleep() { Init(); }

    // For older roots. Unlike those of the built-in ones, these jump to their end when they are cut short.
    virtual engine::Task<> BackgroundAnimation(engine::Image& curtain, engine::CancellationToken token);
    virtual engine::Task<> CharacterAnimation(engine::Image& character, engine::Vec3 scale,
                                              engine::CancellationToken token);
    virtual engine::Task<> TextAnimation(engine::TextLabel& textMesh, std::string text,
                                         engine::CancellationToken token, float textSpeed, bool fixText);
};

struct AnimationUtility {
    // Types a sign a frame, each together with the tags before it. With `fixText` the rest is there unseen,
    // so that the lines don't shift. Cut short, it shows the whole text in the next frame.
    static engine::Task<> TextAnimation(engine::TextLabel& textMesh, std::string text,
                                        engine::CancellationToken token, float textSpeed, bool fixText);
};

}  // namespace game::dialogue
