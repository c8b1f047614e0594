/*
 * Fetches the user level and a list of messages from the service, and hands unused messages to a
 * callback or an alert. BeforeSceneLoad hooks it to the end of the platform's start, to returns
 * from a pause, to pushes and to deep links. A fetched message is parsed, checked against the used
 * ones, and held until no level is open and, if it has an item, until the login has settled. A
 * push with data goes through the login wait alone, and a bare notification through none. One
 * shared flag keeps downloads from overlapping.
 */
#include "game/meta/economy/gifts/control_center.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/core/json/json_record.h"
#include "engine/core/parse_number.h"
#include "engine/core/scope_guards.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/diagnostics/stopwatch.h"
#include "foundation/extensions/date_text.h"
#include "game/board/setup/define.h"
#include "game/startup/init_login_helper.h"
#include "game/ui/pages/page_utility.h"
#include "platform/core/platform.h"
#include "platform/http/json_validator.h"
#include "platform/http/service_address.h"
#include "platform/http/vostrel_request.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/profile/profile.h"

#include <fmt/format.h>

namespace game {
namespace {

using foundation::Assertion;
using foundation::QorviLogger;
using platform::Platform;
using platform::Profile;
using platform::Tried;

struct ControlCenterState : foundation::Singleton<ControlCenterState> {
    bool isDataDownLoading = false;
    std::function<void(const ControlCenter::Msg&)> onMessageArrived;
    std::vector<engine::Subscription> subscriptions;
};

std::string Address() {
    return platform::ServiceUrl("controlcenter", "/api/v2/profile?data=");
}

void StartFetch() {
    platform::UntilDone("ControlCenter.GetControlCenterInfo", ControlCenter::GetControlCenterInfo,
                        platform::TriedFor::Phone, {Address()});
}

// The start-up never waits for the service.
engine::Task<> OnCompleteInitialize(platform::Progress progress) {
    // The time logged is that of starting the fetch, not of getting its reply.
    const foundation::Stopwatch stopwatch;
    StartFetch();
    QorviLogger::Log("ControlCenter.OnCompleteInitialize: END " +
                     foundation::ToText(stopwatch.Elapsed(), "hh:mm:ss.fffffff"));
    progress.Report(1);
    return {};
}

}  // namespace

std::string ControlCenter::Msg::ToString() const {
    // Reads like 17_Hi : Text (shop:gems 5EA).
    return fmt::format("{}_{} : {} ({}:{} {}EA)", idx, title, desc, source, item, amount);
}

void ControlCenter::Msg::Fields(engine::JsonFields& fields) {
    // These names are the keys in the service's JSON. The amount stays a text here, and is parsed
    // only when the message is shown or used.
    fields("idx", idx);
    fields("title", title);
    fields("desc", desc);
    fields("source", source);
    fields("item", item);
    fields("amount", amount);
    fields("needAck", needAck);
    fields("url", url);
}

void ControlCenter::Data::Fields(engine::JsonFields& fields) {
    fields("protocolVer", protocolVer);
    fields("userLv", userLv);
    fields("message", message);
}

void ControlCenter::BeforeSceneLoad() {
    platform::DeepLinkReceiver::CallIfActivated(OnDeepLink);
    ControlCenterState::Instance().subscriptions = {
        Platform::OnCompleteInitialize().Add(OnCompleteInitialize, "ControlCenter.OnCompleteInitialize"),
        Platform::OnEnterFromApplicationPause().Add(StartFetch, "ControlCenter.OnEnterFromApplicationPause"),
        platform::FirebaseInitializer::OnMessageReceived().Add(OnFIRMessageReceived)};
}

std::function<void(const ControlCenter::Msg&)>& ControlCenter::OnMessageArrived() {
    return ControlCenterState::Instance().onMessageArrived;
}

// -- fetching

engine::Task<Tried> ControlCenter::GetControlCenterInfo() {
    if (!engine::Device::IsReachable()) co_return Tried::Unanswered;
    if (ControlCenterState::Instance().isDataDownLoading) {
        QorviLogger::Log("ControlCenter.GetControlCenterInfo::isDataDownLoading");
        // The download under way will deliver the messages, so this call counts as done.
        co_return Tried::Answered;
    }
    if (Platform::IsNeedTargetingAdsAgree()) {
        // No request goes out in this case, so the level gets its default instead of the service's
        // value.
        Profile::SetUserLv(Profile::DEFAULT_USER_LV);
        engine::Console::Write(engine::ConsoleEntry::Log,
                               "ControlCenter.GetControlCenterInfo::set default profile for eu");
        co_return Tried::Answered;
    }
    // Nothing is awaited between the test of this flag and its setting, so a second fetch can't
    // start in the gap. The scope guard clears it on each way out, also when the request throws.
    ControlCenterState::Instance().isDataDownLoading = true;
    const engine::ScopeExit downloaded([] { ControlCenterState::Instance().isDataDownLoading = false; });
    const std::optional<std::string> reply =
        co_await platform::VostrelRequest::GetAsync(Address(), CreateRequestParam());
    // An empty text counts as no answer, and is kept away from the assertion in
    // ParseControlCenterInfo.
    if (reply && reply->empty()) co_return Tried::Unanswered;
    const std::optional<Data> data = reply ? ParseControlCenterInfo(*reply) : std::nullopt;
    if (!data) co_return Tried::Answered;
    Profile::SetUserLv(data->userLv);
    // Each waits by itself: a notice doesn't stand behind a gift.
    for (const Msg& msg : data->message)
        foundation::ApplicationScope().Run(DeliverAfterLevel(msg));
    co_return Tried::Answered;
}

engine::FormFields ControlCenter::CreateRequestParam() {
    return {{"protocolVer", protocolVersion}, {"vid", Profile::VID()}};
}

std::optional<ControlCenter::Data> ControlCenter::ParseControlCenterInfo(const std::string& json) {
    Assertion::Check(!json.empty(), "ControlCenter.ParseControlCenterInfo - json is NullOrEmpty");
    if (!platform::JsonValidator::Validate(json)) return std::nullopt;
    try {
        Data data = engine::FromJsonText<Data>(json);
        ValidateMessage(data);
        return data;
    } catch (const engine::JsonError& error) {
        QorviLogger::LogWarning(fmt::format(
            "ControlCenter.ParseControlCenterInfo - JsonDeserializationException - {}", error.what()));
        return std::nullopt;
    }
}

void ControlCenter::ValidateMessage(Data& data) {
    // An item without a text stays, and so does a text without an item. With neither, the message
    // goes before IsUsed is even asked.
    std::erase_if(data.message, [](const Msg& msg) {
        return !Assertion::Check(!msg.item.empty() || !msg.desc.empty(),
                                 "ControlCenter.ValidateMessage item or desc is null") ||
               IsUsed(msg);
    });
}

engine::Task<> ControlCenter::DeliverAfterLevel(Msg msg) {
    // The message is a parameter by value and lives in the coroutine's frame, so the reference
    // stays good across the wait; it is moved out only afterwards. A notice waits for the level
    // alone, a gift for the settled login as well.
    co_await engine::WaitUntil([&msg] {
        return !PageUtility::IsOn("PlayPage") && (msg.item.empty() || InitLoginHelper::IsSettled());
    });
    co_await Deliver(std::move(msg));
}

engine::Task<> ControlCenter::Deliver(Msg msg) {
    // A fetched gift has this wait behind it already; for a push it is the only one.
    if (!msg.item.empty()) co_await engine::WaitUntil(InitLoginHelper::IsSettled);
    // Asked again after the wait, as another delivery of the same message may have used it
    // meanwhile.
    if (!IsUsed(msg)) InvokeMessageCallback(msg);
}

void ControlCenter::InvokeMessageCallback(const Msg& msg) {
    // The callback is looked up at delivery, so one that was set while the message waited still
    // takes it.
    platform::ModuleGuard("ControlCenter.InvokeMessageCallback",
                          [&] { OnMessageArrived() ? OnMessageArrived()(msg) : ShowAlert(msg); });
}

// -- other ways in

// Anybody can send a player a link, and the level opens logs and stops ads.
void ControlCenter::OnDeepLink(const std::string&, const platform::DeepLinkParams& parameters) {
    if (!Define::IsTesting()) return;
    for (const auto& [key, value] : parameters) {
        // Other keys, and a value that is no number, leave the level alone.
        const std::optional<int> level = key == "UserLv" ? engine::ParseNumber(value) : std::nullopt;
        if (!level) continue;
        Profile::SetUserLv(*level);
        QorviLogger::Log(fmt::format("ControlCenter.OnDeepLink userLv:{}", *level));
    }
}

void ControlCenter::OnFIRMessageReceived(const platform::FirebaseMessageArgs& args) {
    QorviLogger::Log("ControlCenter::OnFIRMessageReceived - Message Received !!");
    if (args.Data.empty()) {
        // A notification is shown only with both texts. It brings no item, so it needs no wait for
        // the login.
        if (args.NotificationTitle.empty() || args.NotificationBody.empty()) return;
        // These are plain texts: a plus or a percent sign must outlast the alert's decoding.
        return InvokeMessageCallback({.idx = pushIdx,
                                      .title = engine::PercentEncode(args.NotificationTitle),
                                      .desc = engine::PercentEncode(args.NotificationBody)});
    }
    // Both keys must be present, though their texts may be empty.
    if (!args.Data.contains("title") || !args.Data.contains("desc")) return;
    // Gives a copy, so the message doesn't depend on args while its delivery waits.
    const auto field = [&](const char* key, const char* absent = "") {
        return args.Data.contains(key) ? args.Data.at(key) : absent;
    };
    const Msg msg{.idx = field("idx", pushIdx),
                  .title = field("title"),
                  .desc = field("desc"),
                  .source = field("source"),
                  .item = field("item"),
                  .amount = field("amount"),
                  .url = field("url")};
    if (!IsUsed(msg)) foundation::ApplicationScope().Run(Deliver(msg));
}

}  // namespace game
