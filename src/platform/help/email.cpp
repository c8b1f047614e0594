/*
 * Builds a mailto link from a subject and a body and has the phone open it. ShowContact and
 * SendAdReport both take their subject from MailSubject, which reads build, device, player and the
 * shared user id at that moment, and both end in OpenMail. SetCustomMetaData therefore has to come
 * before the letter is opened.
 */
#include "platform/help/email.h"

#include "engine/core/enum_names.h"
#include "engine/device/device.h"
#include "engine/device/links.h"
#include "engine/net/url.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/settings/configuration.h"
#include "platform/core/module_guard.h"
#include "platform/core/platform_context.h"
#include "platform/device/native_interface.h"
#include "platform/profile/profile.h"

#include <map>

#include <fmt/format.h>

namespace platform {
namespace {

struct MailMetaData : foundation::Singleton<MailMetaData> {
    std::map<std::string, std::string> customMetaData;
};

// The parts are store, app id with version, platform with system, VID and user id. Spaces leave
// the app id, so "My Game" at version 1.2 reads "MyGame-1.2". A user id that has not been set
// reads "none".
std::string MailSubject() {
    return ModuleGuard("Email.Subject", [] {
        const auto& metaData = MailMetaData::Instance().customMetaData;
        const auto userId = metaData.find(Email::OSTRANE_USER_ID_KEY);
        const engine::DeviceFacts& phone = engine::Device::Facts();
        std::string appId = PlatformContext::AppID();
        std::erase(appId, ' ');
        return fmt::format("{} | {}-{} | {}, {} | {} | {}", engine::EnumName(PlatformContext::StoreType()),
                           appId, NativeInterface::GetBundleVersion(), engine::EnumName(phone.platform),
                           phone.operatingSystem, Profile::VID(),
                           userId == metaData.end() ? "none" : userId->second);
    });
}

void OpenMail(const std::string& subject, const std::string& body) {
    // Without this an & or # in the text would end its field early. The hex digits are lower-case,
    // so the | of the subject becomes %7c.
    const auto escape = [](const std::string& text) {
        return engine::PercentEncode(text, engine::HexDigits::Small);
    };
    engine::Links::Required().OpenUrl(
        fmt::format("mailto:{}?subject={}&body={}", Email::SupportEmail(), escape(subject), escape(body)));
}

}  // namespace

std::string Email::SupportEmail() {
    return foundation::Configuration::Get<std::string>("SupportEmail", "support@example.com");
}

void Email::SendAdReport(AdReportReason reason) {
    // Description throws for a value that is no reason, and this static call doesn't come through
    // the guard that Help puts around the others.
    ModuleGuard("Email.SendAdReport", [&] {
        OpenMail(
            fmt::format("[AD Report-{}] | {}", AdReportReasonExtensions::Description(reason), MailSubject()),
            fmt::format("Please write your information here.\n\n\n\n________\n"
                        "Please send the information below without editing it.{}________",
                        AdMetaData::LastViewed().ToString()));
    });
}

void Email::Initialize() {
    foundation::QorviLogger::Log("HelpBase Email Initialize");
}

void Email::ShowContact() {
    OpenMail(MailSubject(), "From my " + engine::Device::Facts().model + "\r\n");
}

void Email::SetCustomMetaData(const std::string& key, const std::string& value) {
    // A second value for the same key replaces the first.
    MailMetaData::Instance().customMetaData[key] = value;
}

}  // namespace platform
