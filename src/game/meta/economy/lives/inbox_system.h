#pragma once

#include "engine/core/listeners.h"
#include "foundation/diagnostics/singleton.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class JsonFields;
}

namespace game {

struct MailItemContents {
    bool operator==(const MailItemContents&) const = default;
    void Fields(engine::JsonFields& fields);

    std::string title;
    std::string sentFrom;
};

// The lives that wait for the player, one to a mail. Each change is stored before the listeners hear of
// it. A mail's index is the key that it is stored under; its position is its place among them, from 0 for the
// oldest.
class InboxSystem : public foundation::Singleton<InboxSystem> {
public:
    using MailList = std::map<int, MailItemContents>;

    static constexpr const char* SavedContentsKey = "INBOX_MAIL_KEY";
    static constexpr const char* SavedIndicesListKey = "MAIL_CONTENTS_KEY";
    static constexpr const char* BADGE_PATH = "inbox/heart";

    InboxSystem() { Load(); }

    static const MailList& Mails() { return Instance().contents; }
    static int MailCount() { return static_cast<int>(Mails().size()); }
    // The mail stays in the inbox. Nothing, and reported, when there is no such position.
    static std::optional<MailItemContents> TakeMailOf(int position) {
        return Instance().GetIndexOf(position);
    }
    std::optional<MailItemContents> GetIndexOf(int position) const;
    MailItemContents& operator[](int index) { return contents[index]; }

    // "team_member" is shown as "Team Member".
    static std::string GetProcessSentFrom(std::string sentFrom);
    static void AddDefault(const std::string& sentFrom) { AddHeartMail(1, sentFrom); }
    static void AddHeartMail(int amount, const std::string& sentFrom);
    static void Add(MailItemContents mail);

    // A mail becomes a life of the wallet, in one write. The caller minds the maximum.
    static void ReceiveHeartMailOf(int position);
    // "First" is the newest in these two; the second gives no lives.
    static void ReceiveFirstHeartMail() { ReceiveHeartMailOf(MailCount() - 1); }
    static void GetRidOfMainFromFirst(int mailAmount);
    void Remove(int index);
    static void RemoveAll();

    void Save();
    // A mail whose text is damaged is reported, and is still worth its life.
    void Load();
    // For restored progress. Tells no listener.
    static void Load(const std::string& savedIndicesMailList, MailList mailItems);
    static std::string GetSavedKeyOf(int index);
    // "1/2/5/", or "NONE".
    static std::string SavedIndicesMailList();
    static void SetSavedIndicesMailList(const std::string& list);
    static std::optional<std::vector<std::string>> TryGetMailKeyArray();

    // Both tell the number of mails; the second is the developer panel's to call.
    static engine::Listeners<int>& OnSavedHeartCountChanged() { return Instance().savedCountChanged; }
    static engine::Listeners<int>& OnCheatHeartCountChanged() { return Instance().cheatCountChanged; }
    static void RefreshInboxCount();

private:
    void Append(MailItemContents mail);
    void WriteMails() const;

    MailList contents;
    engine::Listeners<int> savedCountChanged, cheatCountChanged;
};

}  // namespace game
