#pragma once

#include <memory>
#include <optional>
#include <typeinfo>
#include <utility>

namespace board {

class AbstractDurabilityParameter;

// The record of settings that a level file stores for an entity, a mission or a global setting.
class Parameter {
public:
    virtual ~Parameter() = default;

    // A copy of the same kind. Entity and mission templates that it names are shared.
    virtual std::unique_ptr<Parameter> Clone() const = 0;
    // Before the record is written, and after it was read.
    virtual void OnSerialize() {}
    virtual void OnDeserialize() {}
    // 0 for a record of exactly the same kind, otherwise -1; some kinds compare what they hold.
    virtual int CompareTo(const Parameter* other) const {
        return other && typeid(*other) == typeid(*this) ? 0 : -1;
    }
    virtual const AbstractDurabilityParameter* AsDurability() const { return nullptr; }

protected:
    Parameter() = default;
    Parameter(const Parameter&) = default;
    Parameter& operator=(const Parameter&) = default;
};

// What holds a record of type T: an entity, a mission or a global setting. The record is part of it and is
// copied with it.
template <typename T, typename Base>
class WithParameter : public Base {
public:
    void SetParameter(const Parameter* newParameter) override {
        // Of a derived record it keeps what a T holds.
        if (const T* const fitting = dynamic_cast<const T*>(newParameter)) {
            parameter = *fitting;
        } else {
            parameter.reset();
        }
    }
    board::Parameter* GetParameter() override { return parameter ? &*parameter : nullptr; }
    const std::type_info& GetParameterType() const override { return typeid(T); }

protected:
    template <typename... Arguments>
    explicit WithParameter(T parameter, Arguments... baseArguments)
        : Base(baseArguments...), parameter(std::move(parameter)) {}

    std::optional<T> parameter;
};

// A goal count that a level names, or has counted from its board.
class IGoal {
public:
    virtual bool AutoCalculated() const = 0;
    virtual void SetAutoCalculated(bool calculated) = 0;
    virtual int Goal() const = 0;
    virtual void SetGoal(int goal) = 0;

protected:
    ~IGoal() = default;
};

class GoalParameter : public Parameter, public IGoal {
public:
    std::unique_ptr<Parameter> Clone() const override { return std::make_unique<GoalParameter>(*this); }
    bool AutoCalculated() const final { return autoCalculated; }
    void SetAutoCalculated(bool calculated) final { autoCalculated = calculated; }
    int Goal() const final { return goal; }
    void SetGoal(int newGoal) final { goal = newGoal; }

private:
    bool autoCalculated = false;
    int goal = 0;
};

// For kinds without settings.
class ZeroParameter final : public Parameter {
public:
    std::unique_ptr<Parameter> Clone() const override { return std::make_unique<ZeroParameter>(*this); }
};

// The rectangle of an entity that covers several tiles.
class AbstractRectParameter : public Parameter {
public:
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};

}  // namespace board
