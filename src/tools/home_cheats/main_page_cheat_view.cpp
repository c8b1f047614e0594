/*
 * Builds the tester's tab for the home page and carries out its cheats. DrawControls lays out the
 * rows; notes and choices are handed functions that read the game's current state, while buttons
 * change it. What is typed stays text in level, tier and localCount and is parsed when a Set
 * button is pressed. Pass cheats end in RefreshPass, which brings the fields in line with the game
 * and redraws the form.
 */
#include "tools/home_cheats/main_page_cheat_view.h"

#include "engine/core/console.h"
#include "engine/core/parse_number.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/extensions/date_text.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/home/main_page.h"
#include "game/meta/pass/premium_pass_cheat_helper.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/play/level_data_loader.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/ui/title_holder.h"
#include "platform/account/login_bridge.h"
#include "platform/account/ostrane_helper.h"
#include "platform/core/platform.h"
#include "tools/home_cheats/test_flag.h"
#include "ui/lists/table_view.h"
#include "ui/page/page_manager.h"

#include <fmt/format.h>

namespace tools {
namespace {

using foundation::LogLevel;
using game::DataSetManager;
using game::HeartManager;
using game::InboxSystem;
using game::PlayerInfo;
using game::PremiumPassCheatHelper;
using game::StoreData;
using game::Wallet;

constexpr const char* cheatSource = "cheat";
constexpr engine::Color captionBrown{0.35f, 0.16f, 0.13f, 1};
constexpr int coinStep = 10000;
constexpr int infiniteHeartMinutes = 60;
constexpr int rushLineCount = 6;
// Relies on Silent being the last level and on the levels being numbered from 0 without gaps, as
// indexes of the list are cast to levels.
constexpr int logLevelCount = static_cast<int>(LogLevel::Silent) + 1;

void ReportError(std::string_view text) {
    engine::Console::Write(engine::ConsoleEntry::Error, text);
}

// An index past the last set drops the manual choice and has the set calculated again; the postfix
// must be emptied before that. With three sets, 0 to 2 pick a set, -1 counts as 0, and 3 goes back
// to the calculated one.
void ChooseDataSet(int index) {
    if (index < std::ssize(DataSetManager::Sets()))
        return DataSetManager::ChangeToDataSetIndex(std::max(index, 0));
    DataSetManager::SetManualPostfix("");
    DataSetManager::CalculateDataSet();
}

// Gives the place of the current postfix in the list. If it is not there, the result is the length
// of the list and not -1.
int CurrentDataSet() {
    const std::vector<std::string> postfixes = DataSetManager::Postfixes();
    const auto current = std::ranges::find(postfixes, DataSetManager::GetCurrentSetInfo().postfix);
    return static_cast<int>(current - postfixes.begin());
}

std::vector<std::string> LogLevelNames() {
    std::vector<std::string> names;
    for (int level = 0; level < logLevelCount; ++level)
        names.emplace_back(ToString(static_cast<LogLevel>(level)));
    return names;
}

// The range is checked before the cast, so no number outside the enumeration reaches the debugger.
// The index is the level itself, because LogLevelNames lists the levels in their numeric order.
void ChooseLogLevel(int index) {
    if (index < 0 || index >= logLevelCount) return ReportError("Error : Out Of Range Of Log Level");
    foundation::Debugger::SetCurrentLogLevel(static_cast<LogLevel>(index));
}

// With the hearts full, the new one goes to the inbox as mail. The mail count is announced in both
// cases, so that whoever shows it is told.
void AddOneHeart() {
    HeartManager& hearts = HeartManager::Instance();
    hearts.IsFull() ? InboxSystem::AddDefault(cheatSource) : hearts.AddHeart(1, cheatSource);
    InboxSystem::OnCheatHeartCountChanged().Call(InboxSystem::MailCount());
}

void UseOneHeart() {
    HeartManager& hearts = HeartManager::Instance();
    // Mail counts like a heart here: with no heart and one mail UseHeart is still called. With
    // neither, nothing is used and only the count is announced.
    if (hearts.GetHeart() > 0 || InboxSystem::MailCount() > 0) hearts.UseHeart(1, cheatSource);
    InboxSystem::OnCheatHeartCountChanged().Call(InboxSystem::MailCount());
}

void AddCoins() {
    Wallet::Gain(game::ItemId::Coin, coinStep, cheatSource);
    Wallet::Save();
}

// Takes no more than there is, so the balance does not fall below zero: from 3000 coins it takes
// 3000, from 25000 it takes 10000. At zero the use is skipped, and only the save remains.
void TakeCoins() {
    const int taken = std::min(coinStep, Wallet::GetItemCount(game::ItemId::Coin));
    if (taken > 0) Wallet::Use(game::ItemId::Coin, taken, cheatSource);
    Wallet::Save();
}

void ShortenInfiniteHeart() {
    HeartManager& hearts = HeartManager::Instance();
    // Time is taken off only while unlimited lives are running, so a negative amount is never
    // added to nothing.
    if (hearts.IsInfiniteHeart()) hearts.AddInfiniteHeartTime(-infiniteHeartMinutes);
}

void ReportLevelOutOfRange() {
    platform::Platform::SystemAlert("다시 입력해주세용", "레벨범위를 넘어셨습니다. ", "OK", "", {});
}

// Text that is no number is reported and counts as 0; the callers carry on with that 0.
int NumberIn(const std::string& text) {
    const std::optional<int> number = engine::ParseNumber(text);
    if (!number) ReportError("숫자를 입력해주세요.");
    return number.value_or(0);
}

std::string PassPosition() {
    if (!PremiumPassCheatHelper::CanCheat()) return "Not Playing";
    return fmt::format("Tier : {} -> {}", PremiumPassCheatHelper::CurrentTierNumber(),
                       PremiumPassCheatHelper::CurrentGaugeString());
}

// Gives "X" when nobody is logged in, and an empty text when the login has no bridge or the bridge
// has no id.
std::string SocialId() {
    using platform::OstraneHelper;
    if (!OstraneHelper::IsSocialLoggedIn()) return "X";
    auto* const bridge = OstraneHelper::GetLoginBridge(OstraneHelper::LoggedInType());
    return bridge ? bridge->UniqueId().value_or("") : "";
}

// The zone is only the name that is printed; the times are converted by the reading function.
// Without a current ranking the line still appears, with both times empty.
std::string RushLine(std::string_view zone, engine::DateTime (*reading)(engine::Moment)) {
    const auto* const ranking = game::DazeziDedaHelper::Instance().CurrentRanking();
    return fmt::format("현재 시즌 시작시간({0} 기준) : {1}  현재 시즌 종료시간({0} 기준) : {2} \n", zone,
                       ranking ? foundation::ToGeneralText(reading(ranking->startTime)) : "",
                       ranking ? foundation::ToGeneralText(reading(ranking->endTime)) : "");
}

std::string RushLines() {
    using engine::Moment;
    return RushLine("PST", [](Moment utc) { return utc.ToUtc() - std::chrono::hours(7); }) +
           RushLine("UTC", [](Moment utc) { return utc.ToUtc(); }) +
           RushLine("KST", [](Moment utc) { return utc.ToLocal(); });
}

}  // namespace

void MainPageCheatView::DrawControls(const Form& form) {
    // Must come before AddPlayer, which hands this text to the level field.
    level = std::to_string(PlayerInfo::HighestClearedLevelIndex());
    AddPlayer(form);
    AddPass(form);
    form.Heading("Account");
    form.Note("AccountId", [] { return "Ostrane Id : " + platform::OstraneHelper::UserId().value_or(""); });
    form.Note("SocialId", [] { return "Social Id : " + SocialId(); });
    form.Heading("Rush");
    form.Note("Rush", RushLines, rushLineCount);
}

void MainPageCheatView::AddPlayer(const Form& form) {
    const Form lives = form.Row("Lives"), unlimited = form.Row("Unlimited lives"), coins = form.Row("Coins");
    lives.Button("-1", UseOneHeart);
    lives.Button("+1", AddOneHeart);
    unlimited.Button("-60 min", ShortenInfiniteHeart);
    unlimited.Button("+60 min", [] { HeartManager::Instance().AddInfiniteHeartTime(infiniteHeartMinutes); });
    coins.Button("-10000", TakeCoins);
    coins.Button("+10000", AddCoins);

    const Form levelRow = form.Row("Level");
    levelRow.Text("Field", Typed(level));
    levelRow.Button("Set", [this] { SelectLevel(); });
    // The list shows postfixes while ChooseDataSet counts sets, so an entry past the last set
    // stands for the calculated choice.
    form.Row("Level set").Choice("List", DataSetManager::Postfixes(), {CurrentDataSet, ChooseDataSet});
    form.Row("Log level")
        .Choice("List", LogLevelNames(),
                {[] { return static_cast<int>(foundation::Debugger::CurrentLogLevel()); }, ChooseLogLevel});
    AddFlags(form.Row());
}

// Each is a button that is coloured while its flag is set.
void MainPageCheatView::AddFlags(const Form& row) const {
    // Builds one toggle. A press reads the flag at that moment, sets the opposite and redraws the
    // whole body; the colours change only in the redraw callback, so they also follow a flag that
    // was changed elsewhere. Image and label are captured by reference and belong to the button
    // that the callback is registered on.
    const auto add = [&](const char* text, engine::Color whileOn, bool (*isOn)(), void (*set)(bool)) {
        engine::SceneObject& button = row.Button(text, [this, isOn, set] {
            set(!isOn());
            Body().Redraw();
        });
        auto& image = *button.Get<engine::Image>();
        image.SetSprite("tool_field");
        Form(button).OnRedraw([&image, &label = *button.GetBelow<engine::TextLabel>(), whileOn, isOn] {
            image.SetTint(isOn() ? whileOn : engine::white);
            label.SetTint(isOn() ? engine::white : captionBrown);
        });
    };
    // The flag is set first, so the upload after it already meets the new value.
    add("Rich player", {1, 0.35f, 0, 1}, StoreData::IsRich, [](bool isRich) {
        StoreData::SetIsRich(isRich);
        game::DataSyncHelper::UploadBundleData();
    });
    add("Test level data", {0, 0, 1, 1}, TestFlag::UseTestLevelData, TestFlag::SetUseTestLevelData);
}

void MainPageCheatView::AddPass(const Form& form) {
    // Wraps a pass cheat so that the fields and the form are refreshed after it. The cheat is
    // captured by value, since the parameter is gone by the time the button is pressed.
    const auto add = [this](const Form& row, const char* text, std::function<void()> cheat) {
        row.Button(text, [this, cheat] {
            cheat();
            RefreshPass();
        });
    };
    form.Heading("Season pass");
    form.Note("Position", PassPosition);
    const Form step = form.Row("Step"), keys = form.Row("Keys in the step"), whole = form.Row();
    step.Text("Field", Typed(tier));
    // The field is read when the button is pressed, not when the form is drawn, so the latest
    // typing counts.
    add(step, "Set", [this] { PremiumPassCheatHelper::CheatMoveStep(NumberIn(tier)); });
    keys.Text("Field", Typed(localCount));
    add(keys, "Set", [this] { PremiumPassCheatHelper::CheatLocalCount(NumberIn(localCount)); });
    add(whole, "Claim all", PremiumPassCheatHelper::CheatClaimAllByCurrentTier);
    add(whole, "Reset", PremiumPassCheatHelper::CheatReset);
    add(whole, "Reset all", PremiumPassCheatHelper::CheatResetAll);
}

// Makes the chosen level the next one to play. Level 10 stores 9 as the highest cleared index,
// uploads that, refreshes the home and writes "Level 10" into the active titles. Away from the
// main page it does nothing, and input that fails a check leaves the progress untouched.
void MainPageCheatView::SelectLevel() const {
    const auto* const page = ui::PageManager::CurrentPage<game::MainPage>();
    if (!page) return;
    // A slip of the finger must not wipe the progress, here and in the cloud.
    const int chosen = engine::ParseNumber(level).value_or(0);
    if (chosen < 1) return ReportError("잘못된 레벨인덱스(정수) 입력입니다. 최근 레벨을 부릅니다");
    if (chosen > game::LevelDataLoader::MaxLevel()) return ReportLevelOutOfRange();

    // Stored before the upload and the refresh, as both work from the player's saved state.
    PlayerInfo::SetHighestClearedLevelIndex(chosen - 1);
    game::DataSyncHelper::UploadPlayData();
    foundation::ApplicationScope().Run(page->Home().RefreshUIAndData());
    for (auto* holder : GetScene().Root().AllBelow<game::TitleHolder>(engine::Search::Active))
        holder->SetTitle(fmt::format("Level {}", chosen));
}

// Runs when the tab is shown and after each pass cheat. The typed tier is replaced by the current
// one and the key count goes back to 0, but only while the pass can be cheated; otherwise the
// typing stays. The redraw comes last, so that it shows the new texts.
void MainPageCheatView::RefreshPass() {
    if (PremiumPassCheatHelper::CanCheat()) {
        if (const auto* const popup = game::PremiumPassPopup::OnTop()) popup->TableView().RefreshAll();
        tier = std::to_string(PremiumPassCheatHelper::CurrentTierNumber());
        localCount = "0";
    }
    Body().Redraw();
}

}  // namespace tools
