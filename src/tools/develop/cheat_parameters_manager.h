#pragma once

#include "engine/scene/fields.h"
#include "foundation/scene/singleton_component.h"

namespace tools {

// Switches that a developer sets in the template "CheatParameters".
class CheatParametersManager final : public foundation::SingletonComponent<CheatParametersManager> {
public:
    void Describe(engine::Fields& fields) override {
        fields.Add("alwaysShowTutorial", alwaysShowTutorial)
            .Add("alwaysShowPiggyBank", alwaysShowPiggyBank)
            .Add("alwaysBuyPiggyBank", alwaysBuyPiggyBank)
            .Add("alwaysReverseStoreList", alwaysReverseStoreList);
    }

    // No tutorial counts as cleared.
    bool alwaysShowTutorial = false;
    // Nothing reads these.
    bool alwaysShowPiggyBank = false;
    bool alwaysBuyPiggyBank = false;
    bool alwaysReverseStoreList = false;
};

}  // namespace tools
