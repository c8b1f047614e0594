/*
 * Lets a seeded random designer edit, undo, redo, save and change levels and folders for a hundred
 * steps, answering whatever the editor asks. Around each step the contents of both folders are
 * compared, and after a successful save the file is read back and compared with the open level.
 * The bookkeeping is done by the fixture; the test itself just draws the next step and checks it.
 */
#include "editor_stage.h"
#include "engine/core/random.h"
#include "foundation/scene/revokel_helper.h"
#include "tools/editor/popups/popup_utility.h"

namespace tools {
namespace {

using foundation::RevokelHelper;

// An evening of a designer who does anything in any order, on two folders. Whatever he does, a file changes
// only when he saves, it is the one that the screen names, and it holds what he saw.
class LongEditingTest : public EditorTest {
protected:
    using Files = std::map<std::filesystem::path, std::string>;

    LongEditingTest() {
        for (const int level : {1, 2, 3})
            Put(level, Shipped(20 + level));
        // Levels 2 and 3 are in both folders but with different contents, so a save into the wrong
        // folder shows. The gaps differ too, which makes changes of folder land on different
        // levels.
        for (const int level : {2, 3, 5})
            LevelFile::SaveLevelData(Shipped(50 + level), LevelFile::GetFilename(other.Path(), level));
        // The editor was opened by the base class before these files were written, so level 1 has
        // to be read again.
        Inspector().LoadLevel(Dialogs::Shown);
    }

    Files Disk() const {
        Files files;
        for (const auto& place : {folder.Path(), other.Path()}) {
            for (const auto& entry : std::filesystem::directory_iterator(place))
                files[entry.path()] = engine::ReadFile(entry.path()).value();
        }
        return files;
    }
    // Gives 0 to count - 1.
    int Draw(int count) { return random.Next(0, count); }
    engine::Vec2 AnyTile() { return At(Draw(Level().Width()), Draw(Level().Height())); }

    void Edit() {
        const auto& samples = Desk().Tool().Tools();
        Desk().Tool().SelectEntity(*samples[static_cast<size_t>(Draw(static_cast<int>(samples.size())))]);
        const engine::Vec2 place = AnyTile();
        switch (Draw(3)) {
            case 0:
                return RightClick(place);
            case 1:
                return game.Drag(place, AnyTile());
            default:
                return game.Tap(place);
        }
    }
    engine::Task<> GoElsewhere() {
        switch (Draw(3)) {
            case 0:
                return Inspector().MovePrevLevel();
            case 1:
                return Inspector().MoveNextLevel();
            default:
                return Inspector().ChangeFolder(Draw(2) ? folder.Path() : other.Path());
        }
    }
    // Of the questions and messages, until none is left.
    void Answer() {
        // A message without YES can just be confirmed. An answer may bring up the next popup, such
        // as a refusal after YES, so this goes on until none is open.
        while (PopupUtility::CurrentPopup())
            game.Press(!game.Offers("YES") ? "ok" : Draw(2) ? "YES" : "NO");
    }
    void ExpectSavedAsSeen() {
        const auto opened = LevelFile::LoadLevelFromJsonFile(Level().Game(), Inspector().File().Path());
        // The open level takes the way through text once, as the one from the file did, so that
        // both sides are in the same form.
        EXPECT_EQ(opened->ToText(), EditGameController::FromText(Level().Game(), Level().ToText())->ToText());
    }

    engine::TemporaryFolder other;
    // A fixed seed makes each run the same, so a failing step can be repeated by its number.
    engine::Random random{7};
};

TEST_F(LongEditingTest, OnlyTheNamedFileChangesAndItHoldsWhatWasSeen) {
    constexpr int steps = 100;
    for (int step = 0; step < steps; ++step) {
        SCOPED_TRACE(step);
        const Files before = Disk();
        // Taken before the step, which may open another level: a save on leaving belongs to the
        // file that was open until then.
        const std::filesystem::path named = Inspector().File().Path();
        // Of ten draws one goes elsewhere, one saves, two undo, one redoes and five edit.
        switch (Draw(10)) {
            case 0:
                Inspector().StartRoutine(GoElsewhere());
                break;
            case 1:
                if (Inspector().SaveLevel()) ExpectSavedAsSeen();
                break;
            case 2:
            case 3:
                RevokelHelper::Undo();
                break;
            case 4:
                RevokelHelper::Redo();
                break;
            default:
                Edit();
        }
        game.Wait(0.02);
        Answer();
        // A new file fails as well as a changed one, unless it is the named one.
        for (const auto& [file, text] : Disk())
            ASSERT_TRUE(file == named || (before.contains(file) && before.at(file) == text)) << file;
    }
    EXPECT_EQ(game.Look().warnings, 0);
}

}  // namespace
}  // namespace tools
