#pragma once

#include "platform/player_record/records.h"

namespace platform::pivrel {

enum class PivrelState { TryInitialize, Ready, FailInitialize };

// What the back end knows of the player's purchases, and by that the help desk's payer flag. It becomes ready
// once it is clear whose data the device holds. Each call waits up to 15 seconds for that. Only a purchase is
// tried again, until it has arrived, also in later runs.
class PivrelHelper {
public:
    static constexpr const char* PIVREL_PU_KEY = "pivrel_pu";

    // From now on it follows the account and the cloud save.
    static void AfterAssembliesLoaded();

    static bool IsReady();
    static void SetIsReady(bool isReady);
    static std::string RepoId();
    // True when the account is ready as well.
    static engine::Task<bool> WaitUntilReady();

    // This game's records of all accounts that have had the player's social id.
    static engine::Task<std::optional<std::vector<PivrelData>>> GetRawData();
    static engine::Task<std::optional<PivrelData>> GetData();
    // The player's own record, with the totals of all. Nothing when it isn't among them.
    static std::optional<PivrelData> MergeRawData(const std::vector<PivrelData>& records);
    static engine::Task<std::optional<GlobalData>> GetGlobalData();

    static engine::Task<> SetPuToHelpMetaData();
    // Notes the purchase within the call, without saving: its report belongs to the write that grants it.
    static engine::Task<> UpdatePurchase(std::string purchaseItem, std::string purchasePrice);
    static engine::Task<> UpdateSocial();
};

}  // namespace platform::pivrel
