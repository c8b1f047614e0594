/*
 * Builds the scene that page and popup tests run in and records what happens there. Pages, popups
 * and animations made from templates report to the running test through Note, which stores the
 * step and hands it to onStep, where a test can act or throw. Open and Await gather the answers of
 * closed popups, and Rest runs the loop until the managers are idle. ExpectOrder is the common
 * check on locks and key listeners and needs the screens at rest.
 */
#include "screens_fixture.h"

#include "engine/motion/components.h"
#include "engine/scene/components.h"
#include "engine/scene/fields.h"
#include "engine/ui/components.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "resources/components.h"
#include "resources/pool/pool_manager.h"
#include "ui/components.h"
#include "ui/lock/screen_lock.h"

namespace ui {

using namespace engine;

namespace {

// Components are made by name from templates and can't be handed the test, so they find it here.
// It is used without a null check and has to be set before the first page or popup is created.
ScreensTest* runningTest = nullptr;

// Both strings are taken by value because the page or popup they name may be destroyed during the
// wait.
Task<> NoteAndWait(std::string screen, std::string step) {
    runningTest->Note(screen, step);
    co_await Delay(0.2);
}

class NotingAnimation final : public Component, public IPopupAnimation {
public:
    Task<> AnimationIn() override { return Play("In"); }
    Task<> AnimationOut() override { return Play("Out"); }

private:
    Task<> Play(std::string way) {
        co_await NoteAndWait(Object().Name(), way);
        // What the sanitizer sees if it goes on after its popup has gone.
        Object().SetLocalScale(1);
    }
};

class NotingPage final : public PageHandler {
public:
    void OnWillEnter(const AnyValue& param) override { Note("WillEnter" + param.Or<std::string>()); }
    void OnDidEnter(const AnyValue& param) override { Note("DidEnter" + param.Or<std::string>()); }
    void OnWillLeave() override { Note("WillLeave"); }
    void OnDidLeave() override { Note("DidLeave"); }
    void OnEscape() override { Note("Escape"); }

private:
    void Note(const std::string& step) const { runningTest->Note(GetName(), step); }
};

// An answer that is empty or not a string is written as none. The list is the fixture's and has to
// outlive the wait.
Task<> NoteAnswer(std::string popup, Task<AnyValue> shown, std::vector<std::string>* answers) {
    const AnyValue answer = co_await shown;
    answers->push_back(popup + " -> " + answer.Or<std::string>("none"));
}

}  // namespace

// Where a hook calls its base, the note comes after it, so an onStep that throws finds the base's
// work done.
void NotingPopup::OnWillEnter(const AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    runningTest->Note(GetName(), "WillEnter" + param.Or<std::string>());
}

void NotingPopup::OnDidEnter(const AnyValue& param) {
    BasePopupHandler::OnDidEnter(param);
    runningTest->Note(GetName(), "DidEnter" + param.Or<std::string>());
}

void NotingPopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    runningTest->Note(GetName(), "WillLeave");
}

void NotingPopup::OnDidLeave() {
    runningTest->Note(GetName(), "DidLeave");
}

void NotingPopup::Show() {
    BasePopupHandler::Show();
    runningTest->Note(GetName(), "Show");
}

void NotingPopup::Hide() {
    BasePopupHandler::Hide();
    runningTest->Note(GetName(), "Hide");
}

void NotingPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    // Lets templates set the field, as the popup Own does.
    fields.Add("sortsItself", sortsItself);
}

Task<> NotingTransition::TransitionIn(IPageHandler& entering) {
    return NoteAndWait(entering.GetName(), "In");
}

Task<> NotingTransition::TransitionOut(IPageHandler& leaving) {
    return NoteAndWait(leaving.GetName(), "Out");
}

ScreensTest::ScreensTest() {
    // The game's frame has components that the framework doesn't know.
    assets.templates.Add("BasePopup", R"({
        "template": "BarePopup",
        "DefaultAnimation": {"curtain": "Curtain", "root": "Panel", "inCurtainAlpha": 0.65},
        "children": [{"name": "Panel", "LayoutRect": {"size": [580, 560]}, "Image": {}, "children": [
            {"name": "Close", "LayoutRect": {"anchor": [1, 1]}, "Image": {},
             "ButtonGraphics": {"transition": "tint", "onClick": "OnClickClose"},
             "children": [{"name": "Icon", "Image": {"sprite": "icon_close", "touchable": false}}]}
        ]}]
    })");
    runningTest = this;
    foundation::QorviLogger::OnRuntimeMethodLoad();
    foundation::Debugger::OnRuntimeMethodLoad();
    RegisterSceneComponents();
    RegisterUiComponents();
    RegisterMotionComponents();
    resources::RegisterResourceComponents();
    RegisterUiFrameworkComponents();
    RegisterComponent<NotingAnimation>("NotingAnimation");
    RegisterComponent<NotingPage>("NotingPage");
    RegisterComponent<NotingPopup>("NotingPopup");
    // Takes 0.2 seconds each way; A to D are the same popup under other names.
    assets.templates.Add(
        "Slow", R"({"NotingAnimation": {}, "NotingPopup": {}, "Canvas": {"sortingLayer": "Popup"}})");
    for (const char* name : {"A", "B", "C", "D"})
        assets.templates.Add(name, R"({"template": "Slow"})");
    assets.templates.Add("Pages", R"({"PageParent": {}, "children": [
        {"name": "Home", "NotingPage": {}}, {"name": "Play", "NotingPage": {}}]})");
    scene.Root().AddChild("Pools").Add<resources::PoolManager>();
    scene.Root().AddChild("BackKey").Add<EscapeButtonHandler>();
    assets.templates.Create("Pages", scene.Root());
    loop.RunFrame();
}

// The step is stored first, so it stays in the list even if onStep throws; the exception goes on
// to the caller.
void ScreensTest::Note(const std::string& screen, const std::string& step) {
    steps.push_back(screen + " " + step);
    // A copy: it may replace itself.
    if (const auto action = onStep) action(screen + " " + step);
}

void ScreensTest::Rest() {
    // One idle frame isn't enough, as a queued popup or a callback may begin the next change, so
    // three in a row are needed. The assertion leaves this method only, and the test goes on.
    for (int calm = 0, frame = 0; calm < 3; ++frame) {
        ASSERT_LT(frame, 10'000) << "the screens never come to rest";
        loop.RunFrame();
        calm = PopupManager::IsChanging() || PageManager::IsChanging() ? 0 : calm + 1;
    }
}

void ScreensTest::Open(const std::string& popup) {
    Await(popup, PopupManager::ShowAsync(popup));
    Rest();
}

void ScreensTest::Tap(Vec2 place) {
    scene.Input().TouchDown(1, place);
    // The frame between down and up lets the press be seen before the release.
    loop.RunFrame();
    scene.Input().TouchUp(1, place);
    loop.RunFrame();
}

void ScreensTest::PressBack() {
    scene.Input().KeyDown("Escape");
    scene.Input().KeyUp("Escape");
    loop.RunFrame();
}

void ScreensTest::Await(const std::string& popup, Task<AnyValue> shown) {
    callers.Run(NoteAnswer(popup, std::move(shown), &answers));
}

std::vector<std::string> ScreensTest::OpenNames() const {
    // The popup opened first comes first, the top one last.
    std::vector<std::string> names;
    for (const IPopupHandler* popup : PopupManager::GetOpenedPopups())
        names.push_back(popup->GetName());
    return names;
}

void ScreensTest::ExpectOrder() {
    EXPECT_FALSE(PopupManager::IsChanging() || PageManager::IsChanging());
    EXPECT_FALSE(ScreenLock::IsLock() || ScreenMultiLock::IsLock());
    EXPECT_EQ(EscapeButtonHandler::Instance().LockCount(), 0);
    // With page Home and popups A and B the list must be Home, A, B, where the last one hears the
    // key. Comparing it whole also finds listeners left over or registered twice.
    std::vector<IEscapeListener*> expected;
    if (PageManager::CurrentPage()) expected.push_back(PageManager::CurrentPage());
    for (IPopupHandler* popup : PopupManager::GetOpenedPopups())
        expected.push_back(popup);
    EXPECT_EQ(EscapeButtonHandler::Instance().Listeners(), expected);
}

}  // namespace ui
