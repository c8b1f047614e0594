#include "foundation/containers/circular_quene.h"
#include "foundation/containers/fixed_size_stack.h"
#include "foundation/containers/priority_queue.h"
#include "foundation/containers/simple_pool.h"

#include <gmock/gmock.h>

namespace foundation {
namespace {

using testing::ElementsAre;

TEST(PriorityQueueTest, GivesTheGreatestFirstAndLetsTheNewestEqualRise) {
    PriorityQueue<int> byTens([](int a, int b) { return a / 10 - b / 10; });
    for (const int number : {30, 10, 31, 50, 20, 51, 40})
        byTens.Enqueue(number);
    EXPECT_EQ(byTens.GetSortedList().back(), 10);
    int sum = 0;
    for (const int number : byTens)
        sum += number;
    EXPECT_EQ(sum, 232);
    std::vector<int> order;
    while (byTens.Count() > 0)
        order.push_back(byTens.Dequeue());
    EXPECT_THAT(order, ElementsAre(51, 50, 40, 31, 30, 20, 10));
    EXPECT_EQ(byTens.Dequeue(), 0);
    EXPECT_THROW(byTens.Peek(), std::out_of_range);
}

TEST(BoundedContainersTest, DropTheOldest) {
    FixedSizeStack<int> stack(3), roomless(0);
    CircularQuene<int> history(3);
    for (const int number : {1, 2, 3, 4}) {
        stack.Push(number);
        roomless.Push(number);
        history.Add(number);
    }
    EXPECT_THAT(std::vector(stack.begin(), stack.end()), ElementsAre(4, 3, 2));
    EXPECT_EQ(stack.Pop(), 4);
    EXPECT_EQ(roomless.Pop(), 0);
    history.SetMaxCount(1);
    history.Add(5);
    EXPECT_THAT(history, ElementsAre(3, 4, 5));
    EXPECT_EQ(history.Pop(), 5);
}

struct Tray : IPoolable {
    void OnPrepared() override { story += 'p'; }
    void OnAbandoned() override {
        if (isBent) throw std::runtime_error("the tray is bent");
        story += 'a';
    }
    std::string story;
    bool isBent = false;
};

TEST(SimplePoolTest, HandsOutAgainWhatCameBackWhole) {
    SimplePool<Tray> pool;
    std::unique_ptr<IPoolable> untyped = pool.Get();
    pool.Abandon(untyped);
    std::unique_ptr<Tray> tray = pool.Get();
    EXPECT_EQ(tray->story, "pap");
    tray->isBent = true;
    pool.Abandon(std::move(tray));
    EXPECT_EQ(pool.FreeCount(), 0);
    pool.WarmUp(1);
    pool.Reserve(3);
    EXPECT_EQ(pool.FreeCount(), 3);
}

}  // namespace
}  // namespace foundation
