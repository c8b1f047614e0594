/*
 * Keeps a button's picture and its clickability in step: sprite 0 when closed, sprite 1 when open.
 */
#include "platform/consent/forms/gated_button.h"

#include "engine/ui/button.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/extensions/format.h"
#include "platform/consent/popup_utility.h"

namespace platform::consent {

void GatedButton::SetOpen(bool isOpen, std::string_view operation) const {
    // The picture goes first, so a missing image or sprite throws before the button changes.
    ShowSprite(isOpen ? 1 : 0, operation);
    Need(image->Object().Get<engine::Button>(), operation, "strBtn").SetInteractable(isOpen);
}

void GatedButton::ShowSprite(size_t index, std::string_view operation) const {
    foundation::Assertion::Check(
        !sprites.empty(), foundation::Format("{0} {1} is null or {1}.Length > 0", operation, spritesField));
    // With one sprite, index 1 throws.
    Need(image, operation, imageField).SetSprite(sprites.at(index));
}

}  // namespace platform::consent
