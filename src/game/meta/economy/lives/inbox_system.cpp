/*
 * Holds the waiting mails in one map from index to mail and mirrors it in the preferences, where
 * each mail has a key with its JSON text and a separate list names the indices. Loading reads the
 * list first and then just the keys that it names, so a text outside the list is not seen. Changes
 * to the map are followed by Save(), which rewrites texts and list and then tells the listeners
 * the count. The static methods work on the shared instance, and those that add, receive or
 * discard lives also start an upload.
 */
#include "game/meta/economy/lives/inbox_system.h"

#include "engine/core/json/json_record.h"
#include "engine/core/parse_number.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/sync/data_sync_helper.h"

#include <algorithm>
#include <cctype>
#include <limits>
#include <sstream>

#include <fmt/format.h>

namespace game {
namespace {

using engine::Preferences;

constexpr const char* noMails = "NONE";
constexpr const char* heartMailTitle = "You've got a life!";

// Letters beyond ASCII keep their case.
bool IsOfWord(unsigned char c) {
    return std::isalnum(c) || c == '\'' || c >= 0x80;
}

// Reads the stored list, not the map, so it still gives the old indices after the map was cleared.
std::vector<int> StoredMailIndices() {
    std::vector<int> indices;
    for (const std::string& piece : InboxSystem::TryGetMailKeyArray().value_or(std::vector<std::string>())) {
        // An empty optional compares as less than 0, so this one test drops both negative numbers
        // and pieces that did not parse.
        if (const std::optional<int> index = engine::ParseNumber(piece); index >= 0)
            indices.push_back(*index);
    }
    return indices;
}

MailItemContents ReadMail(const std::string& key, const std::string& text) {
    try {
        return engine::FromJsonText<MailItemContents>(text);
    } catch (const engine::JsonError& error) {
        foundation::QorviLogger::LogWarning(fmt::format("The mail {} is damaged: {}", key, error.what()));
        return {heartMailTitle, "Inbox"};
    }
}

}  // namespace

void MailItemContents::Fields(engine::JsonFields& fields) {
    fields("Title", title);
    fields("SentFrom", sentFrom);
}

std::optional<MailItemContents> InboxSystem::GetIndexOf(int position) const {
    const bool exists = position >= 0 && position < std::ssize(contents);
    foundation::Debugger::Assert(exists, "Exceed the amount of mail contents");
    return exists ? std::optional(std::next(contents.begin(), position)->second) : std::nullopt;
}

// -- mails come

std::string InboxSystem::GetProcessSentFrom(std::string sentFrom) {
    std::ranges::replace(sentFrom, '_', ' ');
    for (auto word = sentFrom.begin(); word != sentFrom.end();) {
        const auto end = std::find_if_not(word, sentFrom.end(), IsOfWord);
        // A word without any small letter is left as it is: "VIP_team" becomes "VIP Team", and not
        // "Vip Team". The test also fails for an empty range, so text that begins with a sign
        // never has its first character changed.
        if (std::any_of(word, end, [](unsigned char c) { return std::islower(c); })) {
            std::transform(word, end, word, [](unsigned char c) { return std::tolower(c); });
            *word = static_cast<char>(std::toupper(static_cast<unsigned char>(*word)));
        }
        word = std::find_if(end, sentFrom.end(), IsOfWord);
    }
    return sentFrom;
}

void InboxSystem::AddHeartMail(int amount, const std::string& sentFrom) {
    // Nothing is written or uploaded for zero or less.
    if (amount < 1) return;
    const MailItemContents mail{heartMailTitle, GetProcessSentFrom(sentFrom)};
    // All mails are appended before the one Save(), so the listeners hear the final count once and
    // not every step.
    for (int i = 0; i < amount; ++i)
        Instance().Append(mail);
    Instance().Save();
    DataSyncHelper::UploadHeartData();
}

void InboxSystem::Add(MailItemContents mail) {
    Instance().Append(std::move(mail));
    Instance().Save();
}

void InboxSystem::Append(MailItemContents mail) {
    // The next index is one above the highest. An empty list starts at 1, and so does one that
    // ends with the largest int, where adding one would overflow.
    constexpr int last = std::numeric_limits<int>::max();
    // A list that was damaged or restored may end with any number.
    int index = contents.empty() || contents.rbegin()->first == last ? 1 : contents.rbegin()->first + 1;
    // Needed after such a restart: with 1, 2 and the largest int taken, the search begins at 1 and
    // ends at 3. In the usual case the first index is already free.
    while (contents.contains(index))
        ++index;
    contents.emplace(index, std::move(mail));
}

// -- mails go

void InboxSystem::ReceiveHeartMailOf(int position) {
    // Without a wallet to take the life, the mail must stay.
    if (position < 0 || position >= MailCount() || !Wallet::Current()) return;
    // Remove() saves on its own, so the batch must be open before it: the mail's loss and the
    // wallet's gain belong in the same write.
    const Preferences::Batch oneWrite;
    // The map is keyed by index, so the position has to be walked to: with the indices 2, 5 and 9,
    // position 1 removes mail 5.
    Instance().Remove(std::next(Mails().begin(), position)->first);
    Wallet::Gain(ItemId::Heart, 1, "Inbox");
    Wallet::Save();
    DataSyncHelper::UploadHeartData();
}

// Takes from the end with the highest index: of 1, 2 and 5, an amount of 2 removes 5 and then 2.
// The count is asked for anew in each round, so too large an amount just empties the inbox.
void InboxSystem::GetRidOfMainFromFirst(int mailAmount) {
    const Preferences::Batch oneWrite;
    for (int i = 0; i < mailAmount && MailCount() > 0; ++i)
        Instance().Remove(Mails().rbegin()->first);
    DataSyncHelper::UploadHeartData();
}

void InboxSystem::Remove(int index) {
    // The map must lose the mail before Save(), which would otherwise store its text and index
    // again. The key is deleted by hand because Save() writes the keys of held mails but deletes
    // none.
    contents.erase(index);
    Preferences::Current().DeleteKey(GetSavedKeyOf(index));
    Save();
}

void InboxSystem::RemoveAll() {
    if (!TryGetMailKeyArray()) return;
    Instance().contents.clear();
    // The indices come from the stored list, so this has to run before Save() replaces that list
    // with "NONE".
    for (const int index : StoredMailIndices())
        Preferences::Current().DeleteKey(GetSavedKeyOf(index));
    Instance().Save();
}

// -- storage

void InboxSystem::Save() {
    WriteMails();
    std::string list;
    for (const auto& [index, mail] : contents)
        list += std::to_string(index) + "/";
    // An empty inbox is stored as a word of its own, which TryGetMailKeyArray() turns back into
    // nothing.
    SetSavedIndicesMailList(list.empty() ? noMails : list);
    Preferences::Current().Save();
    RefreshInboxCount();
}

void InboxSystem::WriteMails() const {
    for (const auto& [index, mail] : contents)
        Preferences::Current().SetString(GetSavedKeyOf(index), engine::ToJsonText(mail));
}

// The constructor runs this too, so it works on its own map and the preferences and does not ask
// for Instance(), which is still being made then.
void InboxSystem::Load() {
    contents.clear();
    for (const int index : StoredMailIndices()) {
        const std::string key = GetSavedKeyOf(index);
        const std::string text = Preferences::Current().GetString(key, noMails);
        // A listed index without a stored text is skipped, and the next Save() leaves it out of
        // the list.
        if (text != noMails) contents.emplace(index, ReadMail(key, text));
    }
}

// The list is stored as given and not built from the map. Both must name the same mails, since a
// later Load() finds only the listed ones.
void InboxSystem::Load(const std::string& savedIndicesMailList, MailList mailItems) {
    Instance().contents = std::move(mailItems);
    Instance().WriteMails();
    SetSavedIndicesMailList(savedIndicesMailList);
}

std::string InboxSystem::GetSavedKeyOf(int index) {
    return fmt::format("{}_{}", SavedContentsKey, index);
}

std::string InboxSystem::SavedIndicesMailList() {
    return Preferences::Current().GetString(SavedIndicesListKey, noMails);
}

void InboxSystem::SetSavedIndicesMailList(const std::string& list) {
    Preferences::Current().SetString(SavedIndicesListKey, list);
}

std::optional<std::vector<std::string>> InboxSystem::TryGetMailKeyArray() {
    std::string list = SavedIndicesMailList();
    std::erase(list, ' ');
    if (list.empty() || list == noMails) return std::nullopt;
    std::vector<std::string> pieces;
    std::istringstream stream(list);
    // The slash at the end of "1/2/5/" adds no empty piece, because getline finds nothing more to
    // read after it.
    for (std::string piece; std::getline(stream, piece, '/');)
        pieces.push_back(piece);
    return pieces;
}

void InboxSystem::RefreshInboxCount() {
    foundation::Guard("InboxSystem.RefreshInboxCount", [] { OnSavedHeartCountChanged().Call(MailCount()); });
}

}  // namespace game
