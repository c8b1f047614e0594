/*
 * Fades a popup's curtain to black and lets a text field choose an ease by name.
 */
#include "ui/popup/animation_parts.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/debugger.h"

#include <fmt/format.h>

namespace ui {

using namespace engine;

void DarkenCurtain(Image* curtain, float alpha, float seconds) {
    if (!curtain) return;
    // Reset first, so a popup opened again starts from clear and not from the tint its last
    // opening left.
    curtain->SetTint(transparent);
    TintTo(*curtain, black.WithAlpha(alpha), seconds);
}

void AddEaseField(Fields& fields, std::string_view name, Ease& ease) {
    fields.Set<std::string>(name, [&](const std::string& given) {
        const std::optional<Ease> found = EaseFromName(given);
        // An unknown name leaves the ease at its earlier value.
        if (!found)
            return foundation::Debugger::Warning(fmt::format("{}: there is no ease \"{}\"", name, given));
        ease = *found;
    });
}

}  // namespace ui
