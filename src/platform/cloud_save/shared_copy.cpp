#include "platform/cloud_save/shared_copy.h"

#include "engine/core/iso_date.h"
#include "foundation/extensions/date_text.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "platform/profile/profile.h"
#include "platform/time/client_time.h"
#include "platform/utilities/prefs_util.h"

#include <algorithm>

namespace platform::imprinta {
namespace {

constexpr const char* sharedCopyKey = "IMPRINTA_SHARED_COPY";
constexpr const char* playedKey = "IMPRINTA_PLAYED";
constexpr const char* playedAtKey = "IMPRINTA_PLAYED_AT";

// Of a failing service's whole evening the last are enough.
constexpr size_t mostUnanswered = 100;

struct Digests {
    void Fields(engine::JsonFields& fields) {
        fields("records", records);
        fields("unanswered", unanswered);
        fields("played", played);
        fields("userId", userId);
        fields("playedInFormer", playedInFormer);
    }
    bool Holds(const std::string& key, const std::string& digest) const {
        const auto held = records.find(key);
        return held != records.end() && held->second == digest;
    }

    JsonDatas records;
    std::vector<std::string> unanswered;
    std::string played, userId;
    JsonDatas playedInFormer;  // by the accounts in whose place this one was made
};

Digests Stored() {
    return PrefsUtil::GetObject<Digests>(sharedCopyKey).value_or(Digests());
}

// What is stored of the last look begins with the build that took it.
std::string BuildMark() {
    return Profile::CurrentVersion() + " ";
}

}  // namespace

void SharedCopy::Note(const TextCopy& records) {
    TextCopy whole = records;
    whole.digests = Stored().records;
    for (const auto& [key, digest] : records.digests)
        whole.digests[key] = digest;
    NoteWhole(whole);
}

void SharedCopy::NoteWhole(const TextCopy& copy) {
    Digests digests = Stored();
    const std::string userId = OstraneHelper::UserId().value_or("");
    if (digests.userId != userId && !digests.userId.empty())
        digests.playedInFormer[digests.userId] = digests.played;
    digests.userId = userId;
    digests.records = copy.digests;
    digests.unanswered.clear();
    digests.played = copy.played;
    PrefsUtil::SetObject(sharedCopyKey, digests);
}

void SharedCopy::Forget() {
    engine::Preferences::Current().DeleteKey(sharedCopyKey);
}

TextCopy SharedCopy::FindLacked(TextCopy device) {
    const Digests digests = Stored();
    for (const auto& [key, digest] : JsonDatas(device.digests)) {
        if (!digests.Holds(key, digest)) continue;
        device.texts.erase(key);
        device.digests.erase(key);
    }
    return device;
}

void SharedCopy::NoteAttempt(const TextCopy& records) {
    Digests digests = Stored();
    std::vector<std::string>& unanswered = digests.unanswered;
    for (const auto& [key, digest] : records.digests) {
        std::erase(unanswered, digest);
        unanswered.push_back(digest);
    }
    if (unanswered.size() > mostUnanswered)
        unanswered.erase(unanswered.begin(), unanswered.end() - mostUnanswered);
    const engine::Preferences::Batch oneWrite;
    PrefsUtil::SetObject(sharedCopyKey, digests);
}

bool SharedCopy::IsOwn(const DataObjects& serverData) {
    const Digests digests = Stored();
    return std::ranges::all_of(TextCopy(serverData).digests, [&](const auto& entry) {
        return digests.Holds(entry.first, entry.second) ||
               std::ranges::count(digests.unanswered, entry.second) > 0;
    });
}

bool SharedCopy::WasSetBack(const std::string& serverLastUpdatedAt) {
    const auto known = engine::ParseIso8601(ImprintaHelper::LastUpdatedAt());
    const auto found = engine::ParseIso8601(serverLastUpdatedAt);
    return known && found && *found <= *known;
}

bool SharedCopy::WasPlayedOnElsewhere(const DataObjects& serverData) {
    const std::string played = Stored().played;
    return !played.empty() && TextCopy(serverData).played != played;
}

bool SharedCopy::HasPlayedOn(const TextCopy& device) {
    return Stored().played != device.played;
}

std::optional<std::string> SharedCopy::PlayedInFormerAccount(const std::string& userId) {
    const Digests digests = Stored();
    // The new one hasn't been saved yet.
    if (digests.userId == userId) return digests.played;
    const auto former = digests.playedInFormer.find(userId);
    return former == digests.playedInFormer.end() ? std::nullopt : std::optional(former->second);
}

void SharedCopy::ReadAnewAfterUpdate(const ClientData& device) {
    engine::Preferences& preferences = engine::Preferences::Current();
    const std::string former = preferences.GetString(playedKey);
    Digests digests = Stored();
    const bool hadNothingNew = !digests.played.empty() && former.ends_with(" " + digests.played);
    if (!hadNothingNew || former.starts_with(BuildMark())) return;
    const std::optional<TextCopy> copy = device.Copy(ClientData::Records::Known);
    if (!copy) return;
    digests.played = copy->played;
    const engine::Preferences::Batch oneWrite;
    PrefsUtil::SetObject(sharedCopyKey, digests);
    preferences.SetString(playedKey, BuildMark() + copy->played);
}

void SharedCopy::NotePlaying(const TextCopy& device) {
    engine::Preferences& preferences = engine::Preferences::Current();
    const std::string build = BuildMark();
    const std::string former = preferences.GetString(playedKey);
    if (former == build + device.played) return;
    const engine::Preferences::Batch oneWrite;
    // A build's first look finds what may be old.
    if (former.starts_with(build)) {
        preferences.SetString(
            playedAtKey, foundation::ToText(ClientTime::GetClientTime().ToUtc(), "yyyy-MM-dd'T'HH:mm:ss"));
    }
    preferences.SetString(playedKey, build + device.played);
}

std::string SharedCopy::LastChangedAt(const TextCopy& device) {
    const std::string playedAt = engine::Preferences::Current().GetString(playedAtKey);
    return HasPlayedOn(device) && !playedAt.empty() ? playedAt : ImprintaHelper::LastUpdatedAt();
}

}  // namespace platform::imprinta
