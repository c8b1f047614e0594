#pragma once

#include "engine/core/tasks/waits.h"
#include "platform/rest/rest_call.h"

namespace platform {

// PostForJson for replies that would cost a frame to read: that is done on another thread, so the record's
// Fields must touch nothing but the record.
template <typename Record>
engine::Task<RestReply<Record>> PostForJsonOnPool(RestRequest request) {
    RestOutcome outcome = co_await detail::PostAndRead(std::move(request), [](std::string_view) {});
    RestReply<Record> reply{std::move(outcome)};
    if (reply.failure != RestFailure::None) co_return reply;
    try {
        auto reading = engine::RunOnPool([text = reply.text] { return engine::FromJsonText<Record>(text); });
        reply.record = co_await reading;
        reply.account.ThrowIfCancelled();
    } catch (const engine::JsonError& unreadable) {
        reply.failure = RestFailure::Unreadable;
        reply.problem = unreadable.what();
    }
    co_return reply;
}

}  // namespace platform
