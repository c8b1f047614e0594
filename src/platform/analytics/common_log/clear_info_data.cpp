/*
 * Turns one attempt at a level into the texts of a log record, and keeps such an attempt in the
 * preferences as JSON. An attempt has a main part and optional parts for its start and finish; the
 * text helpers check which of these exist and otherwise put in fixed substitutes, so the record
 * keeps its number and order of fields. The serializer stores the three parts under separate keys,
 * and the key of the main part alone decides whether a saved attempt exists. Each Fields method
 * binds the members of one part to their JSON keys.
 */
#include "platform/analytics/common_log/clear_info_data.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/analytics_utils.h"
#include "platform/analytics/common_log/log_helper.h"
#include "platform/analytics/common_log/tillward_logger.h"

#include <fmt/format.h>

namespace platform::commonlog {
namespace {

using engine::Preferences;
using foundation::Debugger;
using foundation::Format;

std::string WithSlashes(const std::vector<std::string>& texts) {
    return fmt::to_string(fmt::join(texts, "/"));
}

// Takes its own copy of the list, because each id is overwritten with id and count: "hammer", of
// which the player holds 3, becomes "hammer_3". The count is looked up here, so a saved attempt
// gets the counts of the time of sending, not of the time of saving.
std::string InventoryText(std::vector<std::string> items) {
    for (std::string& item : items)
        item = Format("{0}_{1}", item, TillwardLogger::GetItemCount(item));
    return WithSlashes(items);
}

// A missing key gives nothing, which is normal for the start and finish parts. Text that cannot be
// read throws instead, so the caller can tell an absent part from a damaged one.
template <typename Record>
std::optional<Record> LoadPart(const char* key, const std::string& heading) {
    if (!Preferences::Current().HasKey(key)) return std::nullopt;
    const std::string text = Preferences::Current().GetString(key);
    Debugger::Verbose(heading + text);
    try {
        return engine::FromJsonText<Record>(text);
    } catch (const engine::JsonError& error) {
        // Puts the key in front of the message, as the same catch in LoadSavedLog serves all three
        // parts.
        throw engine::JsonError(Format("{0}: {1}", key, error.what()));
    }
}

}  // namespace

void ClearMissionInfo::Fields(engine::JsonFields& fields) {
    fields("Name", name);
    fields("Count", count);
}

void ClearInfoDataMain::Fields(engine::JsonFields& fields) {
    fields("earnMoveCount", earnMoveCount);
    fields("continueCount", continueCount);
    fields("assetBundleVersion", assetBundleVersion);
    fields("dynamicDifficulty", dynamicDifficulty);
    fields("stageName", stageName);
    fields("narrowness", narrowness);
    fields("usedItems", usedItems);
    fields("inventoryItems", inventoryItems);
    fields("failReason", failReason);
    fields("customData", customData);
}

void ClearInfoDataOnStart::Fields(engine::JsonFields& fields) {
    fields("previousStar", previousStar);
    // This key begins with a capital, unlike its neighbours. An attempt that is already stored
    // carries this spelling, and a renamed key would no longer match it.
    fields("IsLastLv", isLastLv);
    fields("givenMove", givenMove);
    fields("startMissionInfo", startMissionInfo);
    fields("playStart", playStart);
}

void ClearInfoDataOnFinish::Fields(engine::JsonFields& fields) {
    fields("winInfo", winInfo);
    fields("currentStar", currentStar);
    fields("leftMove", leftMove);
    fields("finishMissionInfos", finishMissionInfos);
    fields("endScore", endScore);
    fields("playEnd", playEnd);
}

std::string ClearInfoData::StageName() const {
    return main.stageName ? *main.stageName : TillwardStage::StageName();
}

// Stars before and after, with -1 for what is not known. A first attempt has no earlier stars, so
// finishing it with 2 gives "-1_2"; a repeated one that had 1 gives "1_2".
std::string ClearInfoData::StarInfo() const {
    return Format("{0}_{1}", onStart && !onStart->isLastLv ? onStart->previousStar : -1,
                  onFinish ? onFinish->currentStar : -1);
}

std::string ClearInfoData::MoveInfo() const {
    if (!IsComplete()) return "0_0_0_0";
    // Used moves are worked out, not counted: 20 given, 5 earned and 3 left make 22 used, hence
    // "20_5_22_3". The first operand is widened so that the sum is done in 64 bits.
    const int64_t used = int64_t{onStart->givenMove} + main.earnMoveCount - onFinish->leftMove;
    return Format("{0}_{1}_{2}_{3}", onStart->givenMove, main.earnMoveCount, used, onFinish->leftMove);
}

// Gives "NULL" while the start or the finish is absent, and an empty text when a mission list is
// absent or the two differ in length. Otherwise goals a and b, going from 5 to 0 and from 3 to 1,
// give "a_5_0/b_3_1".
std::string ClearInfoData::MakeMissionInfo() const {
    if (!IsComplete()) return "NULL";
    const auto& before = onStart->startMissionInfo;
    const auto& after = onFinish->finishMissionInfos;
    if (!before || !after || before->size() != after->size()) return "";
    std::vector<std::string> missions;
    // Missions are paired by position and take their name from the start list, so both lists must
    // come in the same order.
    for (size_t i = 0; i < before->size(); ++i)
        missions.push_back(Format("{0}_{1}_{2}", (*before)[i].name, (*before)[i].count, (*after)[i].count));
    return std::string(engine::Utf16Prefix(WithSlashes(missions), LogMaxLength));
}

void ClearInfoData::SendLog() const {
    const std::string used = WithSlashes(main.usedItems);
    const std::string inventory = InventoryText(main.inventoryItems);
    // The limit counts UTF-16 units, not bytes, and 99 still fits. One list that is too long moves
    // both out of the record: each field then reads "next" and both follow as events.
    const bool itemsFit = std::max(engine::Utf16Length(used), engine::Utf16Length(inventory)) <= LogMaxLength;
    // The order of these texts is the format of the record, so a new value must not shift the
    // others. Without a finish the result is CANCEL and the score 0; the duration is 0 unless both
    // ends are known.
    LogHelper::Log(Constants::ClearInfoEventName,
                   {std::to_string(static_cast<int>(onFinish ? onFinish->winInfo : WinInfo::CANCEL)),
                    Format("{0:0.00}", IsComplete() ? onFinish->playEnd - onStart->playStart : 0),
                    StageName(), StarInfo(), main.narrowness.value_or(""), MoveInfo(), MakeMissionInfo(),
                    std::to_string(main.continueCount), main.failReason.value_or(""),
                    std::to_string(onFinish ? onFinish->endScore : 0), main.assetBundleVersion.value_or(""),
                    main.dynamicDifficulty.value_or(""), itemsFit ? used : "next",
                    itemsFit ? inventory : "next", main.customData});
    if (itemsFit) return;
    SendItems("Clearinfo_usedItems", used);
    SendItems("Clearinfo_inventoryItems", inventory);
}

void ClearInfoData::SendItems(const char* eventName, const std::string& items) const {
    LogTexts texts = AnalyticsUtils::CutIntoPieces(items, LogMaxLength);
    // The stage name goes first, ahead of the pieces, so that the event can be matched to its
    // record.
    texts.insert(texts.begin(), StageName());
    LogHelper::Log(eventName, texts);
}

// Takes the result as an argument, since this may be sent before the attempt has a finish.
void ClearInfoData::SendNarrownessLog(WinInfo winInfo) const {
    LogHelper::Log(Constants::ClearInfoNarrownessEventName,
                   {std::to_string(static_cast<int>(winInfo)), std::to_string(main.continueCount),
                    StageName(), main.narrowness.value_or("")});
}

bool ClearInfoDataSerializer::HasSavedLog() {
    return Preferences::Current().HasKey(SaveKey);
}

void ClearInfoDataSerializer::SaveLog(const ClearInfoData& data) {
    Preferences& preferences = Preferences::Current();
    // Written in every case, even when the other parts are absent, because HasSavedLog looks for
    // this key.
    preferences.SetString(SaveKey, engine::ToJsonText(data.main));
    if (data.onStart) preferences.SetString(SaveStartLogKey, engine::ToJsonText(*data.onStart));
    if (data.onFinish) preferences.SetString(SaveEndLogKey, engine::ToJsonText(*data.onFinish));
    preferences.Save();
}

std::optional<ClearInfoData> ClearInfoDataSerializer::LoadSavedLog() {
    if (!HasSavedLog()) return std::nullopt;
    try {
        // The dereference relies on the check above, which tested the same key. The parts are read
        // in the order written, and the first damaged one discards the whole attempt.
        return ClearInfoData{*LoadPart<ClearInfoDataMain>(SaveKey, "LoadSavedLog: mainString: "),
                             LoadPart<ClearInfoDataOnStart>(SaveStartLogKey, "LoadSavedLog: startString: "),
                             LoadPart<ClearInfoDataOnFinish>(SaveEndLogKey, "LoadSavedLog: endString: ")};
    } catch (const engine::JsonError& error) {
        Debugger::Error(Format("LoadSavedLog: Exception: {0}", error.what()));
        return std::nullopt;
    }
}

void ClearInfoDataSerializer::RemoveSavedLog() {
    for (const char* key : {SaveStartLogKey, SaveEndLogKey, SaveKey})
        Preferences::Current().DeleteKey(key);
    Preferences::Current().Save();
}

}  // namespace platform::commonlog
