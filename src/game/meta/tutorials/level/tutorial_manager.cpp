/*
 * Finds the tutorial for a level, decides whether it may be shown and remembers which were
 * finished. The tables are read on first use into a cache that also holds the policy, and the
 * tutorials handed out are pointers into that cache, so loading again makes them dangle. While a
 * tutorial's popup is open, its current step decides which tiles and boosters answer a tap.
 * Callers pass level indices from 0, whereas the tables and the saved keys use numbers from 1.
 */
#include "game/meta/tutorials/level/tutorial_manager.h"

#include "engine/core/console.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/define.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/tutorials/level/tutorial_converter.h"
#include "game/meta/tutorials/level/tutorial_popup.h"
#include "game/play/play_page.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>
#include <map>

#include <fmt/format.h>

namespace game {
namespace {

using engine::Preferences;
using foundation::Debugger;

// Which data set has which table.
constexpr std::pair<const char*, const char*> tutorialTables[] = {
    {"MASTER", TutorialManager::DefaultTutorialName}};

// Loading replaces the tables and leaves the policy as it was set.
struct TutorialCache : foundation::Singleton<TutorialCache> {
    std::map<std::string, std::vector<Tutorial>> tutorials;
    TutorialPolicy policy = TutorialPolicy::Once;
};

// A missing table is replaced by the default one, which is reported just while testing. If that is
// missing too, the throw ends up as a warning in LoadTutorials.
std::string TextOfTable(const std::string& name) {
    if (auto text = engine::Resources::LoadText(name)) return std::move(*text);
    if (Define::IsTesting())
        engine::Console::Write(engine::ConsoleEntry::Error,
                               name + " 튜토리얼을 찾을 수 없어 마스터로 대체됩니다!");
    if (auto text = engine::Resources::LoadText(TutorialManager::DefaultTutorialName))
        return std::move(*text);
    throw std::runtime_error("there is no such table");
}

// One bad step drops the whole tutorial, because a sequence with a gap would mislead the player;
// the error is logged and the other tutorials stay.
std::optional<Tutorial> ReadTutorial(const TutorialData& data, std::string_view table) {
    Tutorial tutorial{data.levelIndex, data.type, {}};
    try {
        if (data.levelIndex < 1) throw std::out_of_range("levelIndex is missing; the first level is 1");
        // No step has been read yet, so the log names step 1 and says that it is missing.
        if (data.infoList.empty()) throw std::out_of_range("it is missing");
        for (const TutorialInfoData& step : data.infoList)
            tutorial.tutorialInfos.push_back(TutorialConverter::ConvertData2Info(step));
        return tutorial;
    } catch (const std::out_of_range& mistake) {
        // The count of steps read so far is the index of the one that failed: after two good ones
        // it is 2, and the name says step 3.
        Debugger::Error(TutorialManager::NameOfStep(table, data.levelIndex, tutorial.tutorialInfos.size()) +
                        ": " + mistake.what());
        return std::nullopt;
    }
}

std::vector<Tutorial> ReadTable(const std::string& name) {
    const auto storage = engine::FromJsonText<TutorialDataStorage>(TextOfTable(name));
    std::vector<Tutorial> tutorials;
    for (const TutorialData& data : storage.tutorialDataList) {
        if (auto tutorial = ReadTutorial(data, name)) tutorials.push_back(std::move(*tutorial));
    }
    return tutorials;
}

// Looks through all the steps, and takes active and inactive buttons alike.
const BoosterMaskInfo* FirstBoosterMaskOf(const Tutorial& tutorial) {
    for (const TutorialInfo& step : tutorial.tutorialInfos) {
        if (const auto* const mask = step.FirstMask<BoosterMaskInfo>()) return mask;
    }
    return nullptr;
}

// The button that it teaches must be on the page, and open.
bool FitsCurrentPage(const Tutorial& tutorial, int levelIndex) {
    const auto* const page = ui::PageManager::CurrentPage();
    // Without a page the name is empty, which passes both tests below.
    const std::string pageName = page ? page->GetName() : "";
    const BoosterMaskInfo* const mask = FirstBoosterMaskOf(tutorial);
    // A tutorial that teaches no booster is about the board, so the main page is the one place
    // where it doesn't fit.
    if (!mask) return pageName != "MainPage";
    if (pageName != "MainPage" && pageName != "PlayPage") return true;
    // The two pages offer different boosters: ready ones before a level and ingame ones during it.
    const bool isOnPage = pageName == "MainPage" ? BoosterData::IsReadyBooster(mask->boosterType)
                                                 : BoosterData::IsIngameBoosterType(mask->boosterType);
    return isOnPage && BoosterData::IsBoosterUnlocked(mask->boosterType, levelIndex);
}

template <typename Kind, typename Test>
bool CurrentStepHas(Test test) {
    // Null when no step is on show, and then the answer is no.
    const TutorialInfo* const step = TutorialPopup::GetCurrentTutorialInfo();
    return step && std::ranges::any_of(step->maskInfos, [&test](const MaskInfo& mask) {
               return MaskAs<Kind>(mask) && test(*MaskAs<Kind>(mask));
           });
}

}  // namespace

// -- the tables

void TutorialManager::LoadTutorials() {
    // Filled aside and moved in at the end, so a failure leaves the cache as it was.
    std::map<std::string, std::vector<Tutorial>> loaded;
    for (const auto& [postfix, name] : tutorialTables) {
        try {
            loaded[postfix] = ReadTable(name);
        } catch (const std::exception& error) {
            return Debugger::Warning(fmt::format("{}: {}", name, error.what()));
        }
    }
    TutorialCache::Instance().tutorials = std::move(loaded);
}

const std::vector<Tutorial>* TutorialManager::GetTutorialList() {
    const auto& tutorials = TutorialCache::Instance().tutorials;
    // The reference is to the cache itself, so it sees what the load brings. After a failed load
    // the map is still empty, and the next call tries again.
    if (tutorials.empty()) LoadTutorials();
    const auto found = tutorials.find(DataSetManager::GetPostfix());
    return found == tutorials.end() ? nullptr : &found->second;
}

const Tutorial* TutorialManager::GetTutorial(int levelIndex, Tutorial::Type type) {
    const std::vector<Tutorial>* const list = GetTutorialList();
    if (!list) return nullptr;
    const auto found = std::ranges::find_if(*list, [&](const Tutorial& tutorial) {
        // The table counts from 1: index 6 finds level 7.
        return tutorial.levelIndex == levelIndex + 1 && tutorial.type == type;
    });
    return found == list->end() ? nullptr : &*found;
}

int TutorialManager::GetTutorialId(const Tutorial& tutorial) {
    const std::vector<Tutorial>* const list = GetTutorialList();
    for (size_t id = 0; list && id < list->size(); ++id) {
        // Compares addresses, so a copy of a tutorial gives -1 even if its contents are equal.
        if (&(*list)[id] == &tutorial) return static_cast<int>(id);
    }
    return -1;
}

std::string TutorialManager::NameOfStep(std::string_view table, int levelNumber, size_t stepIndex) {
    return fmt::format("{}, level {}, step {}", table, levelNumber, stepIndex + 1);
}

// -- who sees what

bool TutorialManager::CanShowTutorial(int levelIndex, Tutorial::Type type) {
    // Asked first, so that with this policy the tables aren't even loaded.
    if (TutorialCache::Instance().policy == TutorialPolicy::Never) return false;
    const Tutorial* const tutorial = GetTutorial(levelIndex, type);
    if (!tutorial || PlayPage::IsProcessingSolver()) return false;
    if (Define::IsEngineEditor() && PlayerInfo::AlwaysDisableTutorial()) return false;
    return !DidTutorialCleared(*tutorial) && FitsCurrentPage(*tutorial, levelIndex);
}

void TutorialManager::SetPolicy(TutorialPolicy policy) {
    TutorialCache::Instance().policy = policy;
}

bool TutorialManager::DidTutorialCleared(const Tutorial& tutorial) {
    // With Always the saved mark is ignored but not erased, so it counts again under another
    // policy.
    return TutorialCache::Instance().policy != TutorialPolicy::Always &&
           Preferences::Current().GetInt(GetTutorialKey(tutorial)) == 1;
}

void TutorialManager::SetTutorialCleared(const Tutorial& tutorial) {
    Preferences::Current().SetInt(GetTutorialKey(tutorial), 1);
    // Saved at once, so a finished tutorial isn't shown again if the game ends abruptly.
    Preferences::Current().Save();
}

std::string TutorialManager::GetTutorialKey(const Tutorial& tutorial) {
    // The key ends in "@PLAY@7" for the PLAY tutorial of level 7. Marks already saved depend on
    // this form, so a change to it would bring finished tutorials back.
    return fmt::format("{0}@{1}@{2}", TutorialClearCheckKey,
                       tutorial.type == Tutorial::Type::READY ? "READY" : "PLAY", tutorial.levelIndex);
}

void TutorialManager::DeleteTutorialClearData(int levelIndex) {
    // Both types have their own key. A level without an entry in the table has nothing to delete.
    for (const Tutorial::Type type : {Tutorial::Type::READY, Tutorial::Type::PLAY}) {
        if (const Tutorial* const tutorial = GetTutorial(levelIndex, type))
            Preferences::Current().DeleteKey(GetTutorialKey(*tutorial));
    }
}

// -- while one is shown

bool TutorialManager::IsShowing() {
    // While popups are changing the answer is no, even if the tutorial is the current one.
    return !ui::PopupManager::IsChanging() && ui::PopupManager::CurrentPopup<TutorialPopup>();
}

bool TutorialManager::CanClickTile(TutorialCell cell) {
    // Cells under a mask that isn't interactable are lifted from the dimming but don't count here.
    return CurrentStepHas<TileMaskInteractableInfo>(
        [cell](const BoardMaskInfo& mask) { return std::ranges::count(mask.maskedTileCoords, cell) > 0; });
}

bool TutorialManager::CanClickBooster(BoosterType type) {
    // One fitting mask is enough, so in a step that lifts four buttons each of the four passes.
    return CurrentStepHas<BoosterMaskInfo>(
        [type](const BoosterMaskInfo& mask) { return mask.boosterType == type; });
}

}  // namespace game
