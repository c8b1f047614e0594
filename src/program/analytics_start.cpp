/*
 * Prepares analytics in two steps that the caller runs separately. SetUpAnalytics directs the
 * desktop phone's journals to files, registers the action events and their config helper, adds the
 * senders and then binds events. ResumeAnalytics later starts the backup handler's scene step and
 * the performance logger.
 */
#include "program/analytics_start.h"

#include "engine/core/files.h"
#include "engine/device/desktop/desktop_phone.h"
#include "platform/analytics/action_events/action_event_catalogue.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/analytics/action_events/firebase_action_event_config_helper.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/analytics/backup_handler.h"
#include "platform/analytics/common_log/performance_loggers.h"
#include "platform/analytics/common_log/start_loggers.h"
#include "platform/analytics/event_log/analytics_quivel_sender.h"
#include "platform/analytics/senders/analytics_appsflyer_sender.h"
#include "platform/analytics/senders/analytics_firebase_sender.h"
#include "platform/analytics/senders/apps_flyer_manager.h"
#include "ui/screen/screen_events.h"

namespace program {
namespace {

void SetUpAnalyticsStandIns(const Options& options) {
    // Held by reference, so the journals and the campaign are set on the shared phone and not on a
    // copy.
    engine::DesktopPhone& phone = engine::DesktopPhone::Required();
    phone.sdkAnalytics.journal.WriteTo(engine::DataFolder() / "analytics.txt");
    phone.attribution.journal.WriteTo(engine::DataFolder() / "attribution.txt");
    // Without a campaign in the options, the phone's attribution keeps what it has.
    if (!options.campaign.empty()) phone.attribution.SetCampaign(options.campaign);
}

}  // namespace

void SetUpAnalytics(const Options& options) {
    using namespace platform;
    // Goes first, so the journals already have their files when the senders are made.
    SetUpAnalyticsStandIns(options);
    RegisterActionEvents();
    ActionEventManager::SetActionEventConfigHelper(std::make_shared<FirebaseActionEventConfigHelper>());
    commonlog::BootTimeLogger::RegisterEvent(ui::GameSceneEvent::OnDidEnter);

    AnalyticsHelper::AddSender(std::make_shared<AnalyticsAppsflyerSender>());
    AnalyticsHelper::AddSender(std::make_shared<AnalyticsQuivelSender>());
    AnalyticsHelper::AddSender(std::make_shared<AnalyticsFirebaseSender>());
    // Follows the AddSender calls, so the three senders are in place before events are bound.
    AnalyticsHelper::BindEvents();
    ActionEventManager::BeforeSceneLoad();
    Module::AddModuleContext(std::make_shared<AppsFlyerManager>());
}

void ResumeAnalytics() {
    platform::BackupHandler::AfterSceneLoad();
    platform::commonlog::PerformanceInfoLogger::Initialize();
}

}  // namespace program
