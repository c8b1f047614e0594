/*
 * Imitates an attribution service whose events end up in a journal. Events pass through Take,
 * which queues them while waiting, journals them while running and drops them once stopped.
 * InitSdk registers the receiver, and StartSdk launches a coroutine that empties the queue and
 * then delivers the conversion data when there is a network.
 */
#include "engine/device/desktop/services/desktop_attribution.h"

#include "engine/core/frame_loop.h"
#include "engine/core/guid.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "engine/device/device.h"

namespace engine {

// The returned subscription owns the shared box around the receiver's pointer, and this object
// keeps only a weak reference. Dropping the subscription is therefore enough to end delivery.
Subscription DesktopAttribution::InitSdk(const std::string& devKey, const std::string& appId,
                                         IConversionReceiver* newReceiver) {
    if (!Accept("InitSdk " + appId)) return {};
    if (devKey.empty()) throw std::invalid_argument("the attribution SDK needs a developer key");
    // Also leads out of Stopped, so events queue again until the next start.
    state = State::Waiting;
    if (!newReceiver) return {};
    auto kept = std::make_shared<IConversionReceiver*>(newReceiver);
    receiver = kept;
    return Subscription(std::move(kept));
}

void DesktopAttribution::StartSdk() {
    if (Accept("StartSdk")) starting = Start();
}

Task<> DesktopAttribution::Start() {
    co_await Delay(startDelay);
    // Has to come before the loop: in the waiting state Take would put the entries back into the
    // queue.
    state = State::Running;
    for (SdkJournal::Entry& entry : std::exchange(waiting, {}))
        Take(std::move(entry));
    co_await WaitUntil(Device::IsReachable);
    // Locked only after both waits, so a receiver whose subscription has ended meanwhile is not
    // called.
    const auto listening = receiver.lock();
    if (!listening) co_return;
    if (conversionData) {
        (*listening)->OnConversionDataSuccess(*conversionData);
    } else {
        (*listening)->OnConversionDataFail("the service did not answer");
    }
}

void DesktopAttribution::StopSdk() {
    if (!Accept("StopSdk")) return;
    state = State::Stopped;
    starting = {};
    // Otherwise a later start would journal events from before the stop.
    waiting.clear();
}

std::string DesktopAttribution::GetInstallId() {
    constexpr const char* key = "attribution installId";
    // Made and saved on the first call; later calls find the key and return the same id.
    if (!storage.HasKey(key)) {
        storage.SetString(key, NewGuid());
        storage.Save();
    }
    return storage.GetString(key);
}

void DesktopAttribution::UpdateUninstallToken(const std::string& token) {
    if (Accept("UpdateUninstallToken")) uninstallToken = token;
}

void DesktopAttribution::SendEvent(const std::string& name, const AttributionValues& values) {
    if (Accept("SendEvent " + name)) Take({name, ToJson(values)});
}

void DesktopAttribution::LogAdRevenue(const AdRevenue& revenue, const AttributionValues& additional) {
    if (!Accept("LogAdRevenue")) return;
    Take({"(ad revenue)", JsonObject{{"network", revenue.monetizationNetwork},
                                     {"mediation", revenue.mediationNetwork},
                                     {"currency", revenue.currency},
                                     {"revenue", revenue.revenue},
                                     {"additional", ToJson(additional)}}});
}

Task<std::optional<double>> DesktopAttribution::GetEcpmCap(std::string adType) {
    co_await AcceptLater("GetEcpmCap " + adType);
    // An ad type without an entry in ecpmCaps gives no cap rather than a cap of zero.
    co_return ecpmCaps.contains(adType) ? std::optional(ecpmCaps.at(adType)) : std::nullopt;
}

// Counts only if set before Start delivers, as the data is read at that moment.
void DesktopAttribution::SetCampaign(const std::string& campaign) {
    conversionData = JsonValue(JsonObject{{"af_status", "Non-organic"},
                                          {"campaign", campaign},
                                          {"media_source", "example_ads"},
                                          {"af_siteid", "example_site"},
                                          {"af_keywords", "puzzle"}})
                         .ToText();
}

void DesktopAttribution::Take(SdkJournal::Entry entry) {
    if (state == State::Waiting)
        waiting.push_back(std::move(entry));
    else if (state == State::Running)
        journal.Add(std::move(entry));
}

}  // namespace engine
