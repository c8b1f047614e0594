/*
 * Registers the account callbacks of the competition and leaderboard clients, each through its own
 * helper.
 */
#include "program/ranking_start.h"

#include "services/competition/vantrell_helper.h"
#include "services/leaderboard/marquel_helper.h"

namespace program {

void SetUpRankings() {
    services::vantrell::VantrellHelper::SetOstraneCallback();
    services::marquel::MarquelHelper::SetOstraneCallback();
}

}  // namespace program
