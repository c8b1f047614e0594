#include "engine/core/tasks/cancellation.h"

namespace engine {
namespace detail {

struct CancellationState {
    bool cancelled = false;
    CancellationNode* first = nullptr;
    // How a linked source hears of its parent.
    std::unique_ptr<CancellationCallback> parentLink;

    void Cancel() {
        if (cancelled) return;
        cancelled = true;
        // Whatever is woken may take others out of the list, so always go on with the first that is left.
        while (CancellationNode* node = first) {
            node->Leave();
            node->OnCancelled();
        }
    }
};

void CancellationNode::Join(CancellationState& joined) {
    Leave();
    state = &joined;
    next = joined.first;
    if (next) next->previous = this;
    joined.first = this;
}

void CancellationNode::Unlink() {
    (previous ? previous->next : state->first) = next;
    if (next) next->previous = previous;
    state = nullptr;
    previous = next = nullptr;
}

}  // namespace detail

bool CancellationToken::IsCancelled(const detail::CancellationState& state) {
    return state.cancelled;
}

CancellationSource::CancellationSource() : state(std::make_shared<detail::CancellationState>()) {}

CancellationSource::CancellationSource(const CancellationToken& parent) : CancellationSource() {
    std::weak_ptr<detail::CancellationState> linked = state;
    auto cancelLinked = [linked] {
        if (const auto alive = linked.lock()) alive->Cancel();
    };
    state->parentLink = std::make_unique<CancellationCallback>(parent, cancelLinked);
}

CancellationSource::~CancellationSource() = default;

void CancellationSource::Cancel() {
    const auto alive = state;
    if (alive) alive->Cancel();
}

CancellationCallback::CancellationCallback(const CancellationToken& token, std::function<void()> action)
    : keepAlive(token.state), action(std::move(action)) {
    if (token.IsCancelled()) {
        this->action();
    } else if (keepAlive) {
        Join(*keepAlive);
    }
}

void CancellationCallback::OnCancelled() {
    // The action may end this object.
    const std::function<void()> once = std::move(action);
    once();
}

}  // namespace engine
