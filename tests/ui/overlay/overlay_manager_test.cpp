/*
 * Checks overlays that are shown and closed by name. An OverlayParent makes the overlays below it
 * known to OverlayManager, which switches them on and off and tells each handler before and after.
 * The handler here writes these calls into the fixture's steps, so both their order and their
 * number can be compared.
 */
#include "ui/overlay/overlay_manager.h"

#include "screens_fixture.h"

namespace ui {
namespace {

using namespace engine;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class NotingOverlay final : public OverlayHandler {
public:
    explicit NotingOverlay(ScreensTest& test) : test(test) {}

    void OnWillEnter(const AnyValue& param) override { Note("WillEnter " + param.Or<std::string>()); }
    void OnDidEnter(const AnyValue& param) override { Note("DidEnter " + param.Or<std::string>()); }
    void OnWillLeave() override { Note("WillLeave"); }
    void OnDidLeave() override { Note("DidLeave"); }

private:
    // Notes whether the object is switched on at the moment of the call. This shows that it is on
    // before WillEnter and still on during DidLeave.
    void Note(const std::string& step) const { test.Note(Object().IsSwitchedOn() ? "on" : "off", step); }

    ScreensTest& test;
};

class OverlayManagerTest : public ScreensTest {
protected:
    SceneObject& AddOverlays() {
        SceneObject& parent = scene.Root().AddChild("Overlays");
        // The overlay is in place before its OverlayParent is added.
        parent.AddChild("Status").Add<NotingOverlay>(*this);
        parent.Add<OverlayParent>();
        return parent;
    }
};

TEST_F(OverlayManagerTest, AnOverlayHearsOnceOfEachChangeWhileItIsOn) {
    AddOverlays().SetActive(false);
    EXPECT_FALSE(OverlayManager::IsActive("Status"));
    // Closing an overlay that is not on does nothing and leaves no step.
    OverlayManager::Close("Status");
    OverlayManager::Show("Status", "coins");
    // It is on already, so this Show adds no step and hearts is never heard of.
    OverlayManager::Show("Status", "hearts");
    EXPECT_TRUE(OverlayManager::IsActive("Status"));
    OverlayManager::Close("Status");
    EXPECT_FALSE(OverlayManager::IsActive("Status"));
    EXPECT_THAT(steps, ElementsAre("on WillEnter coins", "on DidEnter coins", "on WillLeave", "on DidLeave"));
}

TEST_F(OverlayManagerTest, AParentDropsThePopupsAndKeepsItsNamesUntilItGoes) {
    Open("A");
    SceneObject& first = AddOverlays();
    // Adding the parent has closed the open popup, which answers with none.
    EXPECT_THAT(answers, ElementsAre("A -> none"));
    // A second parent with the same name below it comes and goes, and Status must still lead to
    // the overlay of the first.
    AddOverlays().Destroy();
    OverlayManager::Show("Status");
    EXPECT_TRUE(first.Child(0).IsActive());

    first.Destroy();
    // With the first parent gone the name is unknown: the answer is false, and a message says so.
    EXPECT_FALSE(OverlayManager::IsActive("Status"));
    EXPECT_THAT(console, Contains(HasSubstr("there is no overlay Status")));
}

}  // namespace
}  // namespace ui
