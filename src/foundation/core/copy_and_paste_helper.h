#pragma once

#include <any>
#include <functional>

namespace foundation {

// The level editor's clipboard: one object, which the active editor view copies and pastes its own way.
class CopyAndPasteHelper {
public:
    using CopyFunction = std::function<std::any()>;
    using PasteAction = std::function<void(const std::any&)>;

    // Replaces those of another view; what was copied stays. Without a function, copying empties it.
    static void Register(CopyFunction copy, PasteAction paste);
    // Without a registered view both do nothing. Pasting hands over an empty clipboard too.
    static void Copy();
    static void Paste();

    static const std::any& Clipboard();
    static bool HasCopied() { return Clipboard().has_value(); }
    static void RemoveClipboard();
    // Forgets the view too.
    static void Reset();
};

}  // namespace foundation
