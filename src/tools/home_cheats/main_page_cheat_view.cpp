#include "tools/home_cheats/main_page_cheat_view.h"

#include "engine/core/console.h"
#include "engine/core/parse_number.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/text_field.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/extensions/date_text.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/define.h"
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
constexpr int logLevelCount = static_cast<int>(LogLevel::Silent) + 1;

void ReportError(std::string_view text) {
    engine::Console::Write(engine::ConsoleEntry::Error, text);
}

void ChooseDataSet(int index) {
    if (index < std::ssize(DataSetManager::Sets()))
        return DataSetManager::ChangeToDataSetIndex(std::max(index, 0));
    DataSetManager::SetManualPostfix("");
    DataSetManager::CalculateDataSet();
}

void ChooseLogLevel(int index) {
    if (index < 0 || index >= logLevelCount) return ReportError("Error : Out Of Range Of Log Level");
    foundation::Debugger::SetCurrentLogLevel(static_cast<LogLevel>(index));
}

void AddOneHeart() {
    HeartManager& hearts = HeartManager::Instance();
    hearts.IsFull() ? InboxSystem::AddDefault(cheatSource) : hearts.AddHeart(1, cheatSource);
    InboxSystem::OnCheatHeartCountChanged().Call(InboxSystem::MailCount());
}

void UseOneHeart() {
    HeartManager& hearts = HeartManager::Instance();
    if (hearts.GetHeart() > 0 || InboxSystem::MailCount() > 0) hearts.UseHeart(1, cheatSource);
    InboxSystem::OnCheatHeartCountChanged().Call(InboxSystem::MailCount());
}

void AddCoins() {
    Wallet::Gain(game::ItemId::Coin, coinStep, cheatSource);
    Wallet::Save();
}

void TakeCoins() {
    const int taken = std::min(coinStep, Wallet::GetItemCount(game::ItemId::Coin));
    if (taken > 0) Wallet::Use(game::ItemId::Coin, taken, cheatSource);
    Wallet::Save();
}

void ShortenInfiniteHeart() {
    HeartManager& hearts = HeartManager::Instance();
    if (hearts.IsInfiniteHeart()) hearts.AddInfiniteHeartTime(-infiniteHeartMinutes);
}

void ReportLevelOutOfRange() {
    constexpr const char* message = "레벨범위를 넘어셨습니다. ";
    if (game::Define::IsEngineEditor()) return ReportError(message);
    platform::Platform::SystemAlert("다시 입력해주세용", message, "OK", "", {});
}

int NumberIn(const engine::TextField& field) {
    const std::optional<int> number = engine::ParseNumber(field.Text());
    if (!number) ReportError("숫자를 입력해주세요.");
    return number.value_or(0);
}

std::string SocialId() {
    using platform::OstraneHelper;
    if (!OstraneHelper::IsSocialLoggedIn()) return "X";
    auto* const bridge = OstraneHelper::GetLoginBridge(OstraneHelper::LoggedInType());
    return bridge ? bridge->UniqueId().value_or("") : "";
}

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

void MainPageCheatView::WhenCreated() {
    FillLists();
    levelInputField->SetText(std::to_string(PlayerInfo::HighestClearedLevelIndex()));
    TiePlayerButtons();
    TiePassButtons();
}

void MainPageCheatView::WhenEnabled() {
    ShowToggles();
    RefreshPass();
    ostraneId->SetText("Ostrane Id : " + platform::OstraneHelper::UserId().value_or(""));
    socialId->SetText("Social Id : " + SocialId());
    rushDesc->SetText(RushLines());
}

void MainPageCheatView::FillLists() {
    const std::vector<std::string> postfixes = DataSetManager::Postfixes();
    const auto current = std::ranges::find(postfixes, DataSetManager::GetCurrentSetInfo().postfix);
    dataSetDropdown->SetOptions(postfixes);
    dataSetDropdown->ChooseSilently(static_cast<int>(current - postfixes.begin()));
    dataSetChoices = dataSetDropdown->OnChange(ChooseDataSet);

    std::vector<std::string> levels;
    for (int level = 0; level < logLevelCount; ++level)
        levels.emplace_back(ToString(static_cast<LogLevel>(level)));
    logDropdown->SetOptions(std::move(levels));
    logDropdown->ChooseSilently(static_cast<int>(foundation::Debugger::CurrentLogLevel()));
    logLevelChoices = logDropdown->OnChange(ChooseLogLevel);
}

void MainPageCheatView::TiePlayerButtons() {
    plusHeart->AddListener(AddOneHeart);
    minusHeart->AddListener(UseOneHeart);
    plusCoin->AddListener(AddCoins);
    minusCoin->AddListener(TakeCoins);
    plusInfiniteHeart->AddListener(
        [] { HeartManager::Instance().AddInfiniteHeartTime(infiniteHeartMinutes); });
    minusInfiniteHeart->AddListener(ShortenInfiniteHeart);
    selectLevel->AddListener([this] { SelectLevel(); });
    isRichToggle->AddListener([this] {
        StoreData::SetIsRich(!StoreData::IsRich());
        game::DataSyncHelper::UploadBundleData();
        ShowToggles();
    });
    UseTestLevelDataToggle->AddListener([this] {
        TestFlag::SetUseTestLevelData(!TestFlag::UseTestLevelData());
        ShowToggles();
    });
}

void MainPageCheatView::TiePassButtons() {
    const auto tie = [this](engine::Button* button, std::function<void()> cheat) {
        button->AddListener([this, cheat] {
            cheat();
            RefreshPass();
        });
    };
    tie(selectTier, [this] { PremiumPassCheatHelper::CheatMoveStep(NumberIn(*tierInputField)); });
    tie(selectLocalCount,
        [this] { PremiumPassCheatHelper::CheatLocalCount(NumberIn(*localCountInputField)); });
    tie(claimAllButton, PremiumPassCheatHelper::CheatClaimAllByCurrentTier);
    tie(resetAllButton, PremiumPassCheatHelper::CheatResetAll);
    tie(resetButton, PremiumPassCheatHelper::CheatReset);
}

void MainPageCheatView::SelectLevel() const {
    const auto* const page = ui::PageManager::CurrentPage<game::MainPage>();
    if (!page) return;
    // A slip of the finger must not wipe the progress, here and in the cloud.
    const int level = engine::ParseNumber(levelInputField->Text()).value_or(0);
    if (level < 1) return ReportError("잘못된 레벨인덱스(정수) 입력입니다. 최근 레벨을 부릅니다");
    if (level > game::LevelDataLoader::MaxLevel()) return ReportLevelOutOfRange();

    PlayerInfo::SetHighestClearedLevelIndex(level - 1);
    game::DataSyncHelper::UploadPlayData();
    foundation::ApplicationScope().Run(page->Home().RefreshUIAndData());
    for (auto* holder : GetScene().Root().AllBelow<game::TitleHolder>(engine::Search::Active))
        holder->SetTitle(fmt::format("Level {}", level));
}

void MainPageCheatView::ShowToggles() {
    const auto show = [](const engine::Button* toggle, bool isOn, engine::Color whileOn) {
        toggle->Object().Get<engine::Image>()->SetTint(isOn ? whileOn : engine::white);
        toggle->Object().GetBelow<engine::TextLabel>()->SetTint(isOn ? engine::white : captionBrown);
    };
    show(isRichToggle, StoreData::IsRich(), {1, 0.35f, 0, 1});
    show(UseTestLevelDataToggle, TestFlag::UseTestLevelData(), {0, 0, 1, 1});
}

void MainPageCheatView::RefreshPass() {
    if (!PremiumPassCheatHelper::CanCheat()) return localCountDesc->SetText("Not Playing");
    if (const auto* const popup = game::PremiumPassPopup::OnTop()) popup->TableView().RefreshAll();
    const int tier = PremiumPassCheatHelper::CurrentTierNumber();
    tierInputField->SetText(std::to_string(tier));
    localCountInputField->SetText("0");
    localCountDesc->SetText(
        fmt::format("Tier : {} -> {}", tier, PremiumPassCheatHelper::CurrentGaugeString()));
}

void MainPageCheatView::Describe(engine::Fields& fields) {
    fields.Add("dataSetDropdown", dataSetDropdown)
        .Add("logDropdown", logDropdown)
        .Add("isRichToggle", isRichToggle)
        .Add("plusHeart", plusHeart)
        .Add("minusHeart", minusHeart)
        .Add("plusCoin", plusCoin)
        .Add("minusCoin", minusCoin)
        .Add("plusInfiniteHeart", plusInfiniteHeart)
        .Add("minusInfiniteHeart", minusInfiniteHeart)
        .Add("levelInputField", levelInputField)
        .Add("selectLevel", selectLevel)
        .Add("UseTestLevelDataToggle", UseTestLevelDataToggle)
        .Add("ostraneId", ostraneId)
        .Add("socialId", socialId)
        .Add("rushDesc", rushDesc)
        .Add("tierInputField", tierInputField)
        .Add("selectTier", selectTier)
        .Add("localCountInputField", localCountInputField)
        .Add("selectLocalCount", selectLocalCount)
        .Add("localCountDesc", localCountDesc)
        .Add("claimAllButton", claimAllButton)
        .Add("resetAllButton", resetAllButton)
        .Add("resetButton", resetButton);
}

}  // namespace tools
