/*
 * Checks which key binding answers when several could, and when bindings fall silent, by
 * collecting a letter for each call. It then steps through the speeds that the arrow keys set, and
 * checks that a game started without the editor ignores them.
 */
#include "editor_stage.h"
#include "tools/hot_keys/hot_key_helper.h"

namespace tools {
namespace {

TEST_F(EditorTest, TheMostSpecificHotKeyAnswersOnceAndEndsWithItsOwner) {
    // The editor has keys of its own, which would answer along with these.
    LevelEditorHelper::DestroyEditor();
    auto& owner = scene.Root().AddChild("Owner").Add<engine::Component>();
    std::string calls;
    const auto note = [&](char letter) { return [&calls, letter] { calls += letter; }; };
    // Binding the same keys twice must not make them answer twice.
    for (int twice = 0; twice < 2; ++twice) {
        HotKeyHelper::AddKeyBindings(owner, {{"", "G", {}, note('g')},
                                             {"", "G", {"Left Alt"}, note('G')},
                                             {"", "H", {}, note('h'), HotKeyRepeat::Continuous}});
    }
    game.Key("G");
    Holding("Left Alt", [&] { game.Key("G"); });
    Holding("H", [&] { game.Wait(0.05); });
    HotKeyHelper::DisableHotKey();
    game.Key("G");
    HotKeyHelper::EnableHotKey();
    owner.Destroy();
    game.Key("G");
    // G alone gives g, with Alt just G, and the held H repeats. The keys pressed while disabled
    // and after the owner's end add nothing.
    EXPECT_EQ(calls, "gGhhh");

    std::vector<double> speeds;
    for (const char* key : {"Right", "Down", "Down", "Right", "Left", "Right"}) {
        game.Key(key);
        speeds.push_back(game.Running().Loop().TimeScale());
    }
    // From 0.1 or 0, Right leads back to 1, and Down leads from 10 to 1 before it stops the game.
    EXPECT_THAT(speeds, testing::ElementsAre(10, 1, 0, 1, 0.1, 1));
}

TEST(PlayersProgramTest, NoKeyChangesTheSpeed) {
    program::DrivenGame game;
    game.Key("Right");
    EXPECT_EQ(game.Running().Loop().TimeScale(), 1);
}

}  // namespace
}  // namespace tools
