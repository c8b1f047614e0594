#include "foundation/settings/json_file_system.h"
#include "game/board/data/data_builder.h"

#include <map>

#include <gmock/gmock.h>

namespace game {
namespace {

struct MemoryStore : foundation::IJsonFileSystem {
    explicit MemoryStore(std::map<std::string, std::string>& texts) : texts(texts) {}
    std::string Read(const std::string& name) override { return texts[name]; }
    void Write(const std::string& name, const std::string& content) override { texts[name] = content; }
    std::string LoadContext(const std::string& key) override { return Read(key); }
    void SaveContext(const std::string& key, const std::string& content) override { Write(key, content); }

    std::map<std::string, std::string>& texts;
};

std::vector<std::string> Keys(const Data::Root& root) {
    std::vector<std::string> keys;
    for (const auto& level : root.levels)
        keys.push_back(level ? level->key : "none");
    return keys;
}

TEST(DataContextTest, OnlyWhatWasLoadedIsSavedAndDamageIsNotOverwritten) {
    std::map<std::string, std::string> texts{{"broken", "[1"}};
    const foundation::SingletonsEnd singletonsEnd;
    foundation::JsonFileSystem::Install(std::make_unique<MemoryStore>(texts));
    Data::Level played, untouched, broken;
    played.key = "played";
    untouched.key = "untouched";
    broken.key = "broken";
    std::vector<std::string> told;
    played.OnSaveContext = [&](const std::string& text) { told.push_back(text); };

    played.GetRecord().grade = 2;
    EXPECT_THROW(broken.GetRecord(), engine::JsonError);
    played.SaveContext(Data::Level::Listener::Ignore);
    ContextPool::SaveAllContext();

    EXPECT_THAT(told, testing::ElementsAre(R"({"Grade":2,"Score":0,"Cleared":false,"StraightFailCount":0,)"
                                           R"("NearlyWonCount":0,"GainedReward":false})"));
    EXPECT_FALSE(texts.contains("untouched"));
    EXPECT_EQ(texts["broken"], "[1");

    played.SetRecord({});
    EXPECT_THROW(ContextPool::LoadAllContext(), engine::JsonError);
    EXPECT_EQ(played.GetRecord().grade, 2);
}

TEST(DataBuilderTest, WritesKeysAndAddsWhatItReads) {
    const std::string longKey(200, 'b');
    Data::Root root;
    root.levels.emplace_back(std::make_unique<Data::Level>())->key = "a";
    root.levels.emplace_back();
    root.levels.emplace_back(std::make_unique<Data::Level>())->key = longKey;

    const std::string message = DataBuilder::Serialize(root);
    EXPECT_EQ(message, "\n\3\n\1a\n\xcb\1\n\xc8\1" + longKey);
    EXPECT_EQ(DataBuilder::Deserialize(message, root).message, "");
    EXPECT_THAT(Keys(root), testing::ElementsAre("a", "none", longKey, "a", longKey));
    EXPECT_EQ(ContextPool::List().size(), 4u);

    // Between them a number, four bytes and a group, all of field 2.
    Data::Level level;
    EXPECT_FALSE(DataBuilder::Deserialize("\n\1k\x10\x96\1\x15wxyz\x13\n\1x\x14", level).HasError());
    EXPECT_EQ(level.key, "k");
}

TEST(DataBuilderTest, ADamagedMessageNamesThePlaceAndAddsNothing) {
    const std::pair<std::string, const char*> cases[]{
        {"\n\3\n\1a\n\5x", "at byte 7: 5 bytes expected, 1 left"},
        {"\n\3\n\1a\n\2\n\7", "at byte 9: 7 bytes expected, 0 left"},
        {"\n" + std::string(9, '\xff') + "\1", "18446744073709551615 bytes expected"},
        {"\n" + std::string(11, '\xff'), "more than ten bytes"},
        {"\x08\1", "field 1 is no text"},
        {"\x17", "wire type 7"},
        {"\x13", "does not end"}};
    for (const auto& [message, named] : cases) {
        Data::Root root;
        const auto read = DataBuilder::Deserialize(message, root);
        EXPECT_TRUE(read.HasError());
        EXPECT_THAT(read.message, testing::HasSubstr(named));
        EXPECT_TRUE(root.levels.empty() && ContextPool::List().empty());
    }
}

}  // namespace
}  // namespace game
