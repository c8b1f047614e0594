/*
 * Provides the stock animations for dialogue roots: fading a curtain, scaling a character and
 * typing a text. The first two are tweens that complete at once when the token is cancelled.
 * Typing shows a growing part of the text, one step a frame, and uses the two tag helpers to step
 * over markup and to build the unseen rest.
 */
#include "game/meta/tutorials/dialogue/dialogue_object_root.h"

#include "engine/core/tasks/waits.h"
#include "engine/graphics/text_signs.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/ui/image.h"

#include <algorithm>

namespace game::dialogue {

using namespace engine;

// Where the next sign begins that can be seen.
static size_t SkipTags(std::string_view text, size_t position) {
    // Loops because tags may follow one another, as in "<b><i>a". A "<" that is never closed
    // counts as an ordinary sign.
    while (position < text.size() && text[position] == '<') {
        const size_t end = text.find('>', position);
        if (end == std::string_view::npos) break;
        position = end + 1;
    }
    return position;
}

// A colour among them would show what is to stay unseen.
static std::string WithoutTags(std::string_view text) {
    constexpr std::string_view space = "&nbsp;";
    std::string cleanText;
    for (size_t at = SkipTags(text, 0); at < text.size(); at = SkipTags(text, at)) {
        // Dropped like a tag, so "<b>a&nbsp;b</b>" becomes "ab", and a rest of such spaces alone
        // counts as empty.
        if (text.substr(at).starts_with(space)) {
            at += space.size();
        } else {
            cleanText += text[at++];
        }
    }
    return cleanText;
}

Task<> DialogueObjectRoot::BackgroundAnimation(Image& curtain, CancellationToken token) {
    co_await TintTo(curtain, {0, 0, 0, 0}, backgroundSeconds).OrComplete(token);
}

Task<> DialogueObjectRoot::CharacterAnimation(Image& character, Vec3 scale, CancellationToken token) {
    co_await ScaleTo(character.Object(), scale, characterSeconds).OrComplete(token);
}

Task<> DialogueObjectRoot::TextAnimation(TextLabel& textMesh, std::string text, CancellationToken token,
                                         float textSpeed, bool fixText) {
    return AnimationUtility::TextAnimation(textMesh, std::move(text), std::move(token), textSpeed, fixText);
}

Task<> AnimationUtility::TextAnimation(TextLabel& textMesh, std::string text, CancellationToken token,
                                       float textSpeed, bool fixText) {
    // The clock only ends a typing whose frames are very slow; the pace is that of the frames.
    const double timePerCharacter = 0.05 / std::max(0.001f, textSpeed);
    // At speed 1 a text of 20 bytes, tags included, has a limit of 1.0; a frame of 0.02 seconds
    // adds 0.001, so it takes about 1000 frames to reach it.
    const double duration = timePerCharacter * static_cast<double>(text.size());
    size_t characterIndex = 0;
    for (double timer = 0; timer < duration; timer += timePerCharacter * FrameLoop::Current().DeltaTime()) {
        // Moves on by a whole sign, which may be several bytes, so the text is never cut within
        // one.
        characterIndex = EndOfSign(text, SkipTags(text, characterIndex));
        const std::string rest = WithoutTags(std::string_view(text).substr(characterIndex));
        // The last sign is left to the final SetText, which also brings any closing tags.
        if (rest.empty()) break;
        textMesh.SetText(text.substr(0, characterIndex) +
                         (fixText ? "<color=#00000000>" + rest + "</color>" : ""));
        co_await FrameAfterThis();
        if (token.IsCancelled()) break;
    }
    // Reached however the loop ends, and directly for an empty text, whose duration is 0.
    textMesh.SetText(std::move(text));
}

}  // namespace game::dialogue
