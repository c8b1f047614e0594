#pragma once

#include "engine/core/temporary_folder.h"
#include "support/holdings.h"
#include "support/scenarios.h"

namespace program {

// Plays a scenario once, undisturbed, and keeps each state that the disk passes through: the phone's files
// and the servers'. A server writes before it replies, so the states in which a request has been carried out
// and the game doesn't know are among them. A kill is a start on one of these states.
class KillTrial {
public:
    // Throws a DriveError when the scenario can't be played, or doesn't bring what it says.
    explicit KillTrial(const Scenario& scenario);

    // What the player gains and spends when nothing disturbs him.
    std::string Outcome() const { return Difference(untouched, undisturbed); }
    size_t MomentCount() const { return moments.size(); }
    // The name of the file whose write led to it.
    const std::string& LastWritten(size_t moment) const { return moments.at(moment).lastWritten; }
    // What is wrong once he has come to rest again. Empty when nothing is.
    std::string KillAt(size_t moment) const;

private:
    struct Moment {
        std::filesystem::path data;
        engine::Moment time;
        std::string lastWritten = "";
        bool mayUndo = false;
    };

    std::vector<std::string> Arguments(const std::filesystem::path& data, engine::Moment time,
                                       int seed) const;
    Moment Prepare();
    Moment ChangePhone(const Moment& last);
    void PlayUndisturbed(const Moment& start);
    void Keep(const std::filesystem::path& data, std::string lastWritten, bool mayUndo);
    void GoOn(PatientPlayer& player) const;
    Holdings Restart(const Moment& moment) const;
    Holdings Count(PatientPlayer& player) const;

    const Scenario& scenario;
    engine::TemporaryFolder folder;
    std::vector<Moment> moments;
    Holdings untouched, undisturbed;
};

}  // namespace program
