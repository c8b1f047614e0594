#include "foundation/core/copy_and_paste_helper.h"

#include "foundation/diagnostics/singleton.h"

#include <utility>

namespace foundation {
namespace {

struct State : Singleton<State> {
    std::any copied;
    CopyAndPasteHelper::CopyFunction copy;
    CopyAndPasteHelper::PasteAction paste;
};

}  // namespace

void CopyAndPasteHelper::Register(CopyFunction copy, PasteAction paste) {
    if (!copy) copy = [] { return std::any(); };
    State::Instance().copy = std::move(copy);
    State::Instance().paste = std::move(paste);
}

void CopyAndPasteHelper::Copy() {
    if (const CopyFunction copy = State::Instance().copy) State::Instance().copied = copy();
}

void CopyAndPasteHelper::Paste() {
    // A copy, for the view may empty the clipboard or leave while it pastes.
    const State state = State::Instance();
    if (state.paste) state.paste(state.copied);
}

const std::any& CopyAndPasteHelper::Clipboard() {
    return State::Instance().copied;
}

void CopyAndPasteHelper::RemoveClipboard() {
    State::Instance().copied.reset();
}

void CopyAndPasteHelper::Reset() {
    State::Instance() = State();
}

}  // namespace foundation
