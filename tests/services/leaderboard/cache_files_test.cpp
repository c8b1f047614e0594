#include "leaderboard_fixture.h"
#include "services/leaderboard/cache/marquel_cache_storage.h"

namespace services::marquel {
namespace {

using Storage = MarquelCacheStorage;

class CacheFilesTest : public LeaderboardTest {
protected:
    static void Save(const std::string& mark) {
        const auto reply = std::make_shared<PlayersListResponse>();
        reply->reason = mark;
        Storage::SavePlayers(reply);
    }
    std::string Saved() {
        loop.RunFor(1);
        const auto reply = Storage::LoadPlayers();
        return reply ? *reply->reason : "nothing";
    }
};

TEST_F(CacheFilesTest, OfABurstTheNewestStaysAndNothingIsReadMeanwhile) {
    for (const char* mark : {"first", "second", "third"})
        Save(mark);
    EXPECT_FALSE(Storage::LoadPlayers());
    EXPECT_EQ(Saved(), "third");
    EXPECT_THAT(*engine::ReadFile(PlayersFile()), testing::Not(testing::HasSubstr("third")));
}

TEST_F(CacheFilesTest, ABrokenFileIsDeletedByAReadAndReplacedByASave) {
    engine::SaveFile(PlayersFile(), engine::Secret("0000")).Save("players", "{}");
    const std::string otherPassword = *engine::ReadFile(PlayersFile());
    Save("whole");
    EXPECT_EQ(Saved(), "whole");
    EXPECT_EQ(TimesLogged("Save : reset broken cache / key : players"), 1);

    const std::string whole = *engine::ReadFile(PlayersFile());
    const std::pair<std::string, const char*> cases[] = {
        {otherPassword, "CryptographicError"},
        {whole.substr(0, whole.size() - 1), "CryptographicError"},
        {whole.substr(0, 22), "CryptographicError"},
        {whole.substr(0, 9), "FormatError"},
        {"", "FormatError"}};
    for (const auto& [bytes, error] : cases) {
        console.clear();
        ASSERT_FALSE(engine::ReplaceFile(PlayersFile(), bytes));
        EXPECT_EQ(Saved(), "nothing");
        EXPECT_EQ(TimesLogged(std::string("Load : reset broken cache / key : players / engine::") + error),
                  1);
        EXPECT_FALSE(std::filesystem::exists(PlayersFile()));
    }
}

TEST_F(CacheFilesTest, AFileWhoseTextIsNoJsonStaysAndTheLegacyFileGoes) {
    const engine::SaveFile legacy = Storage::CreateSettings(Storage::LegacySaveFilePath());
    legacy.Save("players", "{}");
    legacy.Save("teams", "[]");
    EXPECT_EQ(legacy.Load("players"), "{}");
    Storage::CreateSettings(PlayersFile()).Save("players", "{");
    EXPECT_EQ(Saved(), "nothing");
    EXPECT_EQ(TimesLogged("invalid json / key : players"), 1);
    EXPECT_TRUE(std::filesystem::exists(PlayersFile()));
    EXPECT_FALSE(legacy.Exists());
}

TEST_F(CacheFilesTest, ASaveThatTheDiskRefusesDoesNotStopLaterOnes) {
    std::filesystem::create_directories(PlayersFile() / "in the way");
    Save("lost");
    loop.RunFor(1);
    EXPECT_EQ(TimesLogged("can't be read"), 1);
    std::filesystem::remove_all(PlayersFile());
    Save("kept");
    EXPECT_EQ(Saved(), "kept");
}

}  // namespace
}  // namespace services::marquel
