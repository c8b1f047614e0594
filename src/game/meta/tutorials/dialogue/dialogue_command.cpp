/*
 * Implements the built-in commands of dialogue scripts as plain functions, each wrapped in a
 * stateless object that the manager finds by the row's command text. Execute packs manager,
 * handler, row and token into one RowInPlay, and the function picks its view roots and texts from
 * the row's values by position. Most commands first reset the kinds of roots that would be in
 * their way, then drive their own. The returned task tells the manager when the row has been
 * played.
 */
#include "game/meta/tutorials/dialogue/dialogue_command.h"

#include "engine/core/tasks/waits.h"
#include "game/meta/tutorials/dialogue/dialogue_manager.h"
#include "game/meta/tutorials/dialogue/dialogue_object_handler.h"
#include "game/meta/tutorials/dialogue/picture_roots.h"
#include "game/meta/tutorials/dialogue/text_roots.h"

namespace game::dialogue {
namespace {

using engine::Task;

// A row that is being played.
struct RowInPlay {
    // The root that the value at that position names.
    template <typename Root>
    Root& RootAt(size_t position, const char* defaultName) const {
        // An empty value picks the default root, but the value has to be there: a row that is too
        // short throws.
        return handler.RequireObjectRoot<Root>(dialogue.Value(position), defaultName);
    }
    const std::string& operator[](size_t position) const { return dialogue.Value(position); }

    // Manager, handler and row are only referred to, so they must outlive the task; the token is
    // the row's own copy.
    DialogueManager& manager;
    IDialogueObjectHandler& handler;
    const Dialogue& dialogue;
    engine::CancellationToken token;
};

class BuiltInCommand final : public IDialogueCommand {
public:
    using Steps = Task<> (*)(RowInPlay);

    explicit BuiltInCommand(Steps steps) : steps(steps) {}

    Task<> Execute(DialogueManager& manager, IDialogueObjectHandler& handler, const Dialogue& dialogue,
                   engine::CancellationToken token) const override {
        // The function takes the row by value, so a coroutine keeps it in its own frame after this
        // call has returned.
        return steps({manager, handler, dialogue, std::move(token)});
    }

private:
    Steps steps;
};

Task<> BackgroundOnly(RowInPlay row) {
    auto& background = row.RootAt<BackgroundRoot>(0, "Background_1");
    // The image is loaded before the background is shown, and the token can't cut the loading
    // short, as it isn't passed on.
    co_await background.LoadImage(row[1]);
    co_await background.ShowBackground(row.token);
}

// Clears the other speaking roots and then does the same as BackgroundOnly, which gets its own
// copy of the row.
Task<> Background(RowInPlay row) {
    row.handler.InitObjectRoots<NarrationRoot, CharacterRoot, SentenceRoot, NameRoot>();
    return BackgroundOnly(row);
}

Task<> Narration(RowInPlay row) {
    row.handler.InitObjectRoots<CharacterRoot, SentenceRoot, NameRoot>();
    return row.RootAt<NarrationRoot>(0, "Narration_1").ShowNarration(row[1], row.token);
}

// Sets up name and sentence box for both talk commands from values 0 to 3: name root, name,
// sentence root, text. The text is left to the caller, who decides when it starts.
SentenceRoot& OpenSentence(const RowInPlay& row) {
    row.RootAt<NameRoot>(0, "Name_1").SetName(row[1]);
    auto& sentence = row.RootAt<SentenceRoot>(2, "Sentence_1");
    sentence.SetSentence();
    return sentence;
}

// Its root and its sprite are the values from that position on.
Task<> BringCharacter(const RowInPlay& row, size_t position) {
    // Must stay a plain function: ShowCharacter's row is gone once its task is returned, so a
    // coroutine here would be left with a dead reference.
    auto& character = row.RootAt<CharacterRoot>(position, "Character_1");
    character.SetCharacter(row[position + 1]);
    return character.ShowCharacter(row.token);
}

Task<> Talk(RowInPlay row) {
    row.handler.InitObjectRoots<NarrationRoot>();
    // Put to sleep rather than reset, which differs only for roots that override Sleep.
    row.handler.SleepObjectRoots<NameRoot, SentenceRoot, CharacterRoot>();
    SentenceRoot& sentence = OpenSentence(row);
    // The character comes in first, from values 4 and 5, and the sentence follows. Both share the
    // row's token, so one tap cuts short the two of them.
    co_await BringCharacter(row, 4);
    co_await sentence.ShowSentence(row[3], row.token);
}

Task<> TalkOnly(RowInPlay row) {
    // Leaves characters and narration as they are, so it needs only the first four values.
    return OpenSentence(row).ShowSentence(row[3], row.token);
}

Task<> ShowCharacter(RowInPlay row) {
    return BringCharacter(row, 0);
}

Task<> HideCharacter(RowInPlay row) {
    return row.RootAt<CharacterRoot>(0, "Character_1").HideCharacter(row.token);
}

Task<> Tutorial(RowInPlay row) {
    row.handler.InitObjectRoots<TutorialBoxRoot, MaskRoot, HandRoot>();
    row.RootAt<TutorialRoot>(0, "Tutorial_1").SetTutorial(row[1], row[2]);
    // Nothing is left to wait for, so the task is empty; the player's tap is awaited by the
    // manager after the row.
    return {};
}

Task<> CharacterTutorial(RowInPlay row) {
    row.handler.InitObjectRoots<TutorialBoxRoot, MaskRoot, HandRoot>();
    row.RootAt<CharacterTutorialRoot>(0, "CharacterTutorial_1").SetTutorial(row[1], row[2], row[3]);
    return {};
}

Task<> SetCurtain(RowInPlay row) {
    row.handler.InitObjectRoots<CurtainRoot>();
    // Only the exact text "on" draws it; anything else, such as "On" or an empty value, counts as
    // off.
    row.RootAt<CurtainRoot>(0, "Curtain_1").SetCurtain(row[1] == "on");
    return {};
}

Task<> SetMask(RowInPlay row) {
    row.handler.InitObjectRoots<MaskRoot>();
    return row.RootAt<MaskRoot>(0, "Mask_1").SetMask(row[1], row[2]);
}

Task<> SetHand(RowInPlay row) {
    row.handler.InitObjectRoots<HandRoot>();
    row.RootAt<HandRoot>(0, "Hand_1").SetHand(row[1]);
    return {};
}

Task<> InputInfo(RowInPlay row) {
    // A row without values passes an empty text, which leaves the expected inputs unchanged. They
    // apply to the next wait, which is this row's own unless it goes on by itself.
    row.manager.SetInputInfos(row.dialogue.values.empty() ? "" : row[0]);
    co_await engine::FrameAfterThis();
}

}  // namespace

CommandList BuiltInCommands() {
    // A script's command must match one of these names exactly, upper and lower case included.
    constexpr std::pair<const char*, BuiltInCommand::Steps> all[] = {{"Background", Background},
                                                                     {"BackgroundOnly", BackgroundOnly},
                                                                     {"Narration", Narration},
                                                                     {"Talk", Talk},
                                                                     {"TalkOnly", TalkOnly},
                                                                     {"ShowCharacter", ShowCharacter},
                                                                     {"HideCharacter", HideCharacter},
                                                                     {"Tutorial", Tutorial},
                                                                     {"CharacterTutorial", CharacterTutorial},
                                                                     {"SetCurtain", SetCurtain},
                                                                     {"SetMask", SetMask},
                                                                     {"SetHand", SetHand},
                                                                     {"InputInfo", InputInfo}};
    CommandList commands;
    for (const auto& [name, steps] : all)
        commands[name] = std::make_shared<BuiltInCommand>(steps);
    return commands;
}

}  // namespace game::dialogue
