#pragma once

#include "platform/backend_config/environment.h"
#include "services/competition/data/vantrell_my_data.h"

namespace services::vantrell {

struct VantrellMyDataSet {
    void Fields(engine::JsonFields& fields);

    // From a ranking to the key of the user whose record is about it.
    engine::OrderedMap<std::string, std::string> rankingUniqueIdTable;
    engine::OrderedMap<std::string, SharedMyData> myDatas;
    // In whose groups those records are. Empty until it is known.
    std::string userId;
    // By ranking, what the player has scored in an account that he has left with his game. It counts in this
    // one, as soon as that is in the ranking too.
    engine::OrderedMap<std::string, int> carriedPoints;
    engine::Moment carriedAt;  // the service's time
};

// One record for each competition user, in one preference for each environment. Only Save writes.
class VantrellMyDataStorage {
public:
    explicit VantrellMyDataStorage(platform::Environment environment) : environment(environment) {}

    std::string SaveKey() const;
    // What is damaged is logged, and the rest is kept: it may hold points that the service hasn't got.
    void Load();
    void Save() const;

    // In place of the key's former record.
    void Add(const std::string& key, SharedMyData myData);
    void Remove(const std::string& key);
    // Removes the records of rankings in which the reply lists no group.
    void TrimWithGetRankingDocumentsResponse(const GetRankingDocumentsResult& resp);

    const std::string& UserId() const { return dataSet.userId; }
    void SetUserId(std::string userId) { dataSet.userId = std::move(userId); }
    void CarryPoints(const VantrellMyData& record);
    engine::Moment CarriedAt() const { return dataSet.carriedAt; }
    void SetCarriedAt(engine::Moment now) { dataSet.carriedAt = now; }
    bool HasCarriedPoints(const std::string& rankingUniqueId) const {
        return dataSet.carriedPoints.contains(rankingUniqueId);
    }
    void DropCarriedPoints(const std::string& rankingUniqueId) {
        dataSet.carriedPoints.erase(rankingUniqueId);
    }
    // They are the record's by then, and still to be sent.
    void CountCarriedPoints(VantrellMyData& record);

    SharedMyData GetMyData(const std::string& key) const;
    std::optional<std::string> GetKeyByRankingUniqueId(const std::string& rankingUniqueId) const;
    std::vector<std::string> GetAllRankingUniqueIds() const;
    bool IsEmpty() const { return dataSet.myDatas.empty(); }

private:
    void LoadRecord(const std::string& key, const engine::JsonValue& stored, bool isBackup);

    platform::Environment environment;
    VantrellMyDataSet dataSet;
};

}  // namespace services::vantrell
