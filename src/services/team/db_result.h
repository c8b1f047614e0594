/*
 * Carries the outcome of a team operation as an error code with up to two values, where None
 * stands for success. The forms with values derive from the one without, so code that cares only
 * for the outcome can take any of them as a DBResult<>. The constructors are implicit, which lets
 * a function return either a bare code or its values.
 */
#pragma once

#include "engine/core/enum_names.h"

#include <string>
#include <string_view>
#include <utility>

namespace services::team {

enum class DBErrorCode {
    None,
    NotInitialized,
    InvalidInput,
    NotImplemented,
    AlreadyExistUID,
    NotExistChatID,
    NotExistChatMessageID,
    NoChatMessageProvided,
    NotExistTeamID,
    TeamIsFull,
    NotExistUserID,
    PendingJoinRequest,
    FirebaseTeamNotFound,
    AlreadyHasJoinedTeam,
    ChatTypeMismatch,
    AlreadySendHeart,
    ReachMaxHeartSendCount,
    NoAuthority,
    NotExistMemberID,
    UserNotJoinTeam,
    LevelIsNotEnough,
    NoInternetConnection,
    NotAwaitingUser,
    TransactionFail,
    InappropriateParameter,
    KickedMemberID,
    ServerError,
    AgeRestricted,
    ChatBannedUser,
    UnknownError,
};
// The parameter has no name because only its type matters, to pick this overload. The names follow
// the enumerators one for one, so a new code must be added at the same place in both.
constexpr std::string_view EnumNames(DBErrorCode) {
    return "None, NotInitialized, InvalidInput, NotImplemented, AlreadyExistUID, NotExistChatID, "
           "NotExistChatMessageID, NoChatMessageProvided, NotExistTeamID, TeamIsFull, NotExistUserID, "
           "PendingJoinRequest, FirebaseTeamNotFound, AlreadyHasJoinedTeam, ChatTypeMismatch, "
           "AlreadySendHeart, ReachMaxHeartSendCount, NoAuthority, NotExistMemberID, UserNotJoinTeam, "
           "LevelIsNotEnough, NoInternetConnection, NotAwaitingUser, TransactionFail, "
           "InappropriateParameter, KickedMemberID, ServerError, AgeRestricted, ChatBannedUser, UnknownError";
}

// How a team operation ended, with up to two values. They are empty after a failure.
template <typename... T>
struct DBResult;

// The general template is only declared, so a result with three or more values doesn't compile.
template <>
struct DBResult<> {
    // Being implicit, it allows "return DBErrorCode::TeamIsFull;".
    DBResult(DBErrorCode error) : error(error) {}

    bool IsSuccess() const { return error == DBErrorCode::None; }
    // The forms with values inherit this, so their text shows the error but not the data.
    std::string ToString() const { return "DBResult error:" + engine::EnumName(error); }

    DBErrorCode error;
};

template <typename T>
struct DBResult<T> : DBResult<> {
    // With a code alone the value is default-constructed, which T must then allow.
    DBResult(DBErrorCode error, T data = {}) : DBResult<>(error), data(std::move(data)) {}
    // A value alone means success: it is passed on with None, so IsSuccess is true.
    DBResult(T data) : DBResult(DBErrorCode::None, std::move(data)) {}

    T data;
};

template <typename T1, typename T2>
struct DBResult<T1, T2> : DBResult<> {
    DBResult(DBErrorCode error, T1 data1 = {}, T2 data2 = {})
        : DBResult<>(error), data1(std::move(data1)), data2(std::move(data2)) {}
    // Both values must be given for this form; one alone doesn't make a success.
    DBResult(T1 data1, T2 data2) : DBResult(DBErrorCode::None, std::move(data1), std::move(data2)) {}

    T1 data1;
    T2 data2;
};

}  // namespace services::team
