#pragma once

#include "foundation/settings/configuration.h"

#include <memory>
#include <string>
#include <type_traits>

namespace tools {

class ISolver;

enum class ScoreStrategy { HintBased = 0, Simulation = 1 };
enum class MoveStrategy { WhenReady = 0, WhenAnyTime = 1 };
enum class PickStrategy { PickBest = 0, PickWithTable = 1 };

// Which solver the testers' runs use. What is set lasts until the program ends.
class SolverConfigHelper {
public:
    static constexpr const char* Prefix = "SolverConfig_";

    template <typename T>
    struct Setting {
        using Stored = std::conditional_t<std::is_enum_v<T>, int, T>;

        T Get() const {
            return static_cast<T>(foundation::Configuration::Get(Key(), static_cast<Stored>(byDefault)));
        }
        void Set(T value) const { foundation::Configuration::Set(Key(), static_cast<Stored>(value)); }
        std::string Key() const { return std::string(Prefix) + name; }

        const char* name;
        T byDefault;
    };

    static constexpr Setting<int> Seed{"Seed", 0};
    static constexpr Setting<int> SimulationDimension{"SimulationDimension", 1};
    static constexpr Setting<bool> WithView{"WithView", true};
    static constexpr Setting<tools::ScoreStrategy> ScoreStrategy{"ScoreStrategy", ScoreStrategy::HintBased};
    static constexpr Setting<tools::MoveStrategy> MoveStrategy{"MoveStrategy", MoveStrategy::WhenReady};
    static constexpr Setting<tools::PickStrategy> PickStrategy{"PickStrategy", PickStrategy::PickBest};
    static constexpr Setting<float> PickAIMean{"PickAIMean", 1};
    static constexpr Setting<float> PickAIDeviation{"PickAIDeviation", 0};

    // Throws for a strategy that there is not.
    static std::unique_ptr<ISolver> GetSolver();

    // Each choice is between two. False for the first; throws for any other than these.
    template <typename Strategy>
    static bool IsSecond(const Setting<Strategy>& choice) {
        return IsSecond(choice.Key(), static_cast<int>(choice.Get()));
    }

private:
    static bool IsSecond(const std::string& key, int value);
};

}  // namespace tools
