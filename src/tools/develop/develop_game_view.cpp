/*
 * Shows the numbers of the running play as text over its page. AddTo creates the view and
 * subscribes it to the page's events; a loaded level then resets the counters through Initialize,
 * and later events raise one counter and rewrite its label. Only the play time is redrawn each
 * frame. The hot key changes just the opacity, so counting goes on while the view is invisible.
 */
#include "tools/develop/develop_game_view.h"

#include "engine/core/enum_names.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "game/board/progress/data_set_manager.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/play/play_page.h"
#include "tools/hot_keys/hot_key_helper.h"

#include <cmath>

#include <fmt/format.h>

namespace tools {

using game::BoosterType;

void DevelopGameView::AddTo(game::PlayPage& page) {
    constexpr const char* name = "DevelopGameView";
    // An object of this name means that the page has its view, so a second call adds neither
    // another view nor another subscription.
    if (page.Object().Find(name)) return;
    if (engine::SceneObject* const made = page.GetScene().Assets().templates.Create(name, page.Object()))
        page.Subject().SubscribeSubjects(*made->Get<DevelopGameView>());
}

void DevelopGameView::Initialize(const board::PlayGameController* controller) {
    using enum BoosterType;
    // Null is accepted: the difficulty and the allowed moves then read "--".
    Controller = controller;
    moveCount = shuffleCount = 0;
    startTime = engine::FrameLoop::Current().Time();
    // These are the boosters that get counted. They start at 0 so that they are listed before
    // their first use.
    itemUseCount = {{HAMMER, 0}, {HORIZONTAL, 0}, {VERTICAL, 0}, {SHUFFLE, 0}};

    // The index counts from zero: index 0 is shown as level 1.
    levelText->SetText(fmt::format("Level: {0}", Object().GetAbove<game::PlayPage>()->LevelIndex() + 1));
    dataSetText->SetText("DataSet: " + game::DataSetManager::GetPostfix());
    difficultyText->SetText(
        "Difficulty: " +
        (Controller ? std::to_string(Controller->CurrentDynamicDifficulty().Value()) : "--"));
    ShowMoveCount();
    ShowShuffleCount();
    ShowItemUseCount();
}

void DevelopGameView::OnMove() {
    ++moveCount;
    ShowMoveCount();
}

void DevelopGameView::OnShuffle() {
    ++shuffleCount;
    ShowShuffleCount();
}

void DevelopGameView::OnUseBooster(board::Tile&, const board::Ability& ability) {
    AddItemUseCount(game::BoosterData::GetBoosterTypeFromAbility(&ability));
}

void DevelopGameView::AddItemUseCount(BoosterType type) {
    // Looks the type up with find, since operator[] would quietly add an uncounted booster to the
    // list instead of reaching the warning.
    const auto counted = itemUseCount.find(type);
    if (counted == itemUseCount.end())
        return foundation::QorviLogger::LogWarning("DevelopGameView doesn't count " + engine::EnumName(type));
    ++counted->second;
    ShowItemUseCount();
}

void DevelopGameView::ShowMoveCount() {
    // The allowance is read again at each refresh, so a changed one appears with the next move.
    moveCountText->SetText(fmt::format("MoveCount: {0} / {1}", moveCount,
                                       Controller ? std::to_string(Controller->AllowedMove()) : "--"));
}

void DevelopGameView::ShowShuffleCount() {
    shuffleCountText->SetText(fmt::format("ShuffleCount: {0}", shuffleCount));
}

void DevelopGameView::ShowItemUseCount() {
    std::vector<std::string> entries;
    // The precision cuts names to three letters: HAMMER used twice reads "HAM:2".
    for (const auto& [type, count] : itemUseCount)
        entries.push_back(fmt::format("{0:.3}:{1}", engine::EnumName(type), count));
    itemUseCountText->SetText(fmt::format("Use: {}", fmt::join(entries, " | ")));
}

void DevelopGameView::OnClickShow() {
    // Ends a running fade first, so that two of them don't pull at the same opacity. Only a fully
    // visible view fades out: a press at 0.4 heads for 1, whichever way it was going.
    fade.Kill();
    fade = engine::FadeTo(*canvasGroup, canvasGroup->Opacity() >= 1 ? 0 : 1, 0.5).SetUnscaled();
}

void DevelopGameView::WhenEnabled() {
    HotKeyHelper::AddKeyBindings(*this,
                                 {{"디버그뷰 열기/닫기", "S", {"Left Alt"}, [this] { OnClickShow(); }}});
}

void DevelopGameView::WhenDisabled() {
    // The bound action captures this, so it has to go when the view is disabled.
    HotKeyHelper::RemoveKeyBindings(*this);
}

void DevelopGameView::EachFrame() {
    // Rounds to the nearest second: 12.6 shows as 13.
    playTimeText->SetText(
        fmt::format("PlayTime: {0}", std::lrint(engine::FrameLoop::Current().Time() - startTime)));
}

void DevelopGameView::Describe(engine::Fields& fields) {
    fields.Add("canvasGroup", canvasGroup)
        .Add("levelText", levelText)
        .Add("dataSetText", dataSetText)
        .Add("difficultyText", difficultyText)
        .Add("itemUseCountText", itemUseCountText)
        .Add("moveCountText", moveCountText)
        .Add("shuffleCountText", shuffleCountText)
        .Add("playTimeText", playTimeText);
}

}  // namespace tools
