#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

#include <string>

namespace resources {

class PoolManager;

enum class RecycleState {
    Abandoned,  // given back, waiting for the pools' next pass
    Prepared,   // idle
    Occupied,   // handed out
};

// Stands on every object of a pool. A component that has to know when its object is handed out and given back
// derives from it.
class Recycler : public engine::Component {
public:
    RecycleState State() const { return state; }
    // As it was asked for. Empty for an object that no pool made.
    const std::string& ItemName() const { return itemName; }
    bool IsPrepared() const { return state == RecycleState::Prepared && IsRecyclable(); }

    virtual bool IsRecyclable() const { return !Object().IsSwitchedOn(); }
    // Given back: switches the object off.
    virtual void Release() { Object().SetActive(false); }
    // Handed out: switches it on.
    virtual void Reset() { Object().SetActive(true); }

    void WhenDestroyed() override;

private:
    friend class PoolManager;

    RecycleState state = RecycleState::Prepared;
    long abandonedInFrame = 0;
    std::string itemName;
    engine::Handle<PoolManager> home;
};

// What a template names.
using QJRecycler = Recycler;

}  // namespace resources
