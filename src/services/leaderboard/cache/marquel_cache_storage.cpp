/*
 * Keeps the last players and teams lists in two encrypted files and hands them out again. Every
 * save and load first passes Prepare, which refuses while there is no password and otherwise makes
 * the shared CacheFiles. Making them also deletes the legacy file, once. The reading and writing
 * itself is done by CacheFile.
 */
#include "services/leaderboard/cache/marquel_cache_storage.h"

#include "foundation/diagnostics/qorvi_logger.h"
#include "services/leaderboard/wire/marquel_config.h"

namespace services::marquel {
namespace {

using foundation::QorviConstants;
using foundation::QorviLogger;
using Storage = MarquelCacheStorage;

std::string CachePath(const std::string& name) {
    return Storage::CacheDirectory + name + engine::SaveFile::extension;
}

// Made by the first Prepare that succeeds.
struct CacheFiles : foundation::Singleton<CacheFiles> {
    // Runs after both files below are set up, as members come before the constructor's body.
    CacheFiles() { Storage::DeleteLegacyFile(); }

    // The password is read when the file object is made and kept from then on. That is why nothing
    // may touch CacheFiles before Prepare has found one.
    CacheFile<PlayersListResponse> playersFile{Storage::PLAYERS_KEY,
                                               Storage::CreateSettings(CachePath("marquel_players"))};
    CacheFile<TeamsListResponse> teamsFile{Storage::TEAMS_KEY,
                                           Storage::CreateSettings(CachePath("marquel_teams"))};
};

bool IsPrepared() {
    return Storage::Prepare() == QorviConstants::Success;
}

// The member pointer picks the file, so both lists share these checks.
template <typename T>
int RequestSave(CacheFile<T> CacheFiles::*file, std::shared_ptr<const T> resp) {
    // A null reply fails before anything is prepared, and the stored list stays.
    if (!resp || !IsPrepared()) return QorviConstants::Fail;
    (CacheFiles::Instance().*file).RequestSave(std::move(resp));
    // Means that the save was requested, not that it was written: a later failure shows only in
    // the log.
    return QorviConstants::Success;
}

}  // namespace

// A failure leaves nothing behind, so it can simply be called again once the password is there.
// The password is tested at each call, also after the files exist.
int MarquelCacheStorage::Prepare() {
    if (MarquelConfig::EncryptionPassword().IsEmpty()) {
        QorviLogger::Log("Marquel :: MarquelCacheStorage :: fail Prepare : defaultSettings is null");
        return QorviConstants::Fail;
    }
    // Called only to have the files made; later calls find them ready.
    CacheFiles::Instance();
    return QorviConstants::Success;
}

int MarquelCacheStorage::SavePlayers(std::shared_ptr<const PlayersListResponse> resp) {
    return RequestSave(&CacheFiles::playersFile, std::move(resp));
}

int MarquelCacheStorage::SaveTeams(std::shared_ptr<const TeamsListResponse> resp) {
    return RequestSave(&CacheFiles::teamsFile, std::move(resp));
}

// Null has several causes that the caller can't tell apart: no password yet, no file, a file being
// written, or content that can't be used.
std::shared_ptr<const PlayersListResponse> MarquelCacheStorage::LoadPlayers() {
    return IsPrepared() ? CacheFiles::Instance().playersFile.Load() : nullptr;
}

std::shared_ptr<const TeamsListResponse> MarquelCacheStorage::LoadTeams() {
    return IsPrepared() ? CacheFiles::Instance().teamsFile.Load() : nullptr;
}

// Lies in the same directory as the two current files and differs by name alone, so deleting it
// leaves them untouched.
std::string MarquelCacheStorage::LegacySaveFilePath() {
    return CachePath("marquel");
}

// Runs while CacheFiles is still being constructed, so it makes its own SaveFile and must not ask
// for CacheFiles::Instance.
void MarquelCacheStorage::DeleteLegacyFile() {
    platform::ModuleGuard("MarquelCacheStorage.DeleteLegacyFile", [] {
        const engine::SaveFile legacy = CreateSettings(LegacySaveFilePath());
        if (!legacy.Exists()) return;
        legacy.Delete();
        QorviLogger::Log("Marquel :: MarquelCacheStorage :: DeleteLegacyFile : deleted / path : " +
                         LegacySaveFilePath());
    });
}

engine::SaveFile MarquelCacheStorage::CreateSettings(const std::string& path) {
    return engine::SaveFile(path, MarquelConfig::EncryptionPassword());
}

// An exception_ptr shows its type only when thrown again, hence the rethrow. A null pointer gives
// false. CacheFile deletes a file when this says true, so widening the first handler would cost
// more cached lists.
bool MarquelCacheStorage::IsBrokenFile(const std::exception_ptr& exception) {
    try {
        if (exception) std::rethrow_exception(exception);
    } catch (const engine::BrokenSaveFile&) {
        return true;
    } catch (...) {
        return false;
    }
    return false;
}

}  // namespace services::marquel
