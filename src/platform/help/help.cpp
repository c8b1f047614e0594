/*
 * Chooses one IHelpable and passes the game's calls on to it. BeforeSceneLoad puts Email or
 * HelpShiftManager into ChosenHelp, and the other calls reach it through WithHelp, which guards
 * them and does nothing while none is chosen. Metadata set before the choice is not kept.
 */
#include "platform/help/help.h"

#include "engine/core/parse_number.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform.h"
#include "platform/help/email.h"
#include "platform/help/help_shift_manager.h"

#include <memory>

namespace platform {
namespace {

using foundation::QorviLogger;

struct ChosenHelp : foundation::Singleton<ChosenHelp> {
    std::unique_ptr<IHelpable> instance;
};

void WithHelp(const char* operation, const std::function<void(IHelpable&)>& action) {
    if (IHelpable* const help = ChosenHelp::Instance().instance.get())
        ModuleGuard(operation, [&] { action(*help); });
}

}  // namespace

void Help::BeforeSceneLoad() {
    ModuleGuard("Help.BeforeSceneLoad", [] {
        constexpr int oldestSystemOfHelpDesk = 7;
        std::unique_ptr<IHelpable>& instance = ChosenHelp::Instance().instance;
        // This branch leaves before Initialize, which for Email only writes a log line.
        if (ApplicationUtil::IsAmazonStore()) {
            QorviLogger::Log("ModuleName: Help-basemethod: BeforeSceneLoadUsing Email - Amazon Store");
            instance = std::make_unique<Email>();
            return;
        }
        const std::optional<int> version = Utility::GetAndroidMainVersion();
        QorviLogger::Log("osVersion is " + (version ? std::to_string(*version) : ""));
        // An empty optional is less than any number, so a system without a readable version gets
        // Email. Version 7 itself gets the help desk.
        if (version >= oldestSystemOfHelpDesk) {
            instance = std::make_unique<HelpShiftManager>();
        } else {
            instance = std::make_unique<Email>();
        }
        instance->Initialize();
    });
}

void Help::ShowHelp() {
    // Set before the opening, because the help desk copies its metadata into the request at that
    // moment.
    SetCustomMetaData("purchase_count", std::to_string(Platform::TotalPurchaseCount()));
    SetCustomMetaData("purchase_amount", std::to_string(Platform::TotalPurchaseAmount()));
    AnalyticsHelper::LogEvent("helpshift_click");
    WithHelp("Help.ShowHelp", &IHelpable::ShowHelp);
}

void Help::ShowContact() {
    WithHelp("Help.ShowContact", &IHelpable::ShowContact);
}

void Help::SetCustomMetaData(const std::string& key, const std::string& value) {
    WithHelp("Help.SetCustomMetaData", [&](IHelpable& help) { help.SetCustomMetaData(key, value); });
}

std::optional<int> Help::Utility::GetAndroidMainVersion() {
    constexpr std::string_view digits = "0123456789";
    std::string_view system = engine::Device::Facts().operatingSystem;
    // In "Android OS 13 / API-33" the first digit is at 11, which leaves "13 / API-33", and the
    // cut at the next non-digit leaves "13". Without a digit find_first_of gives npos, and min
    // turns that into the text's length, so that an empty text is left.
    system.remove_prefix(std::min(system.find_first_of(digits), system.size()));
    return TryParseInt(system.substr(0, system.find_first_not_of(digits)));
}

std::optional<int> Help::Utility::TryParseInt(std::string_view text) {
    return engine::ParseNumber(text);
}

}  // namespace platform
