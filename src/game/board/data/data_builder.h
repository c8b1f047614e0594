#pragma once

#include "foundation/diagnostics/result.h"
#include "game/board/data/data_root.h"

namespace game {

// The table of levels in the Protocol Buffers wire format. Field 1 of a level is its key; field 1 of the
// root, repeated, a level. Other fields are skipped.
class DataBuilder {
public:
    static std::string Serialize(const Data::Level& level);
    static std::string Serialize(const Data::Root& root);

    // A damaged message is a failure that names the place, and changes nothing.
    static foundation::QorviResult<> Deserialize(std::string_view message, Data::Level& level);
    // Adds to the levels that the root has.
    static foundation::QorviResult<> Deserialize(std::string_view message, Data::Root& root);
};

}  // namespace game
