#pragma once

#include "engine/scene/component.h"

namespace engine {
class TextLabel;
}

namespace game {

// Badges on two levels, for screens to derive from: leaves that are on or off, and a parent that shows a
// number. The home's badges are a tree of their own (ui/badge).

class IBadge {
public:
    virtual ~IBadge() = default;
};

class IParentBadge : public IBadge {
public:
    virtual int CalculateNotiCount() = 0;
    virtual void RedrawBadge() = 0;
};

class ILeafBadge : public IBadge {
public:
    // May be none.
    virtual IParentBadge* GetParentBadge() = 0;
    virtual bool IsBadgeOn() const = 0;
};

// Hidden below 1.
class NumberBadge : public engine::Component {
public:
    virtual void SetNotiCount(int count);

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* badgeRoot = nullptr;
    engine::TextLabel* numberText = nullptr;
};

class LeafBadgeView : public engine::Component, public ILeafBadge {
public:
    // Draws it, and has its parent count anew.
    virtual void SetBadge(bool isOn);

protected:
    virtual void SetBadgeView(bool isOn) = 0;
};

class ParentBadgeView : public engine::Component, public IParentBadge {
public:
    void RedrawBadge() override { badge->SetNotiCount(CalculateNotiCount()); }

    void Describe(engine::Fields& fields) override;

protected:
    NumberBadge* badge = nullptr;
};

}  // namespace game
