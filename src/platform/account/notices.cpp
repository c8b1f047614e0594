#include "engine/device/device_language.h"
#include "foundation/extensions/date_text.h"
#include "platform/account/ostrane_helper.h"
#include "platform/core/platform.h"
#include "platform/device/awaited_alert.h"

#include <algorithm>

#include <fmt/format.h>

namespace platform {
namespace {

using engine::DeviceLanguage;

struct OutageMessage {
    std::string With(std::string_view untilText) const {
        return untilText.empty() ? withoutTime : fmt::format("{}{}{}", beforeTime, untilText, afterTime);
    }

    const char *withoutTime, *beforeTime, *afterTime;
};

struct OutageTexts {
    DeviceLanguage language;
    const char *timeFormat, *title, *button;
    OutageMessage alert, cachedData;
};

// Not in the game's tables: the platform shows them by itself. The first serves all other languages too.
constexpr OutageTexts outageTexts[] = {
    {DeviceLanguage::English,
     "MMM d, h:mm tt",
     "Server Maintenance",
     "OK",
     {"The server is under maintenance.\nPlease try again shortly.",
      "The server is under maintenance.\nPlease try again after ", "."},
     {"The server is under maintenance.\nThe last saved data is shown.",
      "The server is under maintenance.\nThe last saved data is shown until ", "."}},
    {DeviceLanguage::ChineseSimplified,
     "M/d HH:mm",
     "服务器维护中",
     "确定",
     {"服务器正在维护中。\n请稍后重试。", "服务器正在维护中。\n请在 ", " 之后重试。"},
     {"服务器正在维护中。\n当前显示的是最后保存的信息。", "服务器正在维护中。\n在 ",
      " 之前显示的是最后保存的信息。"}},
    {DeviceLanguage::ChineseTraditional,
     "M/d HH:mm",
     "伺服器維護中",
     "確定",
     {"伺服器正在維護中。\n請稍後重試。", "伺服器正在維護中。\n請於 ", " 之後重試。"},
     {"伺服器正在維護中。\n目前顯示的是最後儲存的資訊。", "伺服器正在維護中。\n在 ",
      " 之前顯示的是最後儲存的資訊。"}},
    {DeviceLanguage::French,
     "d MMM HH:mm",
     "Maintenance du serveur",
     "OK",
     {"Le serveur est en maintenance.\nVeuillez réessayer plus tard.",
      "Le serveur est en maintenance.\nVeuillez réessayer après ", "."},
     {"Le serveur est en maintenance.\nLes dernières données enregistrées sont affichées.",
      "Le serveur est en maintenance.\nLes dernières données enregistrées sont affichées jusqu'à ", "."}},
    {DeviceLanguage::German,
     "d. MMM HH:mm",
     "Serverwartung",
     "OK",
     {"Der Server wird gerade gewartet.\nBitte versuche es später erneut.",
      "Der Server wird gerade gewartet.\nBitte versuche es nach ", " erneut."},
     {"Der Server wird gerade gewartet.\nEs werden die zuletzt gespeicherten Daten angezeigt.",
      "Der Server wird gerade gewartet.\nBis ", " werden die zuletzt gespeicherten Daten angezeigt."}},
    {DeviceLanguage::Italian,
     "d MMM HH:mm",
     "Manutenzione del server",
     "OK",
     {"Il server è in manutenzione.\nRiprova più tardi.", "Il server è in manutenzione.\nRiprova dopo le ",
      "."},
     {"Il server è in manutenzione.\nVengono mostrati gli ultimi dati salvati.",
      "Il server è in manutenzione.\nFino alle ", " vengono mostrati gli ultimi dati salvati."}},
    {DeviceLanguage::Japanese,
     "M/d HH:mm",
     "サーバーメンテナンス中",
     "確認",
     {"サーバーメンテナンス中です。\nしばらくしてから再度お試しください。", "サーバーメンテナンス中です。\n",
      " 以降に再度お試しください。"},
     {"サーバーメンテナンス中です。\n最後に保存された情報が表示されます。", "サーバーメンテナンス中です。\n",
      " までは最後に保存された情報が表示されます。"}},
    {DeviceLanguage::Korean,
     "M/d HH:mm",
     "서버 점검 중",
     "확인",
     {"서버 점검 중입니다.\n잠시 후 다시 시도해주세요.", "서버 점검 중입니다.\n",
      " 이후에 다시 시도해주세요."},
     {"서버 점검 중입니다.\n마지막으로 저장된 정보가 표시됩니다.", "서버 점검 중입니다.\n",
      " 까지는 마지막으로 저장된 정보가 표시됩니다."}},
    {DeviceLanguage::Portuguese,
     "d MMM HH:mm",
     "Manutenção do servidor",
     "OK",
     {"O servidor está em manutenção.\nTente novamente mais tarde.",
      "O servidor está em manutenção.\nTente novamente após ", "."},
     {"O servidor está em manutenção.\nSão exibidos os últimos dados salvos.",
      "O servidor está em manutenção.\nAté ", " são exibidos os últimos dados salvos."}},
    {DeviceLanguage::Russian,
     "d MMM HH:mm",
     "Технические работы",
     "OK",
     {"На сервере ведутся технические работы.\nПопробуйте позже.",
      "На сервере ведутся технические работы.\nПопробуйте снова после ", "."},
     {"На сервере ведутся технические работы.\nОтображаются последние сохранённые данные.",
      "На сервере ведутся технические работы.\nДо ", " отображаются последние сохранённые данные."}},
    {DeviceLanguage::Spanish,
     "d MMM HH:mm",
     "Mantenimiento del servidor",
     "OK",
     {"El servidor está en mantenimiento.\nInténtalo de nuevo más tarde.",
      "El servidor está en mantenimiento.\nInténtalo de nuevo después de las ", "."},
     {"El servidor está en mantenimiento.\nSe muestran los últimos datos guardados.",
      "El servidor está en mantenimiento.\nHasta las ", " se muestran los últimos datos guardados."}},
};

const OutageTexts& DeviceOutageTexts() {
    DeviceLanguage language = engine::SystemLanguage();
    if (language == DeviceLanguage::Chinese) language = DeviceLanguage::ChineseSimplified;
    const auto found = std::ranges::find(outageTexts, language, &OutageTexts::language);
    return found == std::end(outageTexts) ? outageTexts[0] : *found;
}

engine::Task<> ShowNotice(OstraneHelper::AlertText text) {
    co_await AwaitAlert([&](AnswerCallback answer) {
        Platform::SystemAlert(text.title, text.message, text.button, "", std::move(answer));
    });
}

}  // namespace

std::string OstraneHelper::GetLocalizedTimeFormat() {
    return DeviceOutageTexts().timeFormat;
}

std::string OstraneHelper::GetServiceUnavailableUntilLocalString(const Services& needed) {
    const std::optional<engine::Moment> until = ServiceUnavailableUntilUtc(needed);
    return until ? foundation::ToText(until->ToLocal(), GetLocalizedTimeFormat()) : "";
}

OstraneHelper::AlertText OstraneHelper::GetLocalizedServiceUnavailableText(std::string_view untilText) {
    const OutageTexts& texts = DeviceOutageTexts();
    return {texts.title, texts.alert.With(untilText), texts.button};
}

std::string OstraneHelper::GetLocalizedServiceUnavailableCachedDataText(std::string_view untilText) {
    return DeviceOutageTexts().cachedData.With(untilText);
}

std::string OstraneHelper::GetServiceUnavailableMessage() {
    if (!IsServiceUnavailable()) return "";
    return GetLocalizedServiceUnavailableText(GetServiceUnavailableUntilLocalString()).message;
}

std::string OstraneHelper::GetServiceUnavailableCachedDataMessage() {
    if (!IsServiceUnavailable()) return "";
    return GetLocalizedServiceUnavailableCachedDataText(GetServiceUnavailableUntilLocalString());
}

engine::Task<> OstraneHelper::ShowServiceUnavailableAlert(const Services& needed) {
    return ShowNotice(GetLocalizedServiceUnavailableText(GetServiceUnavailableUntilLocalString(needed)));
}

engine::Task<> OstraneHelper::ShowAccountDeletedAlert() {
    return ShowNotice(
        {"Account Deleted",
         "Your account has been deleted.\nThis game will be automatically closed after tapping the 'Quit "
         "Game' button.\n\nWhen you open the app again, it will be started from to the tutorial.",
         "Quit Game"});
}

engine::Task<> OstraneHelper::ShowLoginBanAlert() {
    return ShowNotice({"Account Banned",
                       "Your account has been banned for violating the terms of service.\nThis game will be "
                       "closed after tapping the 'Quit Game' button.",
                       "Quit Game"});
}

engine::Task<> OstraneHelper::ShowBannedSignInAlert() {
    return ShowNotice(
        {"Account Banned", "Your account has been banned for violating the terms of service.", "OK"});
}

}  // namespace platform
