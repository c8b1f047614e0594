#pragma once

#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"
#include "game/social/ranking/competition/competition_item_data.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// What stands above the rows. The position is the row's, in the world.
class IVantrellRushItemClickListener {
public:
    virtual ~IVantrellRushItemClickListener() = default;
    // The row of another player who has a team.
    virtual void OnClickVantrellRushItem(const CompetitionItemData& itemData, engine::Vec2 position) = 0;
    virtual void OnClickMyVantrellRushItem(const CompetitionItemData& itemData, engine::Vec2 position) = 0;
};

// A row of the rush's or the league's ranking, on the template "RankingRow". Rows come from the pool, so
// SetData sets all that they show.
class VantrellRushItem : public engine::Component, public engine::ClickListener {
public:
    using SharedData = std::shared_ptr<const vantrell::VantrellItemData>;

    // None, or the data of no such event, is reported and changes nothing.
    void SetData(const SharedData& data);
    const CompetitionItemData* Data() const { return castedData.get(); }
    void SetUserName(const std::string& name);

    engine::Vec2 MyPosition() const;
    bool IsMyItem() const { return castedData && castedData->IsMine(); }
    bool HasTeam() const { return castedData && castedData->HasTeam(); }

    void OnPointerClick(const engine::PointerEvent&) override;
    void Describe(engine::Fields& fields) override;

protected:
    // The event's name is for the log.
    VantrellRushItem(const char* event, int maximumRank) : event(event), maximumRank(maximumRank) {}

    virtual void PlayClickSound() const = 0;
    // What is the event's own, after rank, names and score.
    virtual void Draw(const CompetitionItemData& data) = 0;

    engine::Image* bg = nullptr;
    engine::Image* teamBadge = nullptr;
    engine::Image* rankBadge = nullptr;
    engine::TextLabel* rank = nullptr;
    engine::TextLabel* userName = nullptr;
    engine::TextLabel* userTeamName = nullptr;
    engine::TextLabel* score = nullptr;

private:
    const char* event;
    int maximumRank;
    std::shared_ptr<const CompetitionItemData> castedData;
};

// Takes rows from the pool, and gives them back.
class VantrellRushItemCreator {
public:
    explicit VantrellRushItemCreator(std::string templateName) : templateName(std::move(templateName)) {}
    virtual ~VantrellRushItemCreator() = default;

    // Without data it shows what it showed last.
    VantrellRushItem& Create(engine::SceneObject& parent,
                             const VantrellRushItem::SharedData& data = {}) const;
    virtual void Destroy(engine::SceneObject& item) const;

private:
    std::string templateName;
};

}  // namespace game
