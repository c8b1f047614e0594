#pragma once

#include "engine/scene/component.h"

#include <string>

namespace game {

// Gives any objects below its own another look for each theme, from a table that its template names:
//
//     {"imageThemes": [{"target": "Panel/Sky", "elements": [{"theme": "Normal"},
//                                                           {"theme": "Hard", "color": "#ffd0c0"}]}]}
//
// The other lists are textThemes, objectThemes, transformThemes and rectThemes. A target without an element
// for the theme takes its first.
class ThemeApplier final : public engine::Component {
public:
    // What is wrong with the table is reported, and stops it there.
    void Apply(const std::string& themeName);

    void Describe(engine::Fields& fields) override;

private:
    std::string table;
};

}  // namespace game
