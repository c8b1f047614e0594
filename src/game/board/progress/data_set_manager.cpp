/*
 * Assigns the player one data set out of a weighted JSON list. DataSetChoice holds the list, the
 * player, the current set and the subscribers, and the pointers to sets lead into that constant
 * list. GetCurrentSetInfo draws by device id when nothing is current, and GetPostfix then lets a
 * manual choice, the move to MASTER or a kept set override the draw. Changes of the current set go
 * through MakeCurrent, which tells the subscribers; SetPlayer merely clears it, so that the next
 * question draws anew.
 */
#include "game/board/progress/data_set_manager.h"

#include "engine/core/console.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/settings/user_unique_index.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include <fmt/format.h>

namespace game {
namespace {

using engine::Console;
using engine::ConsoleEntry;

constexpr const char* FilePath = "Assets/Resources/datasetmanager.json";
constexpr const char* ManualSetKey = "DataSet_ManualSet";
constexpr const char* PreviousSetKey = "DataSet_PreviousSet";

struct DataSetChoice : foundation::Singleton<DataSetChoice> {
    // Loaded while the singleton is being built, so LoadDataSetHandler and its helpers must not
    // ask for the instance: they would enter its construction again. That is why CheckSets gets
    // the sets as an argument.
    const DataSetHandler list = DataSetManager::LoadDataSetHandler();
    std::optional<DataSetPlayer> player;
    // Null until the first question after a start or a new player.
    const DataSet* current = nullptr;
    foundation::SubjectManager subject;
};

// The list to fall back on. With a single set each draw ends at MASTER, and isNewUserOnly keeps
// KeptSet from looking up an older one.
DataSetHandler MasterAlone() {
    return {.dataSets = {{DataSetManager::MasterSetName, 100, true}}, .isNewUserOnly = true};
}

// Throws what is wrong with it.
void CheckSets(std::vector<DataSet>& sets) {
    // Wider than the portions, so that the sum can be tested before it overflows: two of
    // 2000000000 make 4000000000 and are refused. DrawSet adds in an int and relies on this limit.
    int64_t total = 0;
    for (const DataSet& set : sets) {
        if (std::ranges::count(sets, set.postfix, &DataSet::postfix) > 1)
            throw std::invalid_argument(fmt::format("the set {} is listed twice", set.postfix));
        total += set.portion;
        if (set.portion < 0 || total > std::numeric_limits<int>::max())
            throw std::invalid_argument(fmt::format("the portion of {} is out of range", set.postfix));
    }
    const auto master = std::ranges::find(sets, DataSetManager::MasterSetName, &DataSet::postfix);
    if (master == sets.end()) throw std::invalid_argument("there is no set MASTER");
    if (master->isLevelSet) return;
    Console::Write(ConsoleEntry::Error,
                   "MASTER세트는 반드시 레벨세트여야합니다! 강제로 레벨세트로 전환합니다.");
    // ChangeToNextDataSet circles until it meets a level set, and this flag guarantees that there
    // is one.
    master->isLevelSet = true;
}

const DataSet* FindSet(const std::string& postfix) {
    const auto found = std::ranges::find(DataSetManager::Sets(), postfix, &DataSet::postfix);
    // An empty postfix finds nothing, even if a set were listed under it.
    return postfix.empty() || found == DataSetManager::Sets().end() ? nullptr : &*found;
}

const DataSet& MasterSet() {
    // Needs no null test: CheckSets refuses a list without MASTER, and the fallback list consists
    // of it.
    return *FindSet(DataSetManager::MasterSetName);
}

const DataSet* DrawSet(const std::string& deviceId) {
    int total = 0;
    for (const DataSet& set : DataSetManager::Sets())
        total += set.portion;
    // The portions form consecutive stretches. With 50, 30 and 20, an index of 65 leaves 15 after
    // the first set and -15 after the second, which is drawn. A set with portion 0 has no stretch
    // and is passed over.
    int rest = foundation::UserUniqueIndex::GetUniqueIndex(deviceId, total);
    for (const DataSet& set : DataSetManager::Sets()) {
        if ((rest -= set.portion) < 0) return &set;
    }
    return nullptr;
}

// The set that a player had before the update, if the list lets him keep it.
const DataSet* KeptSet(const DataSetPlayer& player) {
    const DataSetHandler& list = DataSetManager::DataSetHandler();
    if (!player.hasUpdated || list.willUpdateUserGoMaster || list.isNewUserOnly) return nullptr;
    // Gives null as well when the stored set is no longer in the list.
    return FindSet(engine::Preferences::Current().GetString(PreviousSetKey));
}

const DataSet* SetOverDraw(const DataSetPlayer& player) {
    // A later list may have dropped the tester's choice.
    if (const DataSet* const manual = FindSet(DataSetManager::ManualPostfix())) return manual;
    // The manual choice goes first, then the move to MASTER, then the kept set. Null means that
    // the draw stands.
    const bool goesToMaster = player.hasUpdated && DataSetManager::DataSetHandler().willUpdateUserGoMaster;
    return goesToMaster ? &MasterSet() : KeptSet(player);
}

void StorePostfix(const char* key, const std::string& postfix) {
    engine::Preferences::Current().SetString(key, postfix);
    engine::Preferences::Current().Save();
}

void MakeCurrent(const DataSet& set) {
    DataSetChoice& choice = DataSetChoice::Instance();
    // Set before the subscribers are told, so that one who asks for the current set from its
    // handler gets the new one and starts no further draw.
    choice.current = &set;
    if (choice.player && choice.player->setPrefix) choice.player->setPrefix("." + set.postfix);
    for (IDataSetChanged& subscriber : choice.subject.GetSubject<IDataSetChanged>())
        subscriber.OnDataSetChanged(set);
}

}  // namespace

void DataSet::Fields(engine::JsonFields& fields) {
    fields.Required("postfix", postfix);
    fields("portion", portion);
    fields("isLevelSet", isLevelSet);
}

void DataSetHandler::Fields(engine::JsonFields& fields) {
    fields("dataSets", dataSets);
    fields("isNewUserOnly", isNewUserOnly);
    fields("willUpdateUserGoMaster", willUpdateUserGoMaster);
}

void DataSetManager::SetPlayer(DataSetPlayer player) {
    DataSetChoice::Instance().player = std::move(player);
    // Subscribers hear nothing yet; they are told when the next question makes a set current.
    DataSetChoice::Instance().current = nullptr;
}

foundation::SubjectManager& DataSetManager::Subject() {
    return DataSetChoice::Instance().subject;
}

// -- the list

const DataSetHandler& DataSetManager::DataSetHandler() {
    return DataSetChoice::Instance().list;
}

std::string DataSetManager::LoadJson() {
    if (std::optional<std::string> text = engine::Resources::LoadText("datasetmanager"))
        return std::move(*text);
    Console::Write(ConsoleEntry::Error, fmt::format("{}에 파일이 없습니다.", FilePath));
    // Returned as text, so that a missing file takes the same path through the parser as a present
    // one.
    return engine::ToJsonText(MasterAlone(), {.layout = engine::JsonLayout::Indented});
}

DataSetHandler DataSetManager::LoadDataSetHandler() {
    const std::string text = LoadJson();
    try {
        auto list = engine::FromJsonText<game::DataSetHandler>(text);
        // Its exceptions land in the same handler as those of the parser, so either kind of bad
        // list is replaced as a whole.
        CheckSets(list.dataSets);
        return list;
    } catch (const std::exception& error) {
        Console::Write(ConsoleEntry::Error,
                       fmt::format("{}을 json으로 파싱하는 데 문제가 발생했습니다.\n{}", text, error.what()));
        return MasterAlone();
    }
}

std::vector<std::string> DataSetManager::Postfixes() {
    std::vector<std::string> postfixes;
    std::ranges::transform(Sets(), std::back_inserter(postfixes), &DataSet::postfix);
    return postfixes;
}

// -- the choice

std::string DataSetManager::GetPostfix() {
    const std::optional<DataSetPlayer>& player = DataSetChoice::Instance().player;
    const DataSet* const change = player ? SetOverDraw(*player) : nullptr;
    // Both pointers lead into the same list, so comparing addresses is enough, and it keeps
    // repeated questions from telling the subscribers again. On a first question the drawn set is
    // announced before the one that overrides it.
    if (change && change != &GetCurrentSetInfo()) MakeCurrent(*change);
    return GetCurrentSetInfo().postfix;
}

const DataSet& DataSetManager::GetCurrentSetInfo() {
    if (!DataSetChoice::Instance().current) CalculateDataSet();
    return *DataSetChoice::Instance().current;
}

void DataSetManager::CalculateDataSet() {
    const std::optional<DataSetPlayer>& player = DataSetChoice::Instance().player;
    // Without a player, or when the draw yields nothing, MASTER becomes current and no previous
    // set is stored.
    const DataSet* const drawn = player ? DrawSet(player->deviceId) : nullptr;
    // Written over the set that a player keeps, it would take that from him at the next question.
    if (drawn && !KeptSet(*player)) StorePostfix(PreviousSetKey, drawn->postfix);
    MakeCurrent(drawn ? *drawn : MasterSet());
}

std::string DataSetManager::ManualPostfix() {
    return engine::Preferences::Current().GetString(ManualSetKey);
}

void DataSetManager::SetManualPostfix(const std::string& postfix) {
    // Only stores the choice. It takes effect at the next GetPostfix, or when the caller makes the
    // set current itself.
    const bool isListed = FindSet(postfix);
    if (!isListed)
        Console::Write(ConsoleEntry::Log,
                       postfix + " 세트는 데이터세트들에 없습니다! 포스트픽스를 초기화합니다.");
    StorePostfix(ManualSetKey, isListed ? postfix : "");
}

void DataSetManager::ChangeToNextDataSet(Among among) {
    // The current set is an element of the list, so its distance from the start is its index.
    auto place = static_cast<size_t>(&GetCurrentSetInfo() - Sets().data());
    // Ends at MASTER, if not before.
    do {
        // Wraps around: from index 2 of three sets it goes on to 0.
        place = (place + 1) % Sets().size();
    } while (among == Among::LevelSets && !Sets()[place].isLevelSet);
    ChangeToDataSetIndex(static_cast<int>(place));
}

void DataSetManager::ChangeToDataSetIndex(int index) {
    // Throws for an index out of range, a negative one included, before anything is stored.
    const DataSet& set = Sets().at(static_cast<size_t>(index));
    // Must precede MakeCurrent: a subscriber that called GetPostfix from its handler would
    // otherwise still find the old manual choice and switch back to it.
    SetManualPostfix(set.postfix);
    MakeCurrent(set);
}

}  // namespace game
