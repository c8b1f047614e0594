/*
 * Moves the corners of single characters up and down along half a sine wave. BounceAnimation walks
 * over the text and starts a BounceChar routine for each character that takes part, so hops
 * overlap: at the default speed one lasts about 0.31 seconds, while the next starts after 0.05.
 * Labels are held by handles and tested again after waits, since they may go in the meantime.
 */
#include "ui/effects/wave_text.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"

#include <cmath>
#include <numbers>

namespace ui {

using namespace engine;

namespace {

// Holds a character up for as long as it lives, so that a hop that is cut off leaves none in the air.
class CharacterLift {
public:
    CharacterLift(TextLabel& label, int index, float height)
        : label(label), index(index), height(height), arrangement(label.ArrangementCount()) {
        Move(height);
    }
    CharacterLift(const CharacterLift&) = delete;
    CharacterLift& operator=(const CharacterLift&) = delete;
    ~CharacterLift() {
        // Characters that were placed anew are down already.
        if (label && label->ArrangementCount() == arrangement) Move(-height);
    }

private:
    void Move(float by) {
        std::vector<TextCharacter>& characters = label->Characters();
        // The text may have become shorter since the hop began.
        if (index < 0 || index >= std::ssize(characters)) return;
        for (Vec2& corner : characters[index].corners)
            corner.y += by;
    }

    Handle<TextLabel> label;
    int index;
    float height;
    int arrangement;
};

}  // namespace

Task<> WaveText::BounceAnimation() {
    co_await Delay(startDelay);
    for (const Handle<TextLabel> label = targetText; label;) {
        for (int i = 0; label && i < std::ssize(label->Characters()); ++i) {
            // Characters that are passed over cost no waiting time.
            if (i < startIndex || i > endIndex || !label->Characters()[i].IsVisible()) continue;
            co_await Delay(charInterval);
            if (label) StartRoutine(BounceChar(i, bounceHeight, bounceSpeed));
        }
        // Reached even when no character hops, so each round of the outer loop has a wait in it.
        co_await Delay(bounceInterval);
    }
}

Task<> WaveText::BounceChar(int index, float height, float speed) {
    const Handle<TextLabel> label = targetText;
    // At a speed of 0 or less the timer would never reach pi.
    for (float timer = 0; label && speed > 0 && timer < std::numbers::pi_v<float>;) {
        timer += static_cast<float>(FrameLoop::Current().DeltaTime()) * speed;
        // Lives for one frame and takes its height back before the next is set, so heights don't
        // add up.
        const CharacterLift lift(*label, index, height * std::sin(timer));
        co_await FrameAfterThis();
    }
}

void WaveText::Describe(Fields& fields) {
    fields.Add("targetText", targetText)
        .Add("startIndex", startIndex)
        .Add("endIndex", endIndex)
        .Add("bounceHeight", bounceHeight)
        .Add("bounceSpeed", bounceSpeed)
        .Add("startDelay", startDelay)
        .Add("bounceInterval", bounceInterval)
        .Add("charInterval", charInterval);
}

}  // namespace ui
