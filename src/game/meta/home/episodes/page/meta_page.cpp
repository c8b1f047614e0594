/*
 * Runs the page on which stars are spent on the current episode. OnWillEnter sets up scenery, task
 * button and chests out of sight, and Opening slides them in. A tap on the task starts ClearTask,
 * which plays payment, scenery step, bar and chest in turn before the next task appears or
 * CompleteEpisode leads back to the main page. Such sequences hold an Animating, and taps are
 * ignored while one is alive. Progress itself belongs to MetaManager, which changes it only near
 * the end of the sequence.
 */
#include "game/meta/home/episodes/page/meta_page.h"

#include "engine/core/frame_loop.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/analytics/connection_step_log_helper.h"
#include "game/meta/home/episodes/borrowed_item.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/episodes/page/meta_reward_chest_popup.h"
#include "game/meta/home/episodes/page/meta_reward_object.h"
#include "game/meta/home/episodes/page/meta_task_object.h"
#include "game/meta/home/episodes/popups/episode_popups.h"
#include "game/meta/home/episodes/scenery/scenery.h"
#include "game/meta/home/episodes/stars/page_overlays.h"
#include "game/meta/home/episodes/stars/star_popups.h"
#include "game/play/popups/entry/ready_popup.h"
#include "game/ui/pages/page_utility.h"
#include "game/ui/widgets/gauge.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;

namespace {

constexpr float progressWidth = 600;
// Only x differs, so the bar comes in from the side.
constexpr Vec3 hiddenProgress{-1500, -170, 0}, shownProgress{0, -170, 0};

// As the funnel numbers them.
enum MetaTutorialStep { FirstTaskArrow = 2, SecondTaskArrow = 3, SentToPlay = 4 };

float HiddenOverlayY() {
    // The notch height is added so that the overlay clears the screen on devices with a notch too.
    return 150 + StarOverlay::NotchHeight();
}

float ShareOfTasks(int done) {
    // Two of five tasks give 0.4. The lower bound of 1 avoids a division by zero when no episode
    // is loaded.
    return static_cast<float>(done) / static_cast<float>(std::max(MetaManager::Instance().TaskCount(), 1));
}

}  // namespace

// Marks the page as busy for as long as it lives, so a coroutine holds one as a local and is
// counted out however it ends. It is a count, not a flag, because sequences nest: CompleteEpisode
// awaits Ending while ClearTask still holds its own, which makes two. The Handle covers a page
// that is gone before the coroutine is.
class [[nodiscard]] MetaPage::Animating {
public:
    explicit Animating(MetaPage& page) : page(&page) { ++page.runningSequences; }
    Animating(const Animating&) = delete;
    Animating& operator=(const Animating&) = delete;
    ~Animating() {
        if (page) --page->runningSequences;
    }

private:
    Handle<MetaPage> page;
};

bool MetaPage::IsAnimation() {
    // Looks at the current page only; on any other kind of page the answer is false.
    const auto* const page = dynamic_cast<const MetaPage*>(ui::PageManager::CurrentPage());
    return page && page->runningSequences > 0;
}

// -- coming and going

void MetaPage::OnWillEnter(const ui::AnyValue&) {
    InitEpisode();
    InitTask();
    InitTopUI();
    tsProgress->SetLocalPosition(hiddenProgress);
    MetaManager::Instance().SetIsChangeMetaPage(false);
}

void MetaPage::InitEpisode() {
    if (episodeObject) episodeObject->Object().Destroy();
    episodeObject = MetaEpisodeObject::CreateCurrent(*tsRoot);
}

void MetaPage::InitTask() {
    using enum MetaTaskObject::Price;
    const MetaManager& meta = MetaManager::Instance();
    const TaskData* const task = meta.CurrentTask();
    if (task) taskObject->Init(*task, meta.IsWillClearTask() ? Affordable : TooDear);
    // Left at scale 0: the caller has to scale it up, as Opening and ClearTask do.
    taskObject->Object().SetLocalScale(0);
    taskObject->Object().SetActive(task != nullptr);
}

void MetaPage::InitTopUI() {
    const MetaManager& meta = MetaManager::Instance();
    // Without an episode the title and bar stay as they are and no chests are made.
    if (!meta.IsActive()) return;
    textTitle->SetText(meta.EpisodeData()->title);
    imageProgress->SetFillAmount(ShareOfTasks(meta.TaskIndex()));
    for (const TaskData& task : meta.EpisodeData()->taskData) {
        // Counts up from an empty list, which OnWillLeave leaves behind. There is one box for each
        // task, with or without items, so that FillBar can use the task's index for its box.
        const int index = static_cast<int>(rewardObjects.size());
        auto* const box = resources::Pool::GetItem<MetaRewardObject>("MetaRewardObject", tsProgress);
        box->Init(meta.TaskIndex(), index, task);
        // A box stands where the bar ends once its task is done: of five, the first is at 600 *
        // 0.2 - 310 = -190, the last at 290.
        box->Object().SetLocalPosition({progressWidth * ShareOfTasks(index + 1) - 310, 3, 0});
        box->Object().SetLocalScale(1);
        box->Object().Get<Button>()->AddListener([this, box] { OnClickRewardObject(*box); });
        rewardObjects.push_back(box);
    }
}

void MetaPage::OnDidEnter(const ui::AnyValue&) {
    ui::OverlayManager::Show(MetaPageOverlay::Name);
    MetaPageOverlay::SetCloseButton(true);
    // The overlay is not part of this page, so the action holds a Handle and does nothing once the
    // page is gone.
    MetaPageOverlay::SetCloseButtonAction([page = Handle<MetaPage>(this)] {
        if (page) page->OnClickClose();
    });
    StartRoutine(Opening());
}

Task<> MetaPage::Opening() {
    const Animating animating(*this);
    arrowAnimator->Object().SetActive(false);
    // Put out of sight first, so that SlideBarsIn has a way to go.
    if (LayoutRect* const overlay = MetaPageOverlay::RootTransform())
        overlay->SetAnchoredPosition({0, HiddenOverlayY()});
    co_await Delay(0.2);
    SlideBarsIn(0.4);
    SetTaskTutorial();
    ScaleTo(taskObject->Object(), 1.f, 0.4).SetEase(Ease::OutBack, 1);
}

void MetaPage::OnClickClose() {
    if (IsAnimation()) return Button::SilenceClick();
    StartRoutine(Ending());
}

void MetaPage::OnEscape() {
    // While the arrow points at the task, leaving by this way is closed as well, like the hidden
    // close button.
    if (!IsAnimation() && !IsArrowShown()) StartRoutine(Ending());
}

Task<> MetaPage::Ending() {
    // Held until the page change is through, so that a second tap cannot start another one.
    const Animating animating(*this);
    SlideBarsOut();
    ScaleTo(taskObject->Object(), 0.f, 0.3).SetEase(Ease::InBack, 1);
    co_await Delay(0.3);
    co_await PageUtility::Change("MainPage");
}

void MetaPage::OnWillLeave() {
    ui::OverlayManager::Close(MetaPageOverlay::Name);
    MetaPageOverlay::SetCloseButtonAction({});
    if (episodeObject) episodeObject->Object().Destroy();
    // The member is emptied before the loop, so no box is reachable through it once it is back in
    // the pool.
    for (MetaRewardObject* const box : std::exchange(rewardObjects, {})) {
        box->Release();
        // The listener holds this page and the box; a pooled box must not carry it into its next
        // use.
        box->Object().Get<Button>()->RemoveAllListeners();
        resources::Pool::AbandonImmediate(box->Object());
    }
}

void MetaPage::SlideBarsIn(double seconds) {
    if (LayoutRect* const overlay = MetaPageOverlay::RootTransform())
        MoveAnchored(*overlay, Axis::Y, 0, seconds).SetEase(Ease::OutBack, 1);
    MoveLocal(*tsProgress, shownProgress, seconds).SetEase(Ease::OutBack, 1);
}

void MetaPage::SlideBarsOut() {
    if (LayoutRect* const overlay = MetaPageOverlay::RootTransform())
        MoveAnchored(*overlay, Axis::Y, HiddenOverlayY(), 0.3).SetEase(Ease::InBack, 1);
    MoveLocal(*tsProgress, hiddenProgress, 0.3).SetEase(Ease::InBack, 1);
}

// -- taps

void MetaPage::SetTaskTutorial() {
    const MetaManager& meta = MetaManager::Instance();
    // Without a task to tap, nothing would bring the close button back.
    if (!meta.IsTutorial() || !meta.CurrentTask()) return;
    MetaPageOverlay::SetCloseButton(false);
    ConnectionStepLogHelper::SendMetaTutorial(meta.CanShowMetaTaskTutorial1() ? FirstTaskArrow
                                                                              : SecondTaskArrow);
    arrowAnimator->Object().SetLocalPosition(taskObject->Object().LocalPosition() + Vec3{0, 75, 0});
    arrowAnimator->Object().SetActive(true);
    arrowAnimator->SetTrigger("ArrowMoveDown");
}

bool MetaPage::IsArrowShown() const {
    return arrowAnimator->Object().IsSwitchedOn();
}

void MetaPage::OnClickTaskObject() {
    if (IsAnimation()) return Button::SilenceClick();
    // Undone before the stars are counted, so that both ways on from here have the close button
    // again.
    arrowAnimator->Object().SetActive(false);
    MetaPageOverlay::SetCloseButton(true);

    MetaManager& meta = MetaManager::Instance();
    // Runs in the application's scope rather than as a routine of the page, and touches none of
    // the page's members.
    if (!meta.IsWillClearTask()) return foundation::ApplicationScope().Run(OpenNotEnoughStarPopup());
    if (!meta.HasShownMetaTaskTutorial1()) meta.ShowMetaTaskTutorial1();
    StartRoutine(ClearTask());
}

void MetaPage::OnClickRewardObject(MetaRewardObject& tapped) {
    if (IsAnimation() || IsArrowShown()) return Button::SilenceClick();
    // At most one bubble stays open: the tapped box shows its own, the others hide theirs.
    for (MetaRewardObject* const box : rewardObjects)
        box == &tapped ? box->ShowBubble() : box->HideBubble();
}

Task<> MetaPage::OpenNotEnoughStarPopup() {
    // Anything but a yes ends it here, and the second tutorial stays due.
    if (!co_await ui::PopupManager::ShowAsync<bool>(NotEnoughStarPopup::Name)) co_return;
    MetaManager& meta = MetaManager::Instance();
    if (!meta.HasShownMetaTaskTutorial2()) {
        meta.ShowMetaTaskTutorial2();
        ConnectionStepLogHelper::SendMetaTutorial(SentToPlay);
    }
    co_await ReadyPopup::ShowAsync();
}

// -- a task

Task<> MetaPage::ClearTask() {
    const Animating animating(*this);
    MetaManager& meta = MetaManager::Instance();
    // Notes the place before the first wait. If the stored state is replaced during the
    // animations, ClaimAndClearTask finds no begun task and grants nothing.
    meta.BeginTask();
    const int index = meta.TaskIndex();
    // A copy, because CurrentTask() points into episode data that may be loaded anew during the
    // waits.
    const TaskData task = *meta.CurrentTask();

    co_await PayStars(task.cost);
    // Tasks count from 0 and scenery steps from 1: task 0 plays step 1.
    co_await ShowStep(index + 1);
    HapticHelper::VibrateLevel2();
    co_await ShowMetaEffect();
    co_await FillBar(index);
    if (task.rewardData.HasItems()) co_await OpenChest(task.rewardData);
    // A chest's popup has done it, unless it could not be shown.
    meta.ClaimAndClearTask();
    MetaPageOverlay::UpdateStarCount();

    // Asked after the clearing, when the index has moved on: with five tasks it holds once the
    // index is 5.
    if (meta.IsLastTask()) {
        co_await CompleteEpisode();
    } else {
        InitTask();
        SetTaskTutorial();
        ScaleTo(taskObject->Object(), 1.f, 0.3);
    }
}

Task<> MetaPage::PayStars(int cost) {
    // The flights overlap, starting 0.15 seconds apart: three stars leave at 0, 0.15 and 0.3. They
    // are kept so that the wait below covers the last to land.
    std::vector<Task<>> flights;
    for (int star = 0; star < cost; ++star) {
        flights.push_back(MetaPageOverlay::AnimateUseStar(taskObject->GetStarTransform(),
                                                          [this] { taskObject->ArrivedTween(); }));
        co_await Delay(0.15);
    }
    co_await WaitAll(std::move(flights));
    co_await Delay(0.6);
}

Task<> MetaPage::ShowStep(int taskNumber) {
    // Bars and button make way for the scenery, and only the bars return here; the button waits
    // for InitTask.
    SlideBarsOut();
    ScaleTo(taskObject->Object(), 0.f, 0.3).OnComplete([this] { taskObject->Object().SetActive(false); });
    co_await Delay(0.5);
    HapticHelper::VibrateRepeat(2, HapticHelper::Interval::Short, HapticHelper::Power::Medium);
    if (episodeObject) episodeObject->Next(taskNumber);
    co_await Delay(1.5);
    SlideBarsIn(0.3);
    co_await Delay(0.5);
}

Task<> MetaPage::ShowMetaEffect() {
    SFXSoundIntervalHelper::Play("shine");
    // Hung on the parent, since ShowStep has shrunk the task object to 0 and switched it off.
    const BorrowedItem flare("MetaFlareTail", *taskObject->Object().Parent());
    flare->SetWorldPosition(taskObject->GetStarTransform().WorldPosition());
    flare->SetLocalScale(1);
    co_await MoveWorld(*flare, imageProgress->Object().WorldPosition(), 0.8).SetEase(Ease::OutCubic);
}

Task<> MetaPage::FillBar(int taskIndex) {
    const auto fill = [this](double share) {
        imageProgress->SetFillAmount(static_cast<float>(share));
        Gauge::PlayTick();
    };
    // Starts from what the bar shows now: after task 1 of five it runs to 0.4. The target ties the
    // tween to this page's object.
    co_await TweenNumber(imageProgress->FillAmount(), ShareOfTasks(taskIndex + 1), 0.5, fill)
        .SetTarget(Object());
    // The bar has reached this box, so it goes. at() throws if there is no box for the task.
    rewardObjects.at(static_cast<size_t>(taskIndex))->Object().SetActive(false);
}

// Takes the reward by value, so the coroutine has its own copy while it waits.
Task<> MetaPage::OpenChest(RewardData reward) {
    HapticHelper::VibrateLevel2();
    co_await ui::PopupManager::ShowAsync(
        MetaRewardChestPopup::Name,
        RewardChestData(reward.TopSpriteName(), reward.BodySpriteName(), reward.RewardInfos()));
}

Task<> MetaPage::CompleteEpisode() {
    resources::QJSoundHelper::StopBGM(0, false);
    // The banner takes their place.
    SlideBarsOut();
    // The home has to tell of it, however he gets there.
    MetaManager::Instance().CheckNextState();
    co_await ui::PopupManager::ShowAsync(MetaEpisodeCompletePopup::Name);
    // ClearTask still holds its Animating here, so taps stay blocked from the payment until the
    // main page is there.
    co_await Ending();
}

void MetaPage::Describe(Fields& fields) {
    fields.Add("tsRoot", tsRoot)
        .Add("tsProgress", tsProgress)
        .Add("textTitle", textTitle)
        .Add("imageProgress", imageProgress)
        .Add("taskObject", taskObject)
        .Add("arrowAnimator", arrowAnimator)
        .Operation("OnClickTaskObject", [this] { OnClickTaskObject(); });
}

}  // namespace game
