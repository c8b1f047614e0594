#pragma once

#include "engine/device/attribution_sdk.h"
#include "engine/device/desktop/services/sdk_journal.h"
#include "engine/device/desktop/stand_in.h"

#include <map>
#include <memory>

namespace engine {

class Preferences;

// Sends nothing anywhere: what would have left stands in its journal.
class DesktopAttribution final : public AttributionSdk, public StandIn {
public:
    explicit DesktopAttribution(Preferences& storage) : storage(storage) {}

    Subscription InitSdk(const std::string& devKey, const std::string& appId,
                         IConversionReceiver* receiver) override;
    void EnableConsentStringCollection() override { Accept("EnableConsentStringCollection"); }
    void StartSdk() override;
    void StopSdk() override;
    std::string GetInstallId() override;
    void UpdateUninstallToken(const std::string& token) override;
    void SendEvent(const std::string& name, const AttributionValues& values) override;
    void LogAdRevenue(const AdRevenue& revenue, const AttributionValues& additional) override;
    Task<std::optional<double>> GetEcpmCap(std::string adType) override;
    void Log(const std::string& tag, const std::string& text) override { Note("Log " + tag + " " + text); }

    // As if the player had installed the game from that campaign's ad.
    void SetCampaign(const std::string& campaign);

    // Delivered once it has started and there is a network. Without any, the receiver hears of a failure.
    std::optional<std::string> conversionData = R"({"af_status":"Organic"})";
    // Seconds from StartSdk until it runs.
    double startDelay = 0;
    std::map<std::string, double> ecpmCaps;

    std::string uninstallToken;
    SdkJournal journal;

private:
    enum class State { Waiting, Running, Stopped };

    Task<> Start();
    void Take(SdkJournal::Entry entry);

    Preferences& storage;
    State state = State::Waiting;
    std::vector<SdkJournal::Entry> waiting;
    std::weak_ptr<IConversionReceiver*> receiver;
    Task<> starting;
};

}  // namespace engine
