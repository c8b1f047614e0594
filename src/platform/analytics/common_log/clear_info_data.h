#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {
class JsonFields;
}

namespace platform::commonlog {

enum class WinInfo { CANCEL = -1, FAIL = 0, WIN = 1 };

struct ClearMissionInfo {
    std::string name;
    int count = 0;

    void Fields(engine::JsonFields& fields);
};
using ClearMissionInfos = std::vector<ClearMissionInfo>;

// What is gathered while the level is played.
struct ClearInfoDataMain {
    int earnMoveCount = 0;
    int continueCount = 0;
    std::optional<std::string> assetBundleVersion;
    std::optional<std::string> dynamicDifficulty;
    // Fixed by a pause: when a saved attempt is sent, the player is somewhere else.
    std::optional<std::string> stageName;
    std::optional<std::string> narrowness;
    std::vector<std::string> usedItems;
    std::vector<std::string> inventoryItems;
    std::optional<std::string> failReason;
    std::string customData;

    void Fields(engine::JsonFields& fields);
};

struct ClearInfoDataOnStart {
    int previousStar = 0;
    bool isLastLv = false;  // the player's first attempt at it
    int givenMove = 0;
    std::optional<ClearMissionInfos> startMissionInfo = {};
    float playStart = 0;  // seconds of game time

    void Fields(engine::JsonFields& fields);
};

struct ClearInfoDataOnFinish {
    WinInfo winInfo = WinInfo::FAIL;
    int currentStar = 0;
    int leftMove = 0;
    std::optional<ClearMissionInfos> finishMissionInfos = {};
    int endScore = 0;
    float playEnd = 0;

    void Fields(engine::JsonFields& fields);
};

// One attempt at a level, and the records that are made of it.
struct ClearInfoData {
    static constexpr size_t LogMaxLength = 99;

    // Item lists that are too long for the record follow it as two events of their own.
    void SendLog() const;
    void SendNarrownessLog(WinInfo winInfo) const;

    ClearInfoDataMain main;
    std::optional<ClearInfoDataOnStart> onStart;
    std::optional<ClearInfoDataOnFinish> onFinish;

private:
    bool IsComplete() const { return onStart && onFinish; }
    std::string StageName() const;
    std::string StarInfo() const;
    std::string MoveInfo() const;
    std::string MakeMissionInfo() const;
    void SendItems(const char* eventName, const std::string& items) const;
};

// Keeps an attempt in the preferences while the game may be killed in the background.
class ClearInfoDataSerializer {
public:
    static constexpr const char* SaveKey = "ClearInfoLogger_SaveKey";
    static constexpr const char* SaveStartLogKey = "ClearInfoMaker_SaveStartLogKey";
    static constexpr const char* SaveEndLogKey = "ClearInfoMaker_SaveEndLogKey";

    static bool HasSavedLog();
    static void SaveLog(const ClearInfoData& data);
    // Nothing when there is none, or a damaged one, which is logged.
    static std::optional<ClearInfoData> LoadSavedLog();
    static void RemoveSavedLog();
};

}  // namespace platform::commonlog
