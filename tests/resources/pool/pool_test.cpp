/*
 * Checks how pooled scene objects are lent, given back, warmed up, cleared and recorded. The clock
 * is virtual, so frames pass only when a test runs the loop, and that decides when an item is free
 * again: Abandon leaves it to a later pass of the loop, while AbandonImmediate frees it at once.
 * Addresses are compared to tell an object that is used again from a new one.
 */
#include "resources/pool/pool.h"

#include "engine/core/files.h"
#include "engine/core/tasks/task_scope.h"
#include "resources/pool/object_recycler.h"
#include "resources/pool/pool_recorder.h"
#include "support/folders.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace resources {
namespace {

using engine::Handle;
using engine::SceneObject;
using testing::ElementsAre;

class PoolTest : public testing::Test {
protected:
    PoolTest() {
        assets.templates.Add("Shard", "{}");
        assets.templates.Add("Bubble", "{}");
        // The flag is static and ClearsUnlessHeldBack leaves it at DontClear, so each test must
        // set it back.
        Pool::clearFlag = Pool::ClearFlag::None;
    }

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    engine::SceneAssets assets;
    // Last, so that it is destroyed first: it was built on the assets, and the loop should still
    // be there.
    engine::Scene scene{assets};
};

TEST_F(PoolTest, GivenBackIsHandedOutAgainAfterTheNextPass) {
    SceneObject& parent = scene.Root().AddChild("Board");
    // Case doesn't matter in names: "shard", "Shard" and "SHARD" all mean the template "Shard".
    SceneObject& first = Pool::GetItem("shard", &parent);
    EXPECT_EQ(first.Parent(), &parent);
    EXPECT_TRUE(first.IsActive());
    EXPECT_TRUE(Pool::Contains("SHARD"));

    Pool::Abandon(first);
    EXPECT_FALSE(first.IsActive());
    // The first one is inactive already but has not been through a pass, so another object is
    // made. After the frame the first is lent again.
    SceneObject& second = Pool::GetItem("Shard", &parent);
    EXPECT_NE(&second, &first);
    loop.RunFrame();
    EXPECT_EQ(&Pool::GetItem("Shard", &parent), &first);

    Pool::AbandonImmediate(second);
    // No frame is needed here, and without a parent the item hangs under the scene's root.
    EXPECT_EQ(&Pool::GetItem("Shard"), &second);
    EXPECT_EQ(second.Parent(), &scene.Root());
}

TEST_F(PoolTest, GivenBackDuringAFrameItRestsUntilThePassOfTheNext) {
    SceneObject& shard = Pool::GetItem("Shard");
    std::vector<int> idle;
    // The first frame gives the shard back and counts 0. In the second the pass has not come yet
    // when this listener runs, so it counts 0 again, and the third counts 1.
    const auto eachFrame = loop.On(engine::FramePhase::Update, [&] {
        if (idle.empty()) Pool::Abandon(shard);
        idle.push_back(Pool::GetPreparedItemCount("Shard"));
    });
    for (int i = 0; i < 3; ++i)
        loop.RunFrame();
    EXPECT_THAT(idle, ElementsAre(0, 0, 1));
}

TEST_F(PoolTest, GivingBackWhatIsIdleOrDestroyedChangesNothing) {
    SceneObject& shard = Pool::GetItem("Shard");
    SceneObject& lost = Pool::GetItem("Shard");
    Pool::AbandonImmediate(shard);
    // The shard is idle already; a second return must not put it on the pile twice, or two users
    // would get the same object.
    Pool::Abandon(shard);
    lost.Destroy();
    const auto late = loop.On(engine::FramePhase::Draw, [&] {
        if (loop.FrameCount() == 1) Pool::Abandon(lost);
    });
    EXPECT_EQ(Pool::GetPreparedItemCount("Shard"), 1);
    loop.RunFor(0.1);
    EXPECT_THAT(Pool::GetUsingItems(), ElementsAre());
}

// A late task must not move a stranger.
TEST_F(PoolTest, HandlesAreEmptyOnceTheObjectIsGivenBack) {
    SceneObject& shard = Pool::GetItem("Shard");
    const Handle<SceneObject> handle(shard);
    Pool::AbandonImmediate(shard);
    // A handle is bound to one loan. It stays empty even when the same object, at the same
    // address, is lent again.
    EXPECT_FALSE(handle);
    EXPECT_EQ(&Pool::GetItem("Shard"), &shard);
    EXPECT_FALSE(handle);
}

TEST_F(PoolTest, GivenBackTwiceInBothWaysItStaysWithItsNextUser) {
    SceneObject& shard = Pool::GetItem("Shard");
    Pool::Abandon(shard);
    // The earlier Abandon still waits for its pass when the shard is returned here and lent anew.
    // The frame below must not take it from its new user.
    Pool::AbandonImmediate(shard);
    SceneObject& parent = scene.Root().AddChild("Board");
    ASSERT_EQ(&Pool::GetItem("Shard", &parent), &shard);
    loop.RunFrame();
    EXPECT_EQ(shard.Parent(), &parent);
    EXPECT_TRUE(Pool::IsOccupied(shard));
}

TEST_F(PoolTest, ItemsUnderAnotherItemDoNotGoWithIt) {
    SceneObject& bubble = Pool::GetItem("Bubble");
    SceneObject& shard = Pool::GetItem("Shard", &bubble);
    const Handle<SceneObject> handle(shard);
    // The shard is moved out from under the bubble and stays lent, so it can still be given back
    // on its own.
    Pool::AbandonImmediate(bubble);
    EXPECT_TRUE(handle);
    EXPECT_FALSE(shard.IsBelow(bubble));
    Pool::AbandonImmediate(shard);
    EXPECT_EQ(Pool::GetPreparedItemCount("Shard"), 1);
}

// As an effect does whose page closes.
class GoesHome final : public engine::Component {
public:
    void WhenDisabled() override {
        if (Pool::IsOccupied(Object())) Pool::Abandon(Object());
    }
};

TEST_F(PoolTest, GivenBackWhileItsParentIsDestroyedItStays) {
    SceneObject& page = scene.Root().AddChild("Page");
    SceneObject& shard = Pool::GetItem("Shard", &page);
    shard.Add<GoesHome>();
    // Destroying the page disables the shard, whose component gives it back in the middle of the
    // destruction. Getting the same object afterwards shows that it didn't go with its parent.
    page.Destroy();
    loop.RunFrame();
    EXPECT_EQ(&Pool::GetItem("Shard"), &shard);
}

TEST_F(PoolTest, WarmsUpToACountOrByAList) {
    // The count is a goal and not an addition: 2, 3 and then 1 leave three idle items.
    Pool::WarmUpItem("Shard", 2);
    Pool::WarmUpItem("Shard", 3);
    Pool::WarmUpItem("Shard", 1);
    EXPECT_EQ(Pool::GetPreparedItemCount("Shard"), 3);

    std::vector<std::pair<int, int>> progress;
    engine::TaskScope scope("test");
    // A list adds to what is there: two more make five shards. The progress counts items over the
    // whole list, so its total is 2 + 3.
    scope.Run(Pool::WarmUpByRecordAsync({{"Shard", 2}, {"Bubble", 3}}, [&](int completed, int total) {
        progress.emplace_back(completed, total);
    }));
    ASSERT_TRUE(loop.RunUntil([&] { return scope.RunningCount() == 0; }));
    EXPECT_EQ(progress.front(), std::pair(0, 5));
    EXPECT_EQ(progress.back(), std::pair(5, 5));
    EXPECT_EQ(Pool::GetPreparedItemCount("Shard"), 5);
}

TEST_F(PoolTest, UnknownItemsFailAndStrangersAreLeftAlone) {
    EXPECT_THROW(Pool::GetItem("Cloud"), std::runtime_error);
    EXPECT_FALSE(Pool::Contains("Cloud"));
    SceneObject& stranger = scene.Root().AddChild("Stranger");
    Pool::Abandon(stranger);
    EXPECT_TRUE(stranger.IsActive());
}

TEST_F(PoolTest, ALateItemIsNotHungUnderAParentThatHasGone) {
    SceneObject& board = scene.Root().AddChild("Board");
    SceneObject& popup = scene.Root().AddChild("Popup");
    auto wanted = Pool::GetItemAsync<Recycler>("Shard", &board);
    auto orphan = Pool::GetItemAsync("Bubble", &popup);
    auto unknown = Pool::GetItemAsync("Spoon");
    // Asked for before the popup goes, like the three above. The bubble wanted for the popup is
    // cancelled, and two idle bubbles are left in the end.
    auto warming = PoolManager::Instance().WarmUpItemAsync("Bubble", 2);
    popup.Destroy();
    loop.RunFrame();
    EXPECT_EQ(wanted.Result()->Object().Parent(), &board);
    EXPECT_THROW(orphan.Result(), engine::TaskCancelled);
    EXPECT_THROW(unknown.Result(), std::runtime_error);
    EXPECT_EQ(Pool::GetPreparedItemCount("Bubble"), 2);
    // The name is known by now, so the task is done without another frame although no shard lies
    // idle.
    EXPECT_TRUE(Pool::GetItemAsync("Shard").IsDone());
}

TEST_F(PoolTest, ClearsUnlessHeldBack) {
    SceneObject& shard = Pool::GetItem("Shard");
    Pool::Abandon(shard);
    Pool::clearFlag = Pool::ClearFlag::DontClear;
    Pool::Clear();
    EXPECT_TRUE(shard.Exists());
    // The argument overrides the flag.
    Pool::Clear(true);
    EXPECT_FALSE(shard.Exists());
    EXPECT_FALSE(Pool::Contains("Shard"));
    // The shard was destroyed with its Abandon still waiting, and the next pass must cope with
    // that.
    loop.RunFrame();
}

TEST_F(PoolTest, RecordersWriteProfilesAndTheWarmUpThatFits) {
    const TemporaryFolder folder;
    // Set before anything is written, so the profiles land in the temporary folder.
    engine::SetDataFolder(folder.Path());
    PoolRecorder detailed;
    PoolSimpleRecorder simple;
    // Recorders learn of what happens while they are subscribed, so they must come before the
    // first item.
    PoolManager::Instance().Subjects().SubscribeSubjects(detailed);
    PoolManager::Instance().Subjects().SubscribeSubjects(simple);
    Pool::WarmUpItem("Bubble", 4);
    SceneObject& first = Pool::GetItem("Shard");
    Pool::GetItem("Shard");
    Pool::AbandonImmediate(first);

    simple.WriteProfile();
    // Two shards were lent at the same time, so two are worth warming up. The bubbles were only
    // warmed and never lent: the simple recorder leaves them out, the detailed one lists all four.
    EXPECT_THAT(PoolRecordManager::ReadLatestSummary(), ElementsAre(PoolSetting::WarmUpInfo{"Shard", 2}));
    EXPECT_EQ(engine::ReadFile(PoolRecordManager::GetPath("pool_simple_profile", 0)),
              "itemName,minTotal,maxTotal\nShard,0,2\n");
    detailed.WriteProfile();
    EXPECT_THAT(PoolRecordManager::ReadLatestSummary(),
                ElementsAre(PoolSetting::WarmUpInfo{"Bubble", 4}, PoolSetting::WarmUpInfo{"Shard", 2}));
    EXPECT_TRUE(std::filesystem::exists(PoolRecordManager::GetPath("pool_warmup_info", 1)));
    // The recorders are locals and must be off the manager's list before they go out of scope.
    PoolManager::Instance().Subjects().UnsubscribeSubjects(detailed);
    PoolManager::Instance().Subjects().UnsubscribeSubjects(simple);
}

TEST_F(PoolTest, ARecyclerOfOnesOwnGrowsAndTellsWhatIsFree) {
    ObjectRecycler recycler("Shard", 1, &scene.Root());
    std::vector<std::pair<int, int>> told;
    const auto listening =
        recycler.OnObjectRecyclerChanged().Add([&](int free, int total) { told.emplace_back(free, total); });
    SceneObject& first = recycler.NextFree();
    recycler.NextFree();
    recycler.FreeObject(first);
    recycler.FreeAll();
    EXPECT_EQ(&recycler.NextFree(), &first);
    // The first use takes the only object, 0 of 1 free; the second makes another, 0 of 2;
    // returning one gives 1 of 2. Five calls leave four pairs and no (2, 2), so the moment when
    // both are free isn't told.
    EXPECT_THAT(told, ElementsAre(std::pair(0, 1), std::pair(0, 2), std::pair(1, 2), std::pair(1, 2)));
}

}  // namespace
}  // namespace resources
