#pragma once

#include "engine/core/console.h"
#include "engine/core/stack_trace.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_loader.h"
#include "foundation/diagnostics/guard.h"

#include <string>

#include <fmt/format.h>

namespace foundation {

// The base of a component of which a scene has one: class EscapeButtonHandler : public
// SingletonComponent<EscapeButtonHandler>. It lies in the scene's templates, or is made when it is first
// asked for, and outlasts the scene that it came with. A second one removes itself.
template <typename T>
class SingletonComponent : public engine::Component {
public:
    static T& Instance() {
        engine::Scene& scene = engine::Scene::Current();
        if (instance && &instance->GetScene() == &scene) return *instance;
        if (T* found = scene.Root().GetBelow<T>()) {
            instance = found;
            return *found;
        }
        const std::string name = engine::NameOf(typeid(T));
        engine::Console::Write(engine::ConsoleEntry::Warning,
                               fmt::format("No instance of {}, a temporary one is created.", name));
        T& made = scene.Root().AddChild("Temp Instance of " + name).template Add<T>();
        instance = &made;
        return made;
    }

    bool IsValid() const { return instance.Get() == this; }

    // Instance().Idle() makes sure that it exists.
    void Idle() const {}

    // For the derived class's own set-up.
    virtual void Init() {}

    void WhenCreated() override { RegisterInstance(); }
    void RegisterInstance() {
        T* const self = static_cast<T*>(this);
        if (instance && instance.Get() != self && &instance->GetScene() == &GetScene()) {
            engine::Console::Write(engine::ConsoleEntry::Error, "Destory for SingletonComponent");
            Destroy();
            return;
        }
        instance = self;
        GetScene().Loader().Preserve(Object());
        Guard<CodeFamily::Platform>(engine::NameOf(typeid(T)) + ".Init", [this] { Init(); });
    }

private:
    static inline engine::Handle<T> instance;
};

}  // namespace foundation
