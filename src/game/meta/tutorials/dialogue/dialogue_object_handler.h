#pragma once

#include "game/meta/tutorials/dialogue/dialogue_object_root.h"

#include <stdexcept>
#include <string>
#include <vector>

namespace game::dialogue {

// What a script plays on: view roots of several kinds, each with a name.
class IDialogueObjectHandler {
public:
    virtual ~IDialogueObjectHandler() = default;

    // When a script starts, and when it has ended in any way.
    virtual void Init() = 0;
    virtual void Release() = 0;

    // An empty value stands for the default name. None when there is no root of that name and kind.
    template <typename Root>
    Root* GetObjectRoot(const std::string& value, const std::string& defaultName) {
        const engine::SceneObject* const object = FindRootObject(value.empty() ? defaultName : value);
        return object ? object->Get<Root>() : nullptr;
    }
    // The same for a command, which fails without it.
    template <typename Root>
    Root& RequireObjectRoot(const std::string& value, const std::string& defaultName) {
        if (Root* const root = GetObjectRoot<Root>(value, defaultName)) return *root;
        throw std::runtime_error("there is no view root " + (value.empty() ? defaultName : value) +
                                 " for it");
    }
    template <typename... Roots>
    void InitObjectRoots() {
        (Tell<Roots>(&DialogueObjectRoot::Init), ...);
    }
    template <typename... Roots>
    void SleepObjectRoots() {
        (Tell<Roots>(&DialogueObjectRoot::Sleep), ...);
    }

protected:
    virtual engine::SceneObject* FindRootObject(const std::string& name) = 0;
    virtual std::vector<DialogueObjectRoot*> ObjectRoots() = 0;

private:
    template <typename Root>
    void Tell(void (DialogueObjectRoot::*operation)()) {
        for (DialogueObjectRoot* root : ObjectRoots()) {
            if (dynamic_cast<Root*>(root)) (root->*operation)();
        }
    }
};

// One whose roots are the children of its child "SafeArea". Those that are switched off take no part.
class DialogueStage : public engine::Component, public IDialogueObjectHandler {
public:
    void Init() override {
        Object().SetActive(true);
        InitObjectRoots<DialogueObjectRoot>();
    }
    void Release() override { InitObjectRoots<DialogueObjectRoot>(); }

protected:
    engine::SceneObject* FindRootObject(const std::string& name) override {
        return Object().Find("SafeArea/" + name);
    }
    std::vector<DialogueObjectRoot*> ObjectRoots() override {
        return Object().AllBelow<DialogueObjectRoot>(engine::Search::Active);
    }
};

}  // namespace game::dialogue
