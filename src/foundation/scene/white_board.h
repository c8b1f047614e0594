#pragma once

#include "engine/core/stack_trace.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/singleton.h"

#include <map>
#include <string>

namespace foundation {

// Scene objects by name, for those who have no way to each other. The board owns none of them: one that was
// destroyed reads as none.
class WhiteBoard : public Singleton<WhiteBoard> {
public:
    // In the place of an older one of that name.
    void Write(const std::string& name, engine::SceneObject& object) { boards[name] = object; }
    void Erase(const std::string& name) { boards.erase(name); }

    engine::SceneObject* Read(const std::string& name) const;
    template <typename T>
    T* Read(const std::string& name) const {
        const engine::SceneObject* const object = Read(name);
        return object ? object->Get<T>() : nullptr;
    }

private:
    std::map<std::string, engine::Handle<engine::SceneObject>> boards;
};

// A component that stands on the white board under the name of its type: class Clock : public
// WhiteBoardComponent<Clock>. The newest one stands there.
template <typename T>
class WhiteBoardComponent : public engine::Component {
public:
    static std::string Name() {
        const std::string name = engine::NameOf(typeid(T));
        return name.substr(name.rfind(':') + 1);
    }
    // None while there is no such component.
    static T* Instance() { return WhiteBoard::Instance().Read<T>(Name()); }

    void WhenCreated() override { WhiteBoard::Instance().Write(Name(), Object()); }
    void WhenDestroyed() override {
        // Another one may have taken the place.
        if (WhiteBoard::Instance().Read(Name()) == &Object()) WhiteBoard::Instance().Erase(Name());
    }
};

}  // namespace foundation
