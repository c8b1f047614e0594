#pragma once

#include "foundation/core/subject_manager.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class JsonFields;
}

namespace game {

// One variant of the sequence of levels.
struct DataSet {
    void Fields(engine::JsonFields& fields);

    std::string postfix;
    int portion = 0;          // its weight in the draw
    bool isLevelSet = false;  // it has level files of its own
};

// The list of sets, as it ships.
struct DataSetHandler {
    void Fields(engine::JsonFields& fields);

    std::vector<DataSet> dataSets;
    bool isNewUserOnly = false;           // who has updated the game draws again
    bool willUpdateUserGoMaster = false;  // who has updated the game plays MASTER
};

class IDataSetChanged : public foundation::SubjectEvent<IDataSetChanged> {
public:
    virtual void OnDataSetChanged(const DataSet& current) = 0;
};

// What the choice needs of the player's profile, which lies above the rules.
struct DataSetPlayer {
    std::string deviceId;
    bool hasUpdated = false;  // since the installation
    std::function<void(std::string)> setPrefix{};
};

// Decides which set the player gets: a tester's choice, else the rule for those who have updated the game,
// else a draw that always comes out the same on one device. Without a player, as in the level tools, it is
// MASTER, and nothing is stored.
class DataSetManager {
public:
    static constexpr const char* MasterSetName = "MASTER";

    // At start-up, before anything asks.
    static void SetPlayer(DataSetPlayer player);
    // For IDataSetChanged.
    static foundation::SubjectManager& Subject();

    // Read once in a run.
    static const game::DataSetHandler& DataSetHandler();
    // MASTER alone when the list is missing or damaged, which is reported.
    static game::DataSetHandler LoadDataSetHandler();
    static std::string LoadJson();
    static const std::vector<DataSet>& Sets() { return DataSetHandler().dataSets; }
    static std::vector<std::string> Postfixes();

    // Of the set in force.
    static std::string GetPostfix();
    // The draw's, until GetPostfix or a tester has chosen another.
    static const DataSet& GetCurrentSetInfo();
    static void CalculateDataSet();

    // -- a tester's choice, which is stored. Empty for none.
    static std::string ManualPostfix();
    // Holds from the next GetPostfix on. One that is not listed clears the choice.
    static void SetManualPostfix(const std::string& postfix);
    enum class Among { AllSets, LevelSets };
    static void ChangeToNextDataSet(Among among = Among::AllSets);
    // Throws std::out_of_range for a place that the list does not have.
    static void ChangeToDataSetIndex(int index);
};

}  // namespace game
