#pragma once

#include "engine/core/listeners.h"
#include "engine/core/moment.h"

#include <deque>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include <nlohmann/json.hpp>

namespace program::ledger {

// What a player gains, loses and waits for by time, as his phone sees it. Each such event leaves a marker
// among his goods, in the same write, so that any copy of his game tells which of them it has been through.
class LastingGoods {
public:
    using Json = nlohmann::json;

    static constexpr const char* teamsWait = "the team's wait";

    // `truth` tells the true time. To be made before the game listens to its own wallet.
    explicit LastingGoods(std::function<engine::Moment()> truth);

    void Supply(const Json& more);
    void Gain(const std::string& item, int minutes);
    void LoseLife();
    void AskTeam();
    // Lasts until the season ends.
    void NotePass();
    // From now on what is left counts, whatever was expected.
    void NoteAll();
    // The phone's guess has changed, and nobody can tell how long it was off.
    void LoseTrack() { NoteAlone("lost track"); }

    // What is left, in seconds.
    Json Look();
    // What has happened since the last call.
    Json Events() { return std::exchange(events, Json::array()); }

private:
    static Json Left();
    void NoteAlone(const std::string& what);
    void Note(const std::string& what, int amount);

    std::function<engine::Moment()> truth;
    std::deque<Json> markers;
    Json events = Json::array();
    bool isMarking = false, isAhead = false;
    engine::Subscription walletChanges;
};

}  // namespace program::ledger
