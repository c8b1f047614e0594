#pragma once

#include "services/leaderboard/wire/records.h"
#include "services/ranking/team_info.h"

namespace services::marquel {

// One row of a list. A faulty entry still makes a row, whose texts are empty, so that the ranks stay right.
class MarquelItemData {
public:
    using ResponseItem = std::shared_ptr<const IResponseItemData>;

    virtual ~MarquelItemData() = default;

    // QorviConstants::Success or Fail.
    virtual int SetData(const ResponseItem& responseItemData, int rank) = 0;

    int Rank() const { return rank; }  // from 1
    void SetRank(int value) { rank = value; }
    // 0 without a team; TeamInfo::noBadge for a player whose team came without one.
    int TeamBadgeIndex() const { return teamBadgeIndex; }
    void SetTeamBadgeIndex(int value) { teamBadgeIndex = value; }

protected:
    // Reports what is wrong with the arguments of SetData, and takes the rank.
    void BeginSetData(std::string_view kind, const ResponseItem& responseItemData, int rank);

private:
    int rank = 0;
    int teamBadgeIndex = 0;
};

// A player or a friend.
class MarquelUserItemDataBase : public MarquelItemData {
public:
    int SetData(const ResponseItem& responseItemData, int rank) override;

    // None when the entry was faulty.
    const UserItemData* ItemData() const { return data.get(); }
    std::string UserId() const { return data ? data->userId : ""; }
    int Score1() const { return data ? data->score1 : 0; }
    int Score2() const { return data ? data->score2 : 0; }
    std::string Country() const { return data ? data->country : ""; }
    const std::string& Name() const { return name; }
    void SetName(std::string value) { name = std::move(value); }

    bool HasTeam() const { return hasTeam; }
    void SetHasTeam(bool value) { hasTeam = value; }
    std::string TeamId() const { return TeamInfo() ? TeamInfo()->teamId : ""; }
    std::string TeamName() const { return TeamInfo() ? TeamInfo()->teamName : ""; }
    // These two are made when they are first asked for, and may be none.
    const services::TeamInfo* TeamInfo() const;
    platform::common_db::CommonDBData* Common() const;

protected:
    virtual std::string_view Kind() const = 0;
    // None for an item of another list.
    virtual std::shared_ptr<const UserItemData> OwnKindOf(const ResponseItem& responseItemData) const = 0;

private:
    void SetItemData(const ResponseItem& responseItemData);

    std::shared_ptr<const UserItemData> data;
    std::string name;
    bool hasTeam = false;
    mutable std::optional<services::TeamInfo> teamInfo;
    mutable std::optional<platform::common_db::CommonDBData> common;
};

class MarquelPlayerItemData final : public MarquelUserItemDataBase {
    std::string_view Kind() const override { return "MarquelPlayerItemData"; }
    std::shared_ptr<const UserItemData> OwnKindOf(const ResponseItem& responseItemData) const override {
        return std::dynamic_pointer_cast<const PlayerItemData>(responseItemData);
    }
};

class MarquelFriendItemData final : public MarquelUserItemDataBase {
    std::string_view Kind() const override { return "MarquelFriendItemData"; }
    std::shared_ptr<const UserItemData> OwnKindOf(const ResponseItem& responseItemData) const override {
        return std::dynamic_pointer_cast<const FriendItemData>(responseItemData);
    }
};

class MarquelTeamItemData final : public MarquelItemData {
public:
    int SetData(const ResponseItem& responseItemData, int rank) override;

    // None when the entry was faulty.
    const TeamItemData* ItemData() const { return data.get(); }
    std::string TeamId() const { return data ? data->teamId : ""; }
    std::string Name() const { return data ? data->name : ""; }
    int Score() const { return data ? data->score : 0; }
    int MemberCount() const { return data ? data->memberCount : 0; }
    std::string Country() const { return data ? data->country : ""; }

    // The default also stands in for a value that is no number, which is reported.
    int GetMetaDataToIntSafely(std::string_view key, int defaultValue) const;

private:
    std::shared_ptr<const TeamItemData> data;
};

}  // namespace services::marquel
