#pragma once

#include "engine/core/tasks/task.h"

#include <functional>
#include <string>
#include <vector>

namespace platform {

enum class Tried {
    Answered,  // even if refused: another try would change nothing, or the player would have to confirm again
    Unanswered  // the network was away, or the server had an error
};

// Whom a thing is for. One for the account ends once another account has taken its place.
enum class TriedFor { Account, Phone };

// Asks a server by itself until it has answered: as the network returns, else after growing pauses. So a gap
// in the network delays a thing and doesn't cost it for the rest of the run.
//
//     platform::UntilDone("LeaderboardDataHelper.Upload", [] { return SendNewestLevel(); });
//
// Of each thing only one runs. Whoever asks for it meanwhile has it tried once more, without a pause and with
// his `attempt`, after the try that is under way. An attempt that throws is logged and not repeated. While
// one of the `servers`, the addresses that a try needs, is in maintenance, it waits for its end.
void UntilDone(const std::string& thing, std::function<engine::Task<Tried>()> attempt,
               TriedFor whom = TriedFor::Account, std::vector<std::string> servers = {});

}  // namespace platform
