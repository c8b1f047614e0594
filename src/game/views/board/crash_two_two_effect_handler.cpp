/*
 * Recolours one drawable in two lookups: from the colour to a material name, then from that name
 * to the first held material that bears it. Both the drawable and the materials come in through
 * Describe; nothing else in the class sets them.
 */
#include "game/views/board/crash_two_two_effect_handler.h"

#include "board/view/utility/material_cache_manager.h"
#include "engine/scene/fields.h"
#include "game/board/setup/custom_color_index.h"

#include <algorithm>
#include <string_view>

namespace game {

void CrashTwoTwoEffectHandler::ChangeMaterial(board::ColorIndex color) {
    using namespace CustomColorIndex;
    using Info = std::pair<board::ColorIndex, std::string_view>;
    static const Info MATERIAL_INFOS[]{{RED, "rocketRed"},       {YELLOW, "rocketYellow"},
                                       {GREEN, "rocketGreen"},   {BLUE, "rocketBlue"},
                                       {PURPLE, "rocketPurple"}, {ORANGE, "rocketOrange"}};
    const auto info = std::ranges::find(MATERIAL_INFOS, color, &Info::first);
    // Colours outside the table, such as one for no colour, end here and leave the drawable as it
    // is.
    if (!piece || info == std::end(MATERIAL_INFOS)) return;
    for (const board::SceneMaterial* held : materials) {
        if (held && held->Material().name == info->second) return held->Material().ApplyTo(*piece);
    }
}

void CrashTwoTwoEffectHandler::Describe(engine::Fields& fields) {
    fields.Add("piece", piece).Add("materials", materials);
}

}  // namespace game
