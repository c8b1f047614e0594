#pragma once

#include "services/team/operations.h"
#include "services/team/team_db_controller.h"

namespace services::team {

// The service may have done what it was asked for: its answer got lost, or says that it was done before.
inline bool MayHaveHappened(DBErrorCode answer) {
    return answer == DBErrorCode::UnknownError || answer == DBErrorCode::ServerError ||
           answer == DBErrorCode::AlreadyHasJoinedTeam || answer == DBErrorCode::AlreadyExistUID;
}

template <typename... T>
engine::Task<DBResult<T...>> TeamDBController::Operate(
    const char* name, Needs needs, std::type_identity_t<std::function<Operation<T...>()>> steps) {
    if (const DBErrorCode lack = Check(needs); lack != DBErrorCode::None) co_return lack;
    co_return co_await RunToItsEnd<DBResult<T...>>(Line(name), std::move(steps), DBErrorCode::UnknownError);
}

}  // namespace services::team
