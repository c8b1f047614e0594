/*
 * Hands the testers' panel its three built-in tab creators, newly made at each call.
 */
#include "tools/panel/view_creator.h"

namespace tools {

ITinkerdeckInitializer::Creators DefaultTinkerdeckInitializer::TinkerdeckViewCreators() const {
    return {std::make_shared<CheatViewCreator>(), std::make_shared<SolverViewCreator>(),
            std::make_shared<PlayRecordViewCreator>()};
}

}  // namespace tools
