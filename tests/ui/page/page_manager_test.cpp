/*
 * Checks page changes made through PageManager against the steps that the noting pages and the
 * noting transition leave behind. The fixture starts from Home and clears the list, so
 * expectations begin with the change under test. Change takes frames and needs Rest before its
 * outcome can be read, whereas ChangeImmediate is over when it returns. ExpectOrder then compares
 * locks and key listeners with what is still open.
 */
#include "screens_fixture.h"
#include "ui/lock/screen_lock.h"
#include "ui/screen/screen_events.h"

namespace ui {
namespace {

using namespace engine;
using testing::ElementsAre;

class PageManagerTest : public ScreensTest {
protected:
    PageManagerTest() {
        PageManager::ChangeImmediate("Home");
        PageManager::SetTransition(std::make_shared<NotingTransition>());
        steps.clear();
    }
    SceneObject& Page(const std::string& name) { return *scene.Root().Find("Pages/" + name); }
};

TEST_F(PageManagerTest, AChangeRunsBehindItsTransitionAndTheLocksBelowOpenPopups) {
    Open("A");
    steps.clear();
    PageManager::Change("Play", "!");
    // Both calls fall into the running change: the second page is refused, and the back key
    // reaches neither the popup nor Home.
    PageManager::Change("Home");
    PressBack();
    EXPECT_TRUE(ScreenLock::IsLock() && Page("Home").IsActive() && !Page("Play").IsActive());
    Rest();
    EXPECT_THAT(steps, ElementsAre("Home WillLeave", "Home Out", "Home DidLeave", "Play WillEnter!",
                                   "Play In", "Play DidEnter!"));
    EXPECT_TRUE(!Page("Home").IsActive() && Page("Play").IsActive());
    ExpectOrder();

    PopupManager::CloseImmediate();
    PressBack();
    EXPECT_EQ(steps.back(), "Play Escape");
}

TEST_F(PageManagerTest, AnUnknownNameChangesNothing) {
    PageManager::Change("Nowhere");
    EXPECT_THAT(steps, ElementsAre());
    EXPECT_TRUE(Page("Home").IsActive());
    EXPECT_THAT(console, testing::Contains(testing::HasSubstr("there is no page Nowhere")));
    ExpectOrder();
}

TEST_F(PageManagerTest, WhenTheNextPageGoesMeanwhileTheOldOneComesBack) {
    PageManager::Change("Play");
    // Home is still leaving here, so its successor vanishes before it could enter and Home is
    // entered again.
    Page("Play").Destroy();
    Rest();
    EXPECT_EQ(steps.back(), "Home DidEnter");
    EXPECT_EQ(PageManager::GetPageCount(), 1);
    ExpectOrder();
}

TEST_F(PageManagerTest, AClearedPageStaysVisibleButHearsNoKeys) {
    PageManager::Clear();
    EXPECT_TRUE(Page("Home").IsActive());
    PageManager::ChangeImmediate("Play");
    PressBack();
    EXPECT_THAT(steps, ElementsAre("Home WillLeave", "Home DidLeave", "Play WillEnter", "Play DidEnter",
                                   "Play Escape"));
    PageManager::Change("Home");
    // Clearing halfway through a change has to end it without a current page.
    PageManager::Clear();
    Rest();
    EXPECT_FALSE(PageManager::CurrentPage());
    ExpectOrder();
}

TEST_F(PageManagerTest, AListenerThatFailsStopsThoseAfterItButNotTheChange) {
    std::vector<int> called;
    Subscription once;
    once = GameSceneEvent::OnDidEnter([&] {
        once.Cancel();
        called.push_back(1);
    });
    // The first change pushes 1 and stops at this throw; by the second both earlier listeners are
    // cancelled, so it pushes 3.
    Subscription failing = GameSceneEvent::OnDidEnter([] { throw std::runtime_error("broken"); });
    const Subscription last = GameSceneEvent::OnDidEnter([&] { called.push_back(3); });
    PageManager::ChangeImmediate("Play");
    failing.Cancel();
    PageManager::ChangeImmediate("Play");
    EXPECT_THAT(called, ElementsAre(1, 3));
    ExpectOrder();
}

}  // namespace
}  // namespace ui
