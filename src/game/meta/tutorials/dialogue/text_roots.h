/*
 * Declares the roots that write into labels, in two families and a plain name plate. TypingRoot
 * gives narration and sentences a shared typing speed and a task to await, while TutorialBoxRoot
 * gives the two tutorial boxes a shared way to be placed and filled at once.
 */
#pragma once

#include "game/meta/tutorials/dialogue/dialogue_object_root.h"

// The view roots that show words.

namespace game::dialogue {

class NameRoot final : public DialogueObjectRoot {
public:
    // Going through SetName hides the background too, as for any empty name.
    void Init() override { SetName(""); }
    void SetName(const std::string& name);
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* imageBackground = nullptr;  // may be missing
    // Used without a check, so unlike the background it must be set before Init.
    engine::TextLabel* textName = nullptr;
};

// One whose text is typed.
class TypingRoot : public DialogueObjectRoot {
public:
    // An override has to call this one, or textSpeed and fixText aren't registered.
    void Describe(engine::Fields& fields) override;

protected:
    engine::Task<> Type(engine::TextLabel& label, std::string text, engine::CancellationToken token) const;

private:
    // Private, so derived roots use the two settings through Type and Describe.
    float textSpeed = 1;
    bool fixText = true;
};

class NarrationRoot final : public TypingRoot {
public:
    void Init() override;
    engine::Task<> ShowNarration(std::string narration, engine::CancellationToken token);
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* textNarration = nullptr;
};

class SentenceRoot final : public TypingRoot {
public:
    void Init() override;
    // An empty box.
    void SetSentence();
    engine::Task<> ShowSentence(std::string sentence, engine::CancellationToken token);
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* imageBackground = nullptr;
    engine::TextLabel* textSentence = nullptr;
};

// A box that is put anywhere, with its whole text at once.
class TutorialBoxRoot : public DialogueObjectRoot {
public:
    // An override that adds a picture calls this one too, or the box would stay open.
    void Init() override;
    void Describe(engine::Fields& fields) override;

protected:
    // Protected because the derived boxes offer it as SetTutorial, each with its own parameters.
    void ShowBox(const std::string& position, const std::string& sentence);

private:
    engine::Image* imageBackground = nullptr;
    engine::TextLabel* textSentence = nullptr;
};

class TutorialRoot final : public TutorialBoxRoot {
public:
    void SetTutorial(const std::string& position, const std::string& sentence) {
        ShowBox(position, sentence);
    }
};

class CharacterTutorialRoot final : public TutorialBoxRoot {
public:
    void Init() override;
    void SetTutorial(const std::string& position, const std::string& spriteName, const std::string& sentence);
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* imageCharacter = nullptr;
};

}  // namespace game::dialogue
