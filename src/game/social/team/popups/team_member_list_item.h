#pragma once

#include "engine/scene/touch_events.h"
#include "game/social/ranking/hover_bubble.h"
#include "game/social/team/widgets/team_screen_helper.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game::troupel {

class ITeamMemberClickListener {
public:
    virtual ~ITeamMemberClickListener() = default;
    // With the row's place in the world.
    virtual void OnClickTeamMember(const TeamMember& member, engine::Vec3 position) = 0;
};

struct TeamMemberExtension {
    // Below 0 when `a` comes first: by level, then by help.
    static int Compare(const TeamMember& a, const TeamMember& b);
};

// Names a leader or a co-leader, and is hidden for all others.
class JobPositionTag final : public engine::Component {
public:
    void Initialize(MemberRank rank);

    void Describe(engine::Fields& fields) override;

private:
    engine::Image* leaderBadge = nullptr;
    engine::TextLabel* label = nullptr;
};

class TeamMemberListItem final : public engine::Component, public engine::ClickListener {
public:
    enum class Whose { Others, Mine };

    void SetData(int index, const TeamMember& member);
    void SetUi(Whose whose);

    void OnPointerClick(const engine::PointerEvent&) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Image *bg = nullptr, *rankBadge = nullptr, *helpBg = nullptr;
    engine::TextLabel *rank = nullptr, *memberName = nullptr, *helpCount = nullptr, *level = nullptr;
    std::vector<engine::TextLabel*> labelTexts;
    JobPositionTag* jobPositionTag = nullptr;
    TeamMember memberData;
};

// The bubble of a team's member (game::HoverBubble is any bubble): offers what the player may do to him. Its
// buttons call the popup that holds it.
class HoverBubble final : public game::HoverBubble {
public:
    void Show(Position position, const TeamMember& member);
    TeamMember Member() const { return Data().Or<TeamMember>(); }

    void Describe(engine::Fields& fields) override;

private:
    void UpdateUI(const TeamMember& target);

    engine::SceneObject *kick = nullptr, *makeCoLeader = nullptr, *demoteCoLeader = nullptr;
};

}  // namespace game::troupel
