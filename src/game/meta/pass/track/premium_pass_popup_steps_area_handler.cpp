#include "game/meta/pass/track/premium_pass_popup_steps_area_handler.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "game/meta/pass/track/premium_pass_popup_step_items.h"
#include "resources/pool/pool.h"
#include "ui/lists/table_view.h"

namespace game {

using namespace engine;

constexpr float middleOfView = 0.5f;

int PremiumPassPopupStepsAreaHandler::ConvertToStepIndexInScrollArea(int stepIndex) {
    return std::min(stepIndex + startCells, PremiumPassHelper::TierCount() - 1);
}

const PremiumPassStep& PremiumPassPopupStepsAreaHandler::GetStepInfo(int cell) {
    if (cell >= startCells) return *PremiumPassHelper::GetStep(ConvertToStepIndex(cell));
    return *PremiumPassHelper::GetStartStep(cell == 0 ? PremiumPassStep::Type::Free
                                                      : PremiumPassStep::Type::Premium);
}

Vec2 PremiumPassPopupStepsAreaHandler::CalculateScrollAnchorPos(int cell) const {
    return {tableView->Content()->AnchoredPosition().x, stepHeight * static_cast<float>(cell)};
}

// -- the list's questions

void PremiumPassPopupStepsAreaHandler::Initialize(float canvasWidth) {
    stepWidth = canvasWidth;
    answers = {tableView->OnGetTotalCellItemCount(TableViewOnOnGetTotalCellItemCount),
               tableView->OnGetCellItemSize([this](int cell) { return TableViewOnOnGetCellItemSize(cell); }),
               tableView->OnGetCellItem([this](int cell) { return TableViewOnOnGetCellItem(cell); }),
               tableView->OnReleaseCellItem([this](SceneObject& row) { TableViewOnOnReleaseCellItem(row); })};
}

void PremiumPassPopupStepsAreaHandler::UnInitialize() {
    tableView->ClearAllCells();
    answers.clear();
}

int PremiumPassPopupStepsAreaHandler::TableViewOnOnGetTotalCellItemCount() {
    return PremiumPassHelper::TierCount();
}

Vec2 PremiumPassPopupStepsAreaHandler::TableViewOnOnGetCellItemSize(int cell) const {
    return {stepWidth, cell == PremiumPassHelper::TierCount() - 1 ? bonusStepHeight : stepHeight};
}

SceneObject* PremiumPassPopupStepsAreaHandler::TableViewOnOnGetCellItem(int cell) {
    const PremiumPassStep& step = GetStepInfo(cell);
    auto* const row = resources::Pool::GetItem<PremiumPassPopupRow>(
        step.IsSpecialReward() ? "PremiumPassPopupSpecialRewardStepItem" : "PremiumPassPopupStepItem",
        &tableView->Content()->Object());
    row->Object().SetLocalScale(1);
    row->SetWidth(stepWidth);
    row->Init(ConvertToStepIndex(cell), step);

    const auto shown = shownItems.insert_or_assign(cell, &row->Object()).first;
    row->Object().SetSiblingIndex(static_cast<int>(std::distance(shownItems.begin(), shown)));
    return &row->Object();
}

void PremiumPassPopupStepsAreaHandler::TableViewOnOnReleaseCellItem(SceneObject& row) {
    std::erase_if(shownItems, [&row](const auto& shown) { return shown.second == &row; });
    row.Get<PremiumPassPopupRow>()->UnInit();
    resources::Pool::AbandonImmediate(row);
}

template <typename Row>
std::vector<Row*> PremiumPassPopupStepsAreaHandler::RowsInView(int firstCell, int lastCell) const {
    std::vector<Row*> rows;
    for (const auto& [cell, object] : shownItems) {
        Row* const row = object->template Get<Row>();
        if (row && firstCell <= cell && cell <= lastCell) rows.push_back(row);
    }
    return rows;
}

// -- where it stands

void PremiumPassPopupStepsAreaHandler::InitPos(int stepIndex) {
    const bool isTutorial = PremiumPassPopup::AnimTypeNow() == PremiumPassPopup::AnimType::Tutorial;
    const int cell = isTutorial ? PremiumPassHelper::TierCount() : ConvertToStepIndexInScrollArea(stepIndex);
    tableView->RefreshAll(ui::ResetPos::Yes, cell, middleOfView, 0);
}

void PremiumPassPopupStepsAreaHandler::FocusWhenTutorial() {
    tableView->FocusItem(0, middleOfView, 0);
}

void PremiumPassPopupStepsAreaHandler::RefreshView() {
    for (auto* row : RowsInView<PremiumPassPopupStepItem>())
        row->Refresh();
}

// -- animations

Task<> PremiumPassPopupStepsAreaHandler::AnimScrollMove(int destStepIndex) {
    constexpr float seconds = 1;
    tableView->FocusItem(ConvertToStepIndexInScrollArea(destStepIndex), middleOfView, seconds);
    co_await Delay(seconds);
}

void PremiumPassPopupStepsAreaHandler::AnimTierComplete(int startIndex, int destIndex) {
    const int start = ConvertToStepIndexInScrollArea(startIndex),
              dest = ConvertToStepIndexInScrollArea(destIndex);
    for (auto* row : RowsInView<PremiumPassPopupStepItem>(start + 1, dest))
        row->AnimTierComplete();
    for (auto* row : RowsInView<PremiumPassPopupSpecialRewardStepItem>(dest, dest))
        row->AnimComplete();
}

void PremiumPassPopupStepsAreaHandler::AnimPrevStep(int startIndex, int destIndex) {
    const int start = ConvertToStepIndexInScrollArea(startIndex),
              dest = ConvertToStepIndexInScrollArea(destIndex);
    for (auto* row : RowsInView<PremiumPassPopupStepItem>(start, dest - 1))
        row->AnimPrevStep();
}

void PremiumPassPopupStepsAreaHandler::AnimTierUnlock(int stepIndex) {
    const int cell = ConvertToStepIndexInScrollArea(stepIndex);
    for (auto* row : RowsInView<PremiumPassPopupRow>(cell, cell))
        row->AnimTierUnlock();
}

void PremiumPassPopupStepsAreaHandler::AnimPremiumUnlock() {
    for (auto* row : RowsInView<PremiumPassPopupRow>())
        row->AnimPremiumUnlock();
}

void PremiumPassPopupStepsAreaHandler::Describe(Fields& fields) {
    fields.Add("tableView", tableView).Add("stepHeight", stepHeight).Add("bonusStepHeight", bonusStepHeight);
}

}  // namespace game
