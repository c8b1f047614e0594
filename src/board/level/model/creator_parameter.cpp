/*
 * Removes creator selections without an entity after reading and logs how many went.
 */
#include "board/level/model/creator_parameter.h"

#include "foundation/diagnostics/debugger.h"

#include <fmt/format.h>

namespace board {

void CreatorParameter::OnDeserialize() {
    // Absent selections stay absent, whereas a list that loses all its entries stays present but
    // empty.
    if (!creatorSelections) return;
    const size_t removed = std::erase_if(*creatorSelections, [](const CreatorSelectionParameter& selection) {
        return !selection.createdEntity;
    });
    if (removed == 0) return;
    foundation::Debugger::Verbose(
        fmt::format("CreatorParameter.OnDeserialize: Remove null entity: {}", removed));
}

}  // namespace board
