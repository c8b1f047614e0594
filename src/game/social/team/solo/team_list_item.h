#pragma once

#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"
#include "game/social/team/widgets/team_screen_helper.h"

namespace engine {
class Button;
class Image;
class TextLabel;
}  // namespace engine

namespace game::troupel {

class ITeamButtonListener {
public:
    virtual ~ITeamButtonListener() = default;
    virtual void OnClickTeamButton(const std::string& teamId) = 0;
};

// A row of a list of teams. A tap anywhere on it goes to the listener above it.
class TeamListItem final : public engine::Component, public engine::ClickListener {
public:
    void SetData(const Team& team);
    void OnClickJoin();

    void OnPointerClick(const engine::PointerEvent&) override { OnClickJoin(); }
    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel *memberCount = nullptr, *teamName = nullptr;
    engine::Image* teamBadge = nullptr;
    engine::Button *btn = nullptr, *greyBtn = nullptr;
    std::string teamId;
};

}  // namespace game::troupel
