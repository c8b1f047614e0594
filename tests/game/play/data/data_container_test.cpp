/*
 * Takes the game's data table from its text document to the saved binary and back, including
 * scores kept beside the levels. The fixture points the resources at a temporary folder and
 * gathers console output, so the tests can also check how damaged input is reported.
 */
#include "game/play/data/data_container.h"

#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "game/play/data/context_pool_adapter.h"
#include "platform/profile/profile.h"
#include "support/driven_game.h"
#include "support/folders.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::HasSubstr;

class DataContainerTest : public testing::Test {
protected:
    DataContainerTest() {
        engine::Resources::SetRoot(folder.Path());
        Root::SetPostfix("B");
    }
    // The root is static, so it is reset while the folder still exists.
    ~DataContainerTest() override { engine::Resources::SetRoot({}); }

    void Write(const char* file, std::string_view text) {
        ASSERT_FALSE(engine::ReplaceFile(folder.Path() / file, text));
    }

    program::DrivenGame game;
    TemporaryFolder folder;
    std::string log;
    // Declared after log and so destroyed before it, as the listener writes to that string.
    engine::Subscription listening =
        engine::Console::Listen([this](engine::ConsoleEntry, std::string_view text) { log += text; });
};

TEST_F(DataContainerTest, ADocumentBecomesTheResourceOfItsSet) {
    EXPECT_EQ(platform::Profile::GetPrefix(), ".B");
    EXPECT_FALSE(Root::Data());
    // The "B" in the path is the postfix set by the fixture. There is no data until the document
    // has been loaded and saved as binary.
    Write("Data/text/B/Data.Root.txt", R"({"levels": [{"key": "one"}, {"key": "two"}]})");
    Root::SaveBinary(*Root::Load());

    ASSERT_TRUE(Root::Data());
    EXPECT_EQ(Root::Data()->levels.at(1)->key, "two");
    EXPECT_EQ(ContextPool::List().size(), 2u);
    // The score has to survive Reload, which it can do only through the saved contexts.
    Root::Data()->levels[0]->GetRecord().score = 15400;
    ContextPoolAdapter::SaveAllContext();
    Root::Reload();
    EXPECT_EQ(Root::Data()->levels[0]->GetRecord().score, 15400);
}

TEST_F(DataContainerTest, WhatIsDamagedIsNamedAndTheTableStays) {
    Write("good", "\x0a\x03\x0a\x01z");
    // The same bytes as in "good", broken off early.
    Write("cut", "\x0a\x03\x0a");
    Root::LoadBinaryFromFile(folder.Path() / "good");
    for (const char* file : {"cut", "missing"}) {
        Root::LoadBinaryFromFile(folder.Path() / file);
        EXPECT_THAT(log, HasSubstr(std::string(file) + ": "));
        // After each failure the table loaded from "good" is still in place, with its one level.
        EXPECT_EQ(Root::Data()->levels.at(0)->key, "z");
        EXPECT_EQ(ContextPool::List().size(), 1u);
    }
    Write("Data/text/B/Data.Root.txt", "{\n  oops");
    EXPECT_FALSE(Root::Load());
    // The position counts from 1: "oops" starts on the second line after two spaces, hence column
    // 3.
    EXPECT_THAT(log, HasSubstr("on Data.Root.txt Line:2  Col:3"));
}

}  // namespace
}  // namespace game
