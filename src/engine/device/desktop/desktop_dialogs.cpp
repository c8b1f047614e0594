/*
 * Builds the alert, the number keypad and the date wheels as system screens and passes the
 * player's choice to the caller's callback. The two input dialogs give the screens a function
 * instead of a finished screen: keys change a shared value, and each call of the function builds
 * the screen from what that value is then. A call that is not accepted shows nothing and never
 * answers.
 */
#include "engine/device/desktop/desktop_dialogs.h"

#include "engine/core/clock.h"
#include "engine/device/desktop/system_screens.h"
#include "engine/device/links.h"

#include <algorithm>
#include <memory>

#include <fmt/chrono.h>

namespace engine {
namespace {

using Date = std::chrono::year_month_day;
using ItemRows = std::vector<std::vector<SystemItem>>;

// Nine digits reach 999999999 at most, which fits into a 32-bit int; with a tenth, std::stoi could
// throw.
constexpr size_t mostDigits = 9;
constexpr Date earliestDate{std::chrono::year(1900) / 1 / 1};

ItemRows KeypadFor(const std::shared_ptr<std::string>& digits) {
    const auto key = [&](char digit) -> SystemItem {
        return {SystemItemLook::Key, std::string(1, digit), [digits, digit] {
                    if (digits->size() < mostDigits) *digits += digit;
                }};
    };
    // The check is needed because pop_back on an empty string is undefined.
    const auto erase = [digits] {
        if (!digits->empty()) digits->pop_back();
    };
    return {{{SystemItemLook::Value, *digits}},
            {key('1'), key('2'), key('3')},
            {key('4'), key('5'), key('6')},
            {key('7'), key('8'), key('9')},
            {{SystemItemLook::Key, "Clear", [digits] { digits->clear(); }},
             key('0'),
             {SystemItemLook::Key, "Delete", erase}}};
}

// Nobody is born on 31 February, or tomorrow.
Date Moved(Date date, int days, int months) {
    // Months come first and keep the day number, which may not exist in the new month. 31 January
    // and one month gives 31 February, which is not ok and becomes the last day, the 28th or 29th.
    date += std::chrono::months(months);
    if (!date.ok()) date = date.year() / date.month() / std::chrono::last;
    const Date moved = std::chrono::sys_days(date) + std::chrono::days(days);
    // The inner max keeps the upper bound from falling below the lower one, which std::clamp does
    // not allow, should the clock stand before 1900.
    return std::clamp(moved, earliestDate, std::max(earliestDate, Clock::Now().Date()));
}

// Years are moved as months, so they share the month-end rule: 29 February 2000 with "Year+" moves
// 12 months and ends on 28 February 2001.
ItemRows WheelsFor(const std::shared_ptr<Date>& date) {
    const auto keys = [&](const std::string& sign, int step) {
        const auto key = [&](std::string text, std::string name, int days, int months) -> SystemItem {
            return {SystemItemLook::Key, text, [=] { *date = Moved(*date, days, months); }, name};
        };
        return std::vector{key("Day " + sign, "Day" + sign, step, 0),
                           key("Month " + sign, "Month" + sign, 0, step),
                           key("Year " + sign, "Year" + sign, 0, 12 * step),
                           key("10 yrs " + sign, "Year" + sign + "10", 0, 120 * step)};
    };
    // The day is printed as a plain number to have no leading zero, as in "1 January 2000".
    const std::string shown = fmt::format("{} {:%B %Y}", unsigned(date->day()), DateTime(*date).Fields());
    return {keys("+", 1), {{SystemItemLook::Value, shown}}, keys("-", -1)};
}

}  // namespace

void DesktopDialogs::ShowAlert(DialogTexts texts, std::function<void(std::optional<std::string>)> answer) {
    if (!Accept("ShowAlert " + texts.title)) return;
    SystemScreen alert{.name = "Alert", .title = texts.title, .message = texts.message};
    for (const DialogLink& link : texts.links) {
        alert.rows.push_back(
            {{SystemItemLook::Link, link.text, [url = link.url] { Links::Required().OpenUrl(url); }}});
    }
    // The answer is the button's own text, so the caller tells the buttons apart by comparing it.
    // Leaving with back answers nullopt instead, and a link opens its address without answering.
    const auto addButton = [&](const std::string& text) {
        alert.buttons.push_back({text, [answer, text] { answer(text); }});
    };
    if (!texts.negativeButton.empty()) addButton(texts.negativeButton);
    addButton(texts.positiveButton);
    alert.onBack = [answer] { answer(std::nullopt); };
    screens.Show(std::move(alert));
}

void DesktopDialogs::ShowNumberInput(DialogTexts texts, std::function<void(int)> answer) {
    if (!Accept("ShowNumberInput " + texts.title)) return;
    screens.Show([texts, answer, digits = std::make_shared<std::string>()]() -> SystemScreen {
        SystemButton done{texts.positiveButton, [answer, digits] { answer(std::stoi(*digits)); }};
        // Without digits the button gets no action, since std::stoi throws on an empty string.
        if (digits->empty()) done.action = nullptr;
        return {"NumberInput", SystemLook::Dialog, texts.title, texts.message, KeypadFor(digits), {done}};
    });
}

void DesktopDialogs::ShowDatePicker(DialogTexts texts,
                                    std::function<void(int year, int month, int day)> answer) {
    if (!Accept("ShowDatePicker " + texts.title)) return;
    const auto date = std::make_shared<Date>(std::chrono::year(2000) / 1 / 1);
    const SystemButton done{texts.positiveButton, [answer, date] {
                                answer(int(date->year()), static_cast<int>(unsigned(date->month())),
                                       static_cast<int>(unsigned(date->day())));
                            }};
    screens.Show([texts, date, done]() -> SystemScreen {
        return {"DatePicker", SystemLook::Dialog, texts.title, texts.message, WheelsFor(date), {done}};
    });
}

}  // namespace engine
