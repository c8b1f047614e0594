#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task.h"
#include "foundation/scene/singleton_component.h"
#include "game/meta/economy/analytics/log_file_uploader.h"
#include "platform/core/progress.h"

namespace game {

// Brings the game up in two halves: the platform with the wallet, then the game's own modules. A step that
// fails is logged and the next one follows, but for one thing: without a wallet the first half throws what is
// wrong, and doesn't count as done.
class Director final : public foundation::SingletonComponent<Director> {
public:
    // The first half is done.
    static bool IsDirectorInitialized();
    // What the phone says at this moment; no server is asked.
    static bool IsNetworkOK();
    // Tells the cloud save, whenever the account starts, in what two copies must differ for the player to be
    // asked.
    static void RegisterOnBeforeOstraneInit();

    // Uploads the wallet after each change.
    static void SetWalletChangeCallback();

    // The first half, once a run.
    static engine::Task<> InitializeAtSplashScene(platform::Progress progress = {});
    // The second half.
    static engine::Task<> InitModulesAsync();
    // Both.
    static engine::Task<> InitializeAtMainScene();
    // The bundles' catalogue and the tables of the levels. The game runs on without what is damaged.
    static void LoadLevelData();
    // One item a frame.
    static engine::Task<> WarmUpPoolAsync();

    void UploadLog(LogFileUploader::DoneCallback onDone) { logFileUploader->Dispatch(std::move(onDone)); }
    void DeleteCache() { logFileUploader->ClearAllLogFiles(); }

    void Init() override;

private:
    LogFileUploader* logFileUploader = nullptr;
};

}  // namespace game
