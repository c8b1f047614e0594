/*
 * Puts the words of a dialogue into their labels: names and tutorial boxes at once, narration and
 * sentences letter by letter through TypingRoot::Type. Init empties the labels and hides the
 * pictures behind or beside them. A sentence takes two calls, SetSentence to open the box and
 * ShowSentence to fill it. Where a base class has fields of its own, the derived Describe calls
 * the base first so that both sets are registered.
 */
#include "game/meta/tutorials/dialogue/text_roots.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/meta/tutorials/dialogue/dialogue.h"
#include "resources/cache/sprite_cache_helper.h"

namespace game::dialogue {

using namespace engine;

void NameRoot::SetName(const std::string& name) {
    // The background is optional, hence the check. An empty name hides it, so no bare plate is
    // left.
    if (imageBackground) imageBackground->Object().SetActive(!name.empty());
    textName->SetText(name);
}

void NameRoot::Describe(Fields& fields) {
    fields.Add("imageBackground", imageBackground).Add("textName", textName);
}

// -- typed texts

Task<> TypingRoot::Type(TextLabel& label, std::string text, CancellationToken token) const {
    // This is no coroutine: the caller gets the animation's own task and awaits that.
    return AnimationUtility::TextAnimation(label, std::move(text), std::move(token), textSpeed, fixText);
}

void TypingRoot::Describe(Fields& fields) {
    fields.Add("textSpeed", textSpeed).Add("fixText", fixText);
}

void NarrationRoot::Init() {
    textNarration->SetText("");
}

Task<> NarrationRoot::ShowNarration(std::string narration, CancellationToken token) {
    return Type(*textNarration, std::move(narration), std::move(token));
}

void NarrationRoot::Describe(Fields& fields) {
    TypingRoot::Describe(fields);
    fields.Add("textNarration", textNarration);
}

void SentenceRoot::Init() {
    imageBackground->Object().SetActive(false);
    textSentence->SetText("");
}

void SentenceRoot::SetSentence() {
    imageBackground->Object().SetActive(true);
    // Clears the sentence before, which would otherwise be seen until the typing begins.
    textSentence->SetText("");
}

// This doesn't switch the background on, so SetSentence has to come first.
Task<> SentenceRoot::ShowSentence(std::string sentence, CancellationToken token) {
    return Type(*textSentence, std::move(sentence), std::move(token));
}

void SentenceRoot::Describe(Fields& fields) {
    TypingRoot::Describe(fields);
    fields.Add("imageBackground", imageBackground).Add("textSentence", textSentence);
}

// -- boxes

void TutorialBoxRoot::Init() {
    imageBackground->Object().SetActive(false);
    textSentence->SetText("");
}

void TutorialBoxRoot::ShowBox(const std::string& position, const std::string& sentence) {
    // The root's own object is moved, not the image, and the position is relative to its parent.
    Object().SetLocalPosition({ParsePosition(position), 0});
    imageBackground->Object().SetActive(true);
    textSentence->SetText(sentence);
}

void TutorialBoxRoot::Describe(Fields& fields) {
    fields.Add("imageBackground", imageBackground).Add("textSentence", textSentence);
}

void CharacterTutorialRoot::Init() {
    // The base hides the box and empties its text, which leaves just the character to hide here.
    TutorialBoxRoot::Init();
    imageCharacter->Object().SetActive(false);
}

void CharacterTutorialRoot::SetTutorial(const std::string& position, const std::string& spriteName,
                                        const std::string& sentence) {
    ShowBox(position, sentence);
    imageCharacter->Object().SetActive(true);
    imageCharacter->SetSprite(resources::SpriteCacheHelper::Get(spriteName));
}

void CharacterTutorialRoot::Describe(Fields& fields) {
    TutorialBoxRoot::Describe(fields);
    fields.Add("imageCharacter", imageCharacter);
}

}  // namespace game::dialogue
