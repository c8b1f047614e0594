/*
 * Lets one try notifications, achievements, help, error reports, log uploads and linked levels
 * from a page of buttons. ShowServices binds each button to a method of ServicesExhibit, which
 * calls the platform's service and, where there is something to tell, notes a line in a shared
 * ExhibitLog. The readout shows the latest line. The same log is also the source of the upload: it
 * gives the address, picks the file and hands over the lines noted while capturing was on. The
 * link that opened the program is read only once, as the page is built.
 */
#include "engine/device/desktop/desktop_phone.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/deep_link/deep_link.h"
#include "platform/deep_link/deep_link_level_helper.h"
#include "platform/game_center/client.h"
#include "platform/help/email.h"
#include "platform/help/help.h"
#include "platform/http/service_address.h"
#include "platform/log_upload/log_file_upload_helper.h"
#include "platform/notifications/alarm.h"
#include "platform/notifications/notification_helper.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

// Uploads the newest dump, which holds the readings of the page.
class ExhibitLog final : public platform::IAddressData,
                         public platform::LogStorageBase,
                         public platform::LogWriterBase {
public:
    std::string GetURL() const override { return platform::ServiceUrl("logdumps", "/upload"); }
    std::string GetRepoId() const override { return Device::Facts().applicationId; }
    std::string GetOstraneId() const override { return "gallery"; }
    bool IsValid() const override { return true; }

    // The readout's line changes each time, but lines are gathered for the dump only between
    // StartToWrite and StopWriting.
    void Note(const std::string& line) {
        latest = line;
        if (isCapturing) lines.push_back(line);
    }

    std::string latest = "no answer yet";

private:
    // Takes the last path, which is the newest only if the list runs from old to new. An empty
    // list is passed through, as back() must not be called on it.
    Paths SelectLogFiles(Paths all) override { return all.empty() ? all : Paths{all.back()}; }
    void StartToWrite() override { isCapturing = true; }
    void StopWriting() override { isCapturing = false; }
    // Hands the lines over and leaves an empty list behind, so that no line gets into two dumps.
    // Without any lines the result is an empty list, not an empty optional.
    std::optional<std::vector<std::string>> GetTargetLogData() override { return std::exchange(lines, {}); }

    bool isCapturing = false;
    std::vector<std::string> lines;
};

// Uses the phone's services as the game's features do.
class ServicesExhibit final : public Component {
public:
    // The time is in hours, so 3.0 / 3600 means three seconds. The 1.5 further down is the 90
    // minutes on its button.
    void NotifySoon() { Notify("Soon", "Your gift is here 🎁", "Open it before it melts! 🍰", 3.0 / 3600); }
    void NotifyLater() {
        Notify("Later", "All lives are back ❤️", "Come and play: the cubes are waiting for you! 🧁",
               1.5);
    }
    void CancelAll() {
        platform::Alarm::AllUnregister();
        log->Note("nothing is registered");
    }
    void ListNotifications() { DesktopPhone::Required().notifications.ShowList(); }
    void OpenSettings() {
        platform::NotificationHelper::Init();
        const auto opened =
            platform::NotificationHelper::OpenNotificationSettings(Device::Facts().productName);
        // Only a failure is noted; when the settings open, the readout keeps its former line.
        if (opened.HasError()) log->Note("no settings: " + opened.message);
    }
    // Authenticates first, then reports the full 100. The callback holds the log and not this, so
    // an answer that comes after the page has closed still has somewhere to go.
    void Unlock() {
        Games::Authenticate();
        Games::ReportAchievementProgress("achievementNovice", 100, [log = log](bool isTaken) {
            log->Note(fmt::format("unlocked: {}", isTaken));
        });
    }
    void ListAchievements() { Games::ShowAchievements(); }
    void OpenHelp() { platform::Help::ShowHelp(); }
    void ReportAd() { platform::Email::SendAdReport(platform::AdReportReason::Reward); }
    // The count is read after the error is logged, so a report that was made at once is already in
    // it.
    void LogAnError() {
        foundation::QorviLogger::LogError("The gallery has made up an error");
        log->Note(fmt::format("crash reports: {}", DesktopPhone::Required().crashReports.Reports().size()));
    }
    void UploadLog() {
        // Built at the first upload and reused after that, so logging is started just once. The
        // log goes in three times because it plays three parts: address, storage and writer.
        if (!uploader) uploader.emplace(log, log, log, this).StartLogging();
        log->Note("uploading");
        // Either callback may come long after this method returns, so "uploading" stands in the
        // readout until one of them replaces it.
        uploader->DispatchLog([log = log](HttpResult) { log->Note("the dump has arrived"); },
                              [log = log](const std::string&) { log->Note("the upload has failed"); });
    }
    void FetchLevel() { StartRoutine(NoteLinkedLevel()); }

    // Shared with the callbacks and the uploader, which may need it longer than the component
    // lives.
    std::shared_ptr<ExhibitLog> log = std::make_shared<ExhibitLog>();

private:
    using Games = platform::game_center::Client;

    // The count is taken after registering, so it includes the new alarm. The keys "Soon" and
    // "Later" tell the two kinds apart.
    void Notify(const std::string& key, const std::string& title, const std::string& message, double hours) {
        platform::Alarm::Register(key, title, message, hours);
        log->Note(fmt::format("registered: {}", platform::Alarm::AlarmCount()));
    }
    // Empty data stands for a failed or missing fetch. The level's number is read only after the
    // wait, together with the data that it belongs to.
    Task<> NoteLinkedLevel() {
        using Level = platform::DeepLinkLevelHelper;
        const std::string data = co_await Level::GetLevelDataFromServer();
        log->Note(data.empty() ? "no level was fetched"
                               : fmt::format("level {}: {} bytes", Level::Level(), data.size()));
    }

    std::optional<platform::LogFileUploadHelper> uploader;
};

// The callback writes to a local by reference and the text is returned right after, so this relies
// on the call being made before CallIfActivated returns. If there was no link, the first text
// stands. A host "level" with id 5 gives "link: level, id = 5".
std::string DescribeActivationLink() {
    std::string text = "no link has opened the game (--link)";
    platform::DeepLinkReceiver::CallIfActivated(
        [&](const std::string& host, const platform::DeepLinkParams& params) {
            text = "link: " + host;
            for (const auto& [key, value] : params)
                text += fmt::format(", {} = {}", key, value);
        });
    return text;
}

}  // namespace

void ShowServices(SceneObject& page) {
    auto& exhibit = page.Add<ServicesExhibit>();
    const auto calling = [&](void (ServicesExhibit::*use)()) { return std::bind_front(use, &exhibit); };
    AddButtonPairs(page, 400,
                   {{"Notify soon", calling(&ServicesExhibit::NotifySoon)},
                    {"In 90 minutes", calling(&ServicesExhibit::NotifyLater)},
                    {"Cancel all", calling(&ServicesExhibit::CancelAll)},
                    {"Notifications", calling(&ServicesExhibit::ListNotifications)},
                    {"Settings", calling(&ServicesExhibit::OpenSettings)},
                    {"Log an error", calling(&ServicesExhibit::LogAnError)},
                    {"Unlock", calling(&ServicesExhibit::Unlock)},
                    {"Achievements", calling(&ServicesExhibit::ListAchievements)},
                    {"Help", calling(&ServicesExhibit::OpenHelp)},
                    {"Report an ad", calling(&ServicesExhibit::ReportAd)},
                    {"Upload the log", calling(&ServicesExhibit::UploadLog)},
                    {"Linked level", calling(&ServicesExhibit::FetchLevel)}});
    // Asks the log anew at each call, whereas the caption below is fixed when the page is built.
    AddReadout(page, {0, -300}, [&exhibit] { return exhibit.log->latest; });
    AddCaption(page, DescribeActivationLink(), {0, -380});
}

}  // namespace tools
