#include "foundation/core/probability_calculator.h"

#include "foundation/diagnostics/debugger.h"

#include <numeric>

namespace foundation {

std::optional<size_t> ProbabilityCalculator::PickIndex(std::span<const int> weights, engine::Random& random) {
    if (weights.empty()) {
        Debugger::Assert(false, "아이템이 없습니다. 체크하고 수정해주세요.");
        return std::nullopt;
    }
    const int64_t total = std::accumulate(weights.begin(), weights.end(), int64_t{0});
    if (total <= 0) {
        Debugger::Assert(false, "확률 합계가 0이어서 첫 번째 아이템을 반환합니다. 체크하고 수정해주세요!");
        return 0;
    }
    auto left = static_cast<int64_t>(random() % static_cast<uint64_t>(total));
    size_t index = 0;
    while ((left -= weights[index]) >= 0)
        ++index;
    return index;
}

}  // namespace foundation
