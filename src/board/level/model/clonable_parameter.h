#pragma once

#include "board/model/rules/parameter.h"

namespace board {

// Gives a parameter its Clone: class DirectionParameter : public ClonableParameter<DirectionParameter> { ...
// };
template <typename Derived, typename Base = Parameter>
class ClonableParameter : public Base {
public:
    std::unique_ptr<Parameter> Clone() const override {
        return std::make_unique<Derived>(static_cast<const Derived&>(*this));
    }
};

}  // namespace board
