#include "engine/device/desktop/services/desktop_notifications.h"

#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "engine/device/desktop/desktop_permissions.h"
#include "engine/device/desktop/system_screens.h"

#include <algorithm>
#include <ctime>

#include <fmt/format.h>

namespace engine {
namespace {

constexpr const char* postPermission = "android.permission.POST_NOTIFICATIONS";
constexpr const char* scheduledKey = "notifications";
constexpr const char* blockedKey = "notifications blocked";
constexpr size_t deliveredKept = 20, notificationsListed = 3;
constexpr auto bannerTime = std::chrono::seconds(5);

std::optional<Moment> ReadDueDate(const std::string& text) {
    std::tm fields{};
    const char* const end = strptime(text.c_str(), "%m/%d/%Y %H:%M:%S", &fields);
    const auto due = end && !*end ? DateTime::FromFields(fields) : std::nullopt;
    return due ? std::optional(Moment::FromLocal(*due)) : std::nullopt;
}

SystemItem ListLine(const DesktopNotifications::Entry& entry, std::string_view state) {
    const std::tm due = entry.dueUtc.ToLocal().Fields();
    return {SystemItemLook::Text,
            fmt::format("{} {}-{:02}-{:02} {:02}:{:02}\n{}\n{}", state, due.tm_year + 1900, due.tm_mon + 1,
                        due.tm_mday, due.tm_hour, due.tm_min, entry.title, entry.message)};
}

}  // namespace

void DesktopNotifications::Entry::Fields(JsonFields& fields) {
    fields("index", index);
    fields("title", title);
    fields("message", message);
    fields("due", dueUtc);
}

DesktopNotifications::DesktopNotifications(SystemScreens& screens, Preferences& storage,
                                           const DesktopPermissions& permissions)
    : screens(screens), storage(storage), permissions(permissions) {
    try {
        scheduled = FromJsonText<std::vector<Entry>>(storage.GetString(scheduledKey, "[]"));
    } catch (const JsonError& error) {
        Console::Write(ConsoleEntry::Warning,
                       fmt::format("The phone's scheduled notifications are damaged: {}", error.what()));
    }
}

void DesktopNotifications::Initialize(const NotificationChannel& channel) {
    Accept(fmt::format("Initialize {} {}", channel.id, channel.presentationOptions));
}

NotificationPermission DesktopNotifications::PermissionToPost() {
    Accept("PermissionToPost");
    return Permission();
}

void DesktopNotifications::OpenSettings(const std::string& channelId) {
    if (!Accept("OpenSettings " + channelId)) return;
    screens.Show([this, channelId]() -> SystemScreen {
        const auto toggle = [this] {
            storage.SetInt(blockedKey, !IsBlocked());
            storage.Save();
        };
        return {
            .name = "NotificationSettings",
            .look = SystemLook::App,
            .title = "Settings",
            .message = fmt::format("The notifications of {} are {}.", channelId, IsBlocked() ? "off" : "on"),
            .rows = {{{SystemItemLook::Key, IsBlocked() ? "Turn on" : "Turn off", toggle}}},
            .buttons = {{"Back to the game"}},
            .onBack = [] {}};
    });
}

bool DesktopNotifications::Schedule(const LocalNotification& notification) {
    if (!Accept(fmt::format("Schedule {} {}", notification.index, notification.date))) return false;
    const std::optional<Moment> due = ReadDueDate(notification.date);
    if (!due) return false;
    DeliverDue();
    std::erase_if(scheduled, [&](const Entry& old) { return old.index == notification.index; });
    scheduled.push_back({notification.index, notification.title, notification.message, *due});
    std::ranges::stable_sort(scheduled, {}, &Entry::dueUtc);
    Store();
    return true;
}

bool DesktopNotifications::Cancel(int index) {
    if (!Accept(fmt::format("Cancel {}", index))) return false;
    // A game that comes back cancels before any frame has run. What fell due meanwhile was shown long ago.
    DeliverDue();
    if (std::erase_if(scheduled, [&](const Entry& entry) { return entry.index == index; }) > 0) Store();
    return true;
}

const std::vector<DesktopNotifications::Entry>& DesktopNotifications::Scheduled() {
    DeliverDue();
    return scheduled;
}

const std::vector<DesktopNotifications::Entry>& DesktopNotifications::Delivered() {
    DeliverDue();
    return delivered;
}

const DesktopNotifications::Entry* DesktopNotifications::Banner() {
    return !Delivered().empty() && Clock::RunningTime() < bannerEnd ? &delivered.back() : nullptr;
}

void DesktopNotifications::ShowList() {
    std::vector<SystemItem> lines;
    for (const Entry& entry : Scheduled())
        lines.push_back(ListLine(entry, "Due"));
    for (auto entry = delivered.rbegin(); entry != delivered.rend(); ++entry)
        lines.push_back(ListLine(*entry, "Shown"));
    screens.ShowList({.name = "Notifications",
                      .look = SystemLook::App,
                      .title = "Notifications",
                      .message = fmt::format("{} scheduled, {} shown", scheduled.size(), delivered.size()),
                      .buttons = {{"Close"}},
                      .onBack = [] {}},
                     std::move(lines), notificationsListed);
}

void DesktopNotifications::DeliverDue() {
    if (scheduled.empty()) return;
    const auto later = std::ranges::upper_bound(scheduled, Clock::UtcNow(), {}, &Entry::dueUtc);
    if (later == scheduled.begin()) return;
    // A tester who has not met the prompt yet wants to see them too.
    if (Permission() == NotificationPermission::Allowed ||
        Permission() == NotificationPermission::NotRequested) {
        delivered.insert(delivered.end(), scheduled.begin(), later);
        if (delivered.size() > deliveredKept)
            delivered.erase(delivered.begin(), delivered.end() - deliveredKept);
        bannerEnd = Clock::RunningTime() + bannerTime;
    }
    scheduled.erase(scheduled.begin(), later);
    Store();
}

void DesktopNotifications::Store() {
    storage.SetString(scheduledKey, ToJsonText(scheduled));
    storage.Save();
}

bool DesktopNotifications::IsBlocked() const {
    return storage.GetInt(blockedKey) != 0;
}

NotificationPermission DesktopNotifications::Permission() const {
    using enum NotificationPermission;
    if (IsBlocked()) return NotificationsBlockedForApp;
    const PermissionState state = permissions.Stored(postPermission);
    if (state == PermissionState::MayAsk)
        return permissions.WasRefused(postPermission) ? Denied : NotRequested;
    return state == PermissionState::Granted ? Allowed : DeniedDontAskAgain;
}

}  // namespace engine
