#pragma once

#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"
#include "game/social/leaderboard/leaderboard_data_helper.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

struct GamificationItemUIInfo;

// What stands above the rows. The position is the row's, in the world.
class ILeaderboardItemClickListener {
public:
    virtual ~ILeaderboardItemClickListener() = default;
    virtual void OnClickLeaderboardItem(const services::marquel::MarquelItemData& data, engine::Vec2 pos) = 0;
    virtual void OnClickMyLeaderboardItem(const services::marquel::MarquelItemData& data,
                                          engine::Vec2 pos) = 0;
};

// A row of a leaderboard. Rows come from the pool, so SetData sets all that they show.
class LeaderboardItem : public engine::Component, public engine::ClickListener {
public:
    // Without data it shows what it showed last. None when it can't be made, which is logged.
    static LeaderboardItem* Create(engine::SceneObject& parentRT, Group groupType,
                                   const LeaderboardRow& data = {});
    static void Destroy(engine::SceneObject& item);

    // None, or a row of another group, is reported and changes nothing.
    virtual void SetData(const LeaderboardRow& newData) = 0;
    const LeaderboardRow& Data() const { return data; }

    void OnPointerClick(const engine::PointerEvent&) override;
    void Describe(engine::Fields& fields) override;

protected:
    // Keeps the row when it is of that kind.
    template <typename T>
    const T* Take(const LeaderboardRow& row, std::string_view className) {
        const auto* const castedData = dynamic_cast<const T*>(row.get());
        if (castedData) data = row;
        if (!castedData) ReportBadData(className, row);
        return castedData;
    }
    // These two are asked only while it has data.
    virtual bool IsMine() const = 0;
    virtual bool HasTeam() const = 0;

    // Ground, rank and name in the player's own look or in that of the others, which it hands on.
    const GamificationItemUIInfo& DrawRanked(engine::TextLabel& name);

    engine::Image* bg = nullptr;
    // A template may leave these out.
    engine::Image* teamBadge = nullptr;
    engine::Image* rankBadge = nullptr;
    engine::TextLabel* rank = nullptr;

private:
    template <typename T>
    static T* CreateInternal(engine::SceneObject& parent, const LeaderboardRow& data);
    static void ReportBadData(std::string_view className, const LeaderboardRow& row);

    LeaderboardRow data;
};

// What the rows of players and of friends share.
class LeaderboardUserItem : public LeaderboardItem {
public:
    void Describe(engine::Fields& fields) override;

protected:
    bool IsMine() const override;
    bool HasTeam() const override { return User().HasTeam(); }
    void DrawNamesAndLevel();

    engine::TextLabel* userName = nullptr;
    engine::TextLabel* userTeamName = nullptr;
    engine::TextLabel* levelCount = nullptr;

private:
    const services::marquel::MarquelUserItemDataBase& User() const;
};

class LeaderboardPlayerItem final : public LeaderboardUserItem {
public:
    static constexpr std::string_view ClassName = "LeaderboardPlayerItem";

    void SetData(const LeaderboardRow& newData) override;
    void Describe(engine::Fields& fields) override;

private:
    void SetUi();

    engine::TextLabel* labelText = nullptr;
};

// It shows no rank, and the same picture for everyone.
class LeaderboardFriendItem final : public LeaderboardUserItem {
public:
    static constexpr std::string_view ClassName = "LeaderboardFriendItem";

    void SetData(const LeaderboardRow& newData) override;
    void SetUserName(const std::string& name);
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* userProfile = nullptr;
};

class LeaderboardTeamItem final : public LeaderboardItem {
public:
    static constexpr std::string_view ClassName = "LeaderboardTeamItem";

    void SetData(const LeaderboardRow& newData) override;
    void Describe(engine::Fields& fields) override;

private:
    bool IsMine() const override;
    bool HasTeam() const override { return true; }
    void SetUi();

    engine::TextLabel* teamName = nullptr;
    engine::Image* capacityBg = nullptr;
    engine::TextLabel* capacityText = nullptr;
    engine::TextLabel* scoreText = nullptr;
    std::vector<engine::TextLabel*> labelTexts;
};

}  // namespace game
