/*
 * Fills one ranking row from shared item data and turns a tap on it into a call to a listener
 * among its ancestors. SetData draws what all rows have in common, then leaves the rest to the
 * derived class through Draw. Taps work on the data that SetData kept. The creator takes rows from
 * the pool, fills them when it has data, and hands them back.
 */
#include "game/social/ranking/competition/vantrell_rush_item.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/debugger.h"
#include "game/social/ranking/ancestors.h"
#include "game/social/ranking/gamification_item_ui_informer.h"
#include "resources/pool/pool.h"

#include <fmt/format.h>

namespace game {

using namespace engine;
using foundation::Debugger;

void VantrellRushItem::SetData(const SharedData& data) {
    auto casted = std::dynamic_pointer_cast<const CompetitionItemData>(data);
    if (!casted)
        return Debugger::Assert(false, fmt::format("VantrellRush :: {0} :: {0}Item :: data is null", event));
    // Kept before Draw runs, since IsMyItem and HasTeam answer from it and a derived Draw may ask
    // them.
    castedData = std::move(casted);

    GamificationItemUIInformer::SetRank(*rankBadge, *rank, data->Rank(), maximumRank);
    userName->SetText(data->Name());
    const std::string teamName = castedData->TeamName();
    // A name made only of spaces, tabs or line breaks counts as no team and switches the label
    // off. It is set both ways, because a pooled row may have shown another player before.
    userTeamName->Object().SetActive(teamName.find_first_not_of(" \t\r\n") != std::string::npos);
    userTeamName->SetText(teamName);
    score->SetText(std::to_string(data->Score()));
    Draw(*castedData);
}

void VantrellRushItem::SetUserName(const std::string& name) {
    Debugger::Assert(!name.empty(),
                     fmt::format("VantrellRush :: {}Item :: SetUserName : name is null or empty !", event));
    userName->SetText(name);
}

Vec2 VantrellRushItem::MyPosition() const {
    return bg->Object().Rect()->WorldArea().At({0.5f, 0.5f});
}

void VantrellRushItem::OnPointerClick(const PointerEvent&) {
    PlayClickSound();
    auto* const listener =
        Extensions::GetComponentInParentRecursive<IVantrellRushItemClickListener>(Object());
    if (!listener) return;
    // Both questions answer false while castedData is null, so neither branch dereferences a
    // missing item. For another player without a team, the tap ends with the sound alone.
    if (IsMyItem()) {
        listener->OnClickMyVantrellRushItem(*castedData, MyPosition());
    } else if (HasTeam()) {
        listener->OnClickVantrellRushItem(*castedData, MyPosition());
    }
}

void VantrellRushItem::Describe(Fields& fields) {
    fields.Add("bg", bg)
        .Add("teamBadge", teamBadge)
        .Add("rankBadge", rankBadge)
        .Add("rank", rank)
        .Add("userName", userName)
        .Add("userTeamName", userTeamName)
        .Add("score", score);
}

VantrellRushItem& VantrellRushItemCreator::Create(SceneObject& parent,
                                                  const VantrellRushItem::SharedData& data) const {
    VantrellRushItem& item = *resources::Pool::GetItem<VantrellRushItem>(templateName, &parent);
    // A reused row may still carry another scale.
    item.Object().SetLocalScale(1);
    if (data) item.SetData(data);
    return item;
}

void VantrellRushItemCreator::Destroy(SceneObject& item) const {
    resources::Pool::AbandonImmediate(item);
}

}  // namespace game
