#include "support/story.h"

#include "engine/core/preferences.h"
#include "engine/core/temporary_folder.h"
#include "game/meta/economy/wallet/store_crypto_utility.h"
#include "game/meta/economy/wallet/wallet_instance.h"
#include "platform/account/ostrane_helper.h"
#include "platform/account/sealed_prefs.h"
#include "services/leaderboard/cache/marquel_cache_storage.h"
#include "support/belongings.h"
#include "support/edited_network.h"
#include "support/targets.h"

#include <algorithm>
#include <deque>

#include <fmt/format.h>

namespace fuzz {
namespace {

namespace fs = std::filesystem;
using engine::JsonValue;
using engine::Preferences;

// A chapter as it goes without edits.
struct Recording {
    engine::TemporaryFolder after;
    JsonValue sample = engine::JsonObject();
    std::map<std::string, int> belongings;
    std::optional<std::string> account;
};

// Gives what is to stand in that place.
using ValueEditor = std::function<JsonValue(const std::string& place, JsonValue value)>;

void EditPreferences(const fs::path& folder, const ValueEditor& edit) {
    Preferences stored(folder / "preferences", Preferences::Role::Apart);
    for (const std::string& key : stored.Keys()) {
        const JsonValue value =
            edit("stored " + key,
                 std::visit([](const auto& plain) { return JsonValue(plain); }, *stored.Find(key)));
        switch (value.Kind()) {
            case engine::JsonKind::Null:
                stored.DeleteKey(key);
                break;
            case engine::JsonKind::Integer:
                stored.SetInt(key, static_cast<int>(value.AsInteger()));
                break;
            case engine::JsonKind::Real:
                stored.SetFloat(key, static_cast<float>(value.AsReal()));
                break;
            default:
                stored.SetString(key, AsText(value));
        }
    }
}

void EditCaches(const EditedNetwork::Editor& edit) {
    using Storage = services::marquel::MarquelCacheStorage;
    for (const std::string key : {Storage::PLAYERS_KEY, Storage::TEAMS_KEY}) {
        const engine::SaveFile file =
            Storage::CreateSettings(fmt::format("{}marquel_{}.sav", Storage::CacheDirectory, key));
        if (const auto text = file.Load(key)) file.Save(key, edit("cached " + key, *text));
    }
}

// What is on the disk now. The game takes its sealed values in plain text too, where an edit can reach them.
void CopyUnsealed(const fs::path& from, const fs::path& to) {
    fs::copy(from, to, fs::copy_options::recursive);
    fs::remove(to / "backend" / "eventlog.json");
    Preferences copy(to / "preferences", Preferences::Role::Apart);
    for (const std::string& key : copy.Keys()) {
        const std::string text = copy.GetString(key);
        const std::optional<std::string> plain = key == game::WalletInstance::StorageKey
                                                     ? game::StoreCryptoUtility::Decrypt(text)
                                                     : platform::SealedPrefs::Peek(key);
        if (plain && !text.starts_with('{')) copy.SetString(key, *plain);
    }
}

// One run of the game, on a copy of the folder.
class Session {
public:
    Session(const fs::path& before, const Chapter& chapter, const ValueEditor& edit) {
        if (!before.empty()) fs::copy(before, folder.Path(), fs::copy_options::recursive);
        EditPreferences(folder.Path(), edit);
        const auto editText = [edit](const std::string& place, std::string text) {
            return AsText(edit(place, std::move(text)));
        };
        std::vector<std::string> arguments{"--data",     folder.Path(), "--date",
                                           chapter.date, "--zone",      "Asia/Seoul"};
        arguments.insert(arguments.end(), chapter.arguments.begin(), chapter.arguments.end());
        player.emplace(arguments, [&](program::Program& started) {
            // Storing each event would take a third of the time.
            if (!chapter.IsAbout("reply eventlog")) started.Servers().SetFault("eventlog", {.status = 200});
            if (chapter.prepare) chapter.prepare(started.Servers());
            if (chapter.IsAbout("cached")) EditCaches(editText);
            network.emplace(started.Servers(), editText);
        });
    }

    engine::TemporaryFolder folder;
    std::optional<Player> player;

private:
    // The later network ends first.
    std::optional<EditedNetwork> network;
};

const Recording& RecordingOf(const Chapter& chapter);

fs::path FolderBefore(const Chapter& chapter) {
    return &chapter == &Chapters().front() ? "" : RecordingOf(*(&chapter - 1)).after.Path();
}

const Recording& RecordingOf(const Chapter& chapter) {
    static std::map<std::string, std::unique_ptr<Recording>> recordings;
    if (recordings.contains(chapter.name)) return *recordings[chapter.name];

    auto recording = std::make_unique<Recording>();
    // Of several replies to one request the longest has the most to edit.
    Session session(FolderBefore(chapter), chapter,
                    [&chapter, &sample = recording->sample](const std::string& place, JsonValue value) {
                        if (chapter.IsAbout(place) && AsText(value).size() > AsText(sample[place]).size())
                            sample.Set(place, value);
                        return value;
                    });
    chapter.play(*session.player);
    // For the last uploads.
    session.player->Wait(1);
    for (const std::string& wanted : chapter.places) {
        const auto isSuch = [&](const auto& member) { return member.first.starts_with(wanted); };
        if (std::ranges::none_of(recording->sample.Members(), isSuch))
            throw std::logic_error(fmt::format("the chapter {} meets no \"{}\"", chapter.name, wanted));
    }
    recording->belongings = program::Belongings();
    recording->account = platform::OstraneHelper::UserId();
    Preferences::Current().Save();
    CopyUnsealed(session.folder.Path(), recording->after.Path());
    return *(recordings[chapter.name] = std::move(recording));
}

// What an edit itself takes away is no loss, and neither is what the player gives up for the cloud's copy.
void CheckForLosses(const Recording& before, const Edits& edits) {
    if (!edits.Touch("stored OSTRANE_LOGIN_INFO") && platform::OstraneHelper::UserId() != before.account)
        throw Finding("the account is lost");
    if (edits.Touch("reply imprinta/LoadData")) return;
    std::map<std::string, int> now = program::Belongings();
    for (const auto& [what, count] : before.belongings) {
        const bool isEdited =
            edits.Touch(what == "levels" ? "stored HIGHEST_CLEARED_LEVEL" : "stored wallet");
        if (now[what] < count && !isEdited)
            throw Finding(fmt::format("{} went from {} to {}", what, count, now[what]));
    }
}

}  // namespace

void Story::Play(const Chapter& chapter, const Edits& edits) {
    RecordingOf(chapter);
    if (edits.list.empty()) return;
    const engine::TemporaryFolder killed;
    {
        Session session(FolderBefore(chapter), chapter, std::bind_front(&Edits::Apply, edits));
        try {
            chapter.play(*session.player);
        } catch (const program::DriveError&) {
            session.player->AnswerAll();
        }
        fs::copy(session.folder.Path(), killed.Path(), fs::copy_options::recursive);
    }
    Player next(
        {"--data", killed.Path(), "--date", chapter.date, "--server-clock", "+10m", "--road", "Direct"}, {});
    next.AnswerAll();
    if (&chapter != &Chapters().front()) CheckForLosses(RecordingOf(*(&chapter - 1)), edits);
}

const JsonValue& Story::SampleOf(const Chapter& chapter) {
    return RecordingOf(chapter).sample;
}

fs::path Story::FolderAfter(const Chapter& chapter) {
    return RecordingOf(chapter).after.Path();
}

}  // namespace fuzz
