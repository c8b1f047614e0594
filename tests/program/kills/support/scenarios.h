#pragma once

#include "engine/core/date_time.h"
#include "support/patient_player.h"

#include <functional>

namespace program {

// One way in which a player earns, buys or spends something.
struct Scenario {
    using Step = std::function<void(PatientPlayer&)>;

    std::string name;
    // A telling part of what it changes, in the words of Difference.
    std::string brings;
    // An earlier session, which is not killed. A level's win has opened what is open to him.
    int cleared = 9;
    std::string date = "2026-12-26T03:00:00";
    Step prepare = {};
    engine::TimeSpan absence = std::chrono::hours(2);
    // If any, he goes on with another phone, on which he has cleared that many levels as a guest.
    int clearedOnNewPhone = 0;
    Step prepareNewPhone = {};
    // For what only the gallery shows.
    std::string galleryPage = "";
    std::string copyToTake = "Keep";

    // Either a deed: he comes to rest, approaches it and does it. A kill in the deed may undo it, wholly; one
    // after it undoes nothing.
    Step approach = {};
    Step deed = {};
    // Or something that is his already. In each session he comes to rest and claims it if it is still there,
    // so wherever the kill comes, he ends with all of it.
    Step claim = {};
};

const std::vector<Scenario>& Scenarios();

}  // namespace program
