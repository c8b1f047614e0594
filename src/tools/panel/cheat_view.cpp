/*
 * Takes a pooled button for each cheat when enabled and hands them back when disabled, so cheats
 * registered in between appear at the next opening.
 */
#include "tools/panel/cheat_view.h"

#include "engine/scene/fields.h"
#include "resources/pool/pool.h"
#include "tools/panel/cheat_manager.h"
#include "tools/panel/tinkerdeck_elements.h"

namespace tools {

void CheatView::WhenEnabled() {
    for (const CheatInfo& info : CheatManager::Instance().GetCheatInfos()) {
        auto* const button = resources::Pool::GetItem<TinkerdeckButton>("TinkerdeckButton", cheatParent);
        button->Initialize(info);
        buttons.emplace_back(button);
    }
}

void CheatView::WhenDisabled() {
    // The member is emptied first, so no button is handed back twice; those already gone are
    // skipped.
    for (const auto& button : std::exchange(buttons, {})) {
        if (button) resources::Pool::Abandon(button->Object());
    }
}

void CheatView::Describe(engine::Fields& fields) {
    fields.Add("cheatParent", cheatParent);
}

}  // namespace tools
