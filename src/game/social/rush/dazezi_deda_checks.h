#pragma once

#include "game/meta/home/flow/base_checkable_popup.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/social/rush/dazezi_deda_popups.h"

// What the home shows of the rush by itself, each once in a round.
namespace game {

class DazeziDedaAlarmPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return DazeziDedaAlarmPopup::Name; }
    ui::AnyValue PopupOpenParam() const override { return DazeziDedaAlarmPopup::State::BeforeJoin; }
    bool CanShow() const override { return DazeziDedaHelper::Instance().CanExposeAlarmPopup(); }
};

class DazeziDedaRankStartPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return DazeziDedaPopup::Name; }
    bool CanShow() const override { return DazeziDedaHelper::Instance().CanExposeRankStartPopup(); }
    engine::Task<ui::AnyValue> ShowPopup() override {
        return DazeziDedaHelper::Instance().ShowStartRankPopupProcess();
    }
};

class DazeziDedaRankEndPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return DazeziDedaPopup::Name; }
    bool CanShow() const override { return DazeziDedaHelper::Instance().CanExposeRankEndPopup(); }
    engine::Task<ui::AnyValue> ShowPopup() override {
        return DazeziDedaHelper::Instance().ShowEndRankPopupProcess();
    }
};

}  // namespace game
