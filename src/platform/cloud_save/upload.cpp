/*
 * Brings the cloud's copy of the player's records up to the device's. An upload request first
 * shows the named records to the listeners, then raises a flag in SyncState that says changes are
 * due. One loop serves that flag: it copies the device's known records, finds those that the cloud
 * lacks and sends only these. The request's params therefore decide what the listeners hear, not
 * what is sent. A success is noted in SharedCopy together with the time of the update, while a
 * reported failure goes to the OnFailUploadData handlers.
 */
#include "platform/cloud_save/upload.h"

#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/core/scope_guards.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/account/for_this_account.h"
#include "platform/cloud_save/backend.h"
#include "platform/cloud_save/open_difference.h"
#include "platform/cloud_save/shared_copy.h"
#include "platform/cloud_save/sync_state.h"
#include "platform/core/growing_pause.h"
#include "platform/core/module_guard.h"

#include <algorithm>

namespace platform::imprinta {
namespace {

using foundation::Assertion;
using foundation::QorviLogger;
using UploadParams = std::vector<UploadClientDataParam>;

// Each obstacle is thrown, and the caller gives every record a ModuleGuard of its own. The map is
// written last, so a record that fails leaves no entry, and of two with the same key the first one
// stays.
void AddRecord(const UploadClientDataParam& param, JsonDatas& maps) {
    const DataConverterBase* const converter = SyncState::Instance().device.Find(param.dataConverterKey);
    if (!converter) throw std::runtime_error("no converter has the key " + param.dataConverterKey);
    const auto data = converter->LoadFromClientWithSetAdditionalInfo(param.index);
    const std::string json = data->ToJsonStr();
    if (json.empty()) throw std::runtime_error(data->Key() + " has no text");
    if (maps.contains(data->Key())) throw std::runtime_error(data->Key() + " occurs twice");
    maps[data->Key()] = json;
}

void InvokeUploadClientData(const UploadParams& params) {
    const SyncState& state = SyncState::Instance();
    const auto listeners = state.onUploadClientData.Current();
    // Turning records into text is wasted work when nobody is left to hear it. An empty list ends
    // here too, since all_of is true of no elements.
    if (std::ranges::all_of(listeners, [](const auto& listener) { return listener.expired(); })) return;
    JsonDatas maps;
    for (const UploadClientDataParam& param : params) {
        // A key without a converter is passed over silently here, because StartUpload logs it
        // afterwards, whether or not there are listeners.
        if (state.device.Find(param.dataConverterKey))
            ModuleGuard("ImprintaHelper.InvokeUploadClientData", [&] { AddRecord(param, maps); });
    }
    ModuleGuard("ImprintaExtern.OnUploadClientData", [&] { state.onUploadClientData.Call(maps); });
}

// Asked before each sending, and again after one that failed, since the attempt itself may have
// changed the answer: an expired session notes a difference, and that holds everything back until
// it is settled.
bool MaySend() {
    const SyncState& state = SyncState::Instance();
    const bool isReady = ImprintaHelper::IsReadyToSync();
    if (!state.isSyncInitialized || !isReady) {
        QorviLogger::Log(
            foundation::Format("ImprintaHelper :: UploadClientDatasInternal : not ready : {0} / {1}",
                               state.isSyncInitialized, isReady));
        return false;
    }
    if (!IsAllowedOrLogged()) return false;
    if (!OpenDifference::Exists()) return true;
    QorviLogger::Log("ImprintaHelper :: UploadClientDatasInternal : held until the conflict is settled");
    return false;
}

// A result that is neither success nor failure stops at the first line, and no handler hears of
// it. For an expired session the difference is noted before the handlers run, so a handler that
// looks for it finds it.
void HandleFailure(const UpdateDataResult& response) {
    if (response.result != UpdateDataResult::failure) return;
    const UploadFailReason reason = Constants::ReasonStrToUploadFailReason(response.Reason());
    // Another device has the account by now, and may have played on; or the cloud's copy was set back.
    if (reason == UploadFailReason::SessionExpired) OpenDifference::Note();
    ImprintaHelper::OnFailUploadData().Call(reason);
}

// True: the cloud lacks nothing of this copy any more.
bool AcceptUpdate(const std::optional<UpdateDataResult>& response, const TextCopy& sent) {
    if (!response) {
        QorviLogger::LogWarning("ImprintaHelper.UploadClientDataInternal result is null");
        return false;
    }
    QorviLogger::Log(
        foundation::Format("ImprintaHelper :: UploadClientDatasInternal : UpdateData response : {0} / {1}",
                           response->Result(), response->Reason()));
    if (!response->IsSuccess()) {
        HandleFailure(*response);
        return false;
    }
    // Lives until the function returns, so that the sent copy and its time are stored within one
    // batch and belong together.
    const engine::Preferences::Batch oneWrite;
    SharedCopy::Note(sent);
    SyncState::SetLastUpdatedAt(response->lastUpdatedAt);
    return true;
}

// True means that there is nothing to repeat, which includes the case that nothing was lacking and
// no request went out.
engine::Task<bool> SendLacked(TextCopy device) {
    const TextCopy lacked = SharedCopy::FindLacked(std::move(device));
    if (lacked.texts.empty()) co_return true;
    for (const auto& [key, text] : lacked.texts)
        QorviLogger::Log("ImprintaHelper :: converter_key : " + key);
    // Noted before the wait, because the reply may never come although the request has left.
    SharedCopy::NoteAttempt(lacked);
    const SyncState& state = SyncState::Instance();
    // Remembered to notice whether the device took over a server copy during the wait. If the
    // count was 2 at the sending and is 3 at the reply, the result is true without AcceptUpdate,
    // so the old reply changes neither the shared copy nor the time.
    const int serverCopiesTaken = state.serverCopiesTaken;
    const auto response = co_await Backend::UpdateData(
        OstraneHelper::AccessToken(),
        {ImprintaHelper::DeviceId(), lacked.texts, ImprintaHelper::LastUpdatedAt()});
    // Otherwise it speaks of a copy that the device has given up.
    co_return state.serverCopiesTaken != serverCopiesTaken || AcceptUpdate(response, lacked);
}

// Gives the copy that it has noted; none before the game's data are ready.
std::optional<TextCopy> NotePlaying() {
    SyncState& state = SyncState::Instance();
    // Lowered before the copy is taken, so that a change made later raises it again and isn't
    // lost. It stays lowered even when no copy can be given, which lets the loop in SendWhileDue
    // end.
    state.areChangesDue = false;
    if (!state.device.IsDataObjectReady()) return std::nullopt;
    std::optional<TextCopy> copy = state.device.Copy(ClientData::Records::Known);
    if (copy) SharedCopy::NotePlaying(*copy);
    return copy;
}

// On a silent line it takes long, and the game may end before. So what changes meanwhile is noted at once,
// and due afterwards.
engine::Task<bool> SendAndNote(TextCopy copy) {
    SyncState& state = SyncState::Instance();
    engine::Task<bool> sending = ForThisAccount(SendLacked(std::move(copy)), true);
    bool hasChanged = false;
    for (;;) {
        // Wakes for whichever comes first. If the sending is done and a change is due at once, the
        // loop below ends with the flag still raised, and the next round of SendWhileDue takes the
        // change.
        co_await engine::WaitUntil([&] { return sending.IsDone() || state.areChangesDue; });
        if (sending.IsDone()) break;
        hasChanged = true;
        NotePlaying();
    }
    // NotePlaying has lowered the flag for each change that it noted, but the running request
    // doesn't contain them. For example, one change during the wait sets hasChanged, the flag goes
    // down, and here it rises again, so SendWhileDue makes another round with a fresh copy.
    state.areChangesDue |= hasChanged;
    co_return sending.Result();
}

engine::Task<> SendWhileDue() {
    SyncState& state = SyncState::Instance();
    // Raised for as long as this coroutine lives, however it ends. SendChanges reads it and starts
    // no second loop beside this one.
    const engine::RaisedFlag sending(state.isSendingChanges);
    for (platform::GrowingPause pause({ImprintaConfig::Url()}); state.areChangesDue;) {
        // Collects the changes of a frame: three requests made in the same frame lead to one copy
        // and one sending.
        co_await engine::NextFrame();
        const std::optional<TextCopy> copy = NotePlaying();
        // NotePlaying has lowered the flag, so this ends the loop unless something new is due. The
        // next SendChanges then starts it afresh.
        if (!copy || !MaySend()) continue;
        // Another account's changes are due by then.
        if (engine::Device::IsReachable() && co_await SendAndNote(*copy)) {
            pause.Reset();
        } else if (MaySend()) {
            // Reached when the device is offline or the sending failed, and only if sending is
            // still permitted. Otherwise the loop would go on pausing and trying while a conflict
            // waits for the player.
            co_await pause.Take(engine::Device::IsReachable, [&state] { return state.areChangesDue; });
            // The flag went down when the copy was taken, yet its records are still lacking in the
            // cloud. Without this the loop would end after the first failure.
            state.areChangesDue = true;
        }
    }
}

void StartUpload(const UploadParams& params) {
    InvokeUploadClientData(params);
    for (const UploadClientDataParam& param : params) {
        if (!SyncState::Instance().device.Find(param.dataConverterKey))
            QorviLogger::LogWarning(
                "ImprintaHelper.UploadClientDataInternal failed: no converter has the key " +
                param.dataConverterKey);
    }
    SyncState::Instance().SendChanges();
}

}  // namespace

// The texts are compared whole and exactly. The second one without its final blank, for instance,
// would give Unknown.
UploadFailReason Constants::ReasonStrToUploadFailReason(std::string_view reason) {
    if (reason == "Unauthorized device") return UploadFailReason::SessionExpired;
    // The service's own spelling, and its blank at the end.
    if (reason == "Error occured in update server data ") return UploadFailReason::ServerUpdateFail;
    if (reason == "Invalid input") return UploadFailReason::NeedUpdateClient;
    if (reason == "Error occured in update data") return UploadFailReason::NeedHelpContact;
    return UploadFailReason::Unknown;
}

void SyncState::SendChanges() {
    // The features' setters ask for it in a restore too, which ends with the cloud's own copy.
    if (device.IsRestoring()) return;
    // Raised before the loop is looked at: a running loop finds it at its next check, and a new
    // one needs it to enter its first round.
    areChangesDue = true;
    if (!isSendingChanges)
        foundation::ApplicationScope().Run(foundation::GuardStep<foundation::CodeFamily::Platform>(
            "ImprintaHelper.SendChanges", SendWhileDue()));
}

void ImprintaHelper::UploadClientData(const std::string& dataConverterKey, int index) {
    UploadClientData({dataConverterKey, index});
}

void ImprintaHelper::UploadClientData(const UploadClientDataParam& param) {
    Assertion::Check(!param.dataConverterKey.empty(),
                     "ImprintaHelper.UploadClientData dataConverterKey is null or empty");
    StartUpload({param});
}

// An empty list isn't turned away: living listeners get an empty map, and the sending starts as
// for any other request.
void ImprintaHelper::UploadClientDatas(const std::vector<UploadClientDataParam>& params) {
    StartUpload(params);
}

}  // namespace platform::imprinta
