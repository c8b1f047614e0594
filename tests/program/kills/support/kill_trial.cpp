/*
 * Plays a scenario once, copying the data folder at each write that matters, and later starts the
 * game again from any of the copies. The constructor runs Prepare, ChangePhone where it applies,
 * and PlayUndisturbed, which between them fill moments, untouched and undisturbed. KillAt compares
 * a restart with the last two. A restart repeats the scenario's claim but not its deed.
 */
#include "support/kill_trial.h"

#include "engine/core/clock.h"
#include "engine/core/file_replacements.h"
#include "engine/core/iso_date.h"
#include "engine/device/device.h"
#include "foundation/extensions/date_text.h"
#include "game/ui/pages/page_utility.h"
#include "support/cloud_copy.h"

#include <fmt/format.h>

namespace program {
namespace {

namespace fs = std::filesystem;

// The event log takes a line for nearly everything, and gives nothing back.
bool HoldsState(const fs::path& file) {
    return file.filename() == "preferences" ||
           (file.parent_path().filename() == "backend" && file.filename() != "eventlog.json");
}

// Used for a phone's first start alone. Later starts must find the levels in the copied files.
std::vector<std::string> HavingCleared(int levels, std::vector<std::string> arguments) {
    arguments.insert(arguments.end(), {"--cleared", std::to_string(levels), "--road", "Player"});
    return arguments;
}

}  // namespace

KillTrial::KillTrial(const Scenario& scenario) : scenario(scenario) {
    const Moment prepared = Prepare();
    PlayUndisturbed(scenario.clearedOnNewPhone > 0 ? ChangePhone(prepared) : prepared);
    // A deed is measured from the end of the approach. Restarting there takes in what the approach
    // cost and what a new start brings by itself.
    if (scenario.deed) untouched = Restart(moments.front());
    // What the scenario names may be any unbroken part of the outcome. The added commas keep "coin
    // +100" from matching "coin +1000".
    if ((Outcome() + ",").find(scenario.brings + ",") == std::string::npos)
        throw DriveError(
            fmt::format("undisturbed, it brings \"{}\" and not \"{}\"", Outcome(), scenario.brings));
}

std::string KillTrial::KillAt(size_t index) const {
    const Moment& moment = moments.at(index);
    const std::string kill = fmt::format("kill {}, after {}: ", index, moment.lastWritten);
    try {
        const Holdings end = Restart(moment);
        // A kill during the deed may leave him as if he had never begun. Half a deed, such as
        // coins spent and nothing bought, matches neither state and is reported.
        if (moment.mayUndo && Difference(untouched, end).empty()) return "";
        const std::string difference = Difference(undisturbed, end);
        return difference.empty() ? "" : kill + difference;
    } catch (const DriveError& error) {
        return kill + error.what();
    }
}

// Each session has a seed of its own, or it would make the identifiers of the one before again.
std::vector<std::string> KillTrial::Arguments(const fs::path& data, engine::Moment time, int seed) const {
    std::vector<std::string> arguments{
        "--data", data,  "--seed", std::to_string(seed),
        "--zone", "UTC", "--date", foundation::ToText(time.ToUtc(), "yyyy-MM-dd'T'HH:mm:ss")};
    if (!scenario.galleryPage.empty()) arguments.insert(arguments.end(), {"--gallery", scenario.galleryPage});
    return arguments;
}

KillTrial::Moment KillTrial::Prepare() {
    const fs::path data = folder.Path() / "undisturbed";
    const engine::Moment date = engine::ParseIso8601(scenario.date).value();
    // With cleared = 36 this start is given 35, and the level won below is the last one. A gallery
    // page plays no level.
    PatientPlayer player(HavingCleared(scenario.cleared - 1, Arguments(data, date, 1)));
    player.Rest();
    if (scenario.galleryPage.empty()) {
        player.StartLevel();
        player.Win();
        player.Rest();
    }
    if (scenario.prepare) scenario.prepare(player);
    untouched = CurrentHoldings();
    return {data, engine::Clock::UtcNow() + scenario.absence};
}

KillTrial::Moment KillTrial::ChangePhone(const Moment& last) {
    const fs::path data = folder.Path() / "new_phone";
    fs::create_directory(data);
    // The servers move to the new phone, whose own files start empty, so what the old phone had
    // survives in the cloud alone.
    fs::rename(last.data / "backend", data / "backend");
    PatientPlayer player(HavingCleared(scenario.clearedOnNewPhone, Arguments(data, last.time, 4)));
    player.Rest();
    if (scenario.prepareNewPhone) scenario.prepareNewPhone(player);
    untouched = CurrentHoldings();
    return {data, last.time + scenario.absence};
}

void KillTrial::PlayUndisturbed(const Moment& start) {
    bool isInDeed = false;
    const auto record = [&] {
        return engine::FileReplacements().Add([&](const fs::path& file) {
            if (HoldsState(file)) Keep(start.data, file.filename(), isInDeed);
        });
    };
    std::optional<PatientPlayer> player;
    // A claim may come by itself at the start, so its recording begins before the game does. The
    // subscription is declared after the player and is therefore destroyed before him.
    engine::Subscription recording = scenario.claim ? record() : engine::Subscription();
    player.emplace(Arguments(start.data, start.time, 7));
    if (scenario.deed) {
        player->Rest();
        if (scenario.approach) scenario.approach(*player);
        // The assignment also sets the flag that the recorder reads by reference, so the writes
        // that follow are marked as part of the deed until the next Keep clears it.
        Keep(start.data, "the approach", isInDeed = true);
        recording = record();
        scenario.deed(*player);
        Keep(start.data, "the deed", isInDeed = false);
    }
    GoOn(*player);
    undisturbed = Count(*player);
}

void KillTrial::Keep(const fs::path& data, std::string lastWritten, bool mayUndo) {
    const fs::path copy = folder.Path() / std::to_string(moments.size());
    fs::copy(data, copy, fs::copy_options::recursive);
    moments.push_back({copy, engine::Clock::UtcNow(), std::move(lastWritten), mayUndo});
}

void KillTrial::GoOn(PatientPlayer& player) const {
    player.copyToTake = scenario.copyToTake;
    player.Rest();
    if (scenario.claim) {
        scenario.claim(player);
        player.Rest();
    }
    // What follows an end, such as the next season, waits for the next arrival.
    if (player.Look().page != "MainPage") return;
    game::PageUtility::StartChange("MainPage");
    player.Rest();
}

Holdings KillTrial::Restart(const Moment& moment) const {
    // Works on a copy, because a moment can be started more than once: the constructor and
    // KillAt(0) both use the first.
    const engine::TemporaryFolder data;
    fs::copy(moment.data, data.Path(), fs::copy_options::recursive);
    PatientPlayer player(Arguments(data.Path(), moment.time + std::chrono::seconds(5), 3));
    GoOn(player);
    return Count(player);
}

// What he has must also be in the cloud, where his next phone finds it.
Holdings KillTrial::Count(PatientPlayer& player) const {
    Holdings holdings = CurrentHoldings();
    if (!scenario.galleryPage.empty() || !engine::Device::IsReachable()) return holdings;
    for (const std::string& record : RecordsLackedByCloud(player))
        holdings["not in the cloud: " + record] = 1;
    return holdings;
}

}  // namespace program
