#pragma once

#include "engine/scene/scene_object.h"
#include "ui/tabs/tab_types.h"

#include <vector>

namespace ui {

class TabSwiper;

// One page of a TabSwiper. Out of view it neither draws nor takes touches; it draws from OnWillLoad on, and
// takes touches from OnDidLoad on. For that it gives its object a Canvas and a GroupOpacity. An override
// calls the operation that it overrides.
class Tab : public engine::Component {
public:
    virtual ui::TabType TabType() const = 0;

    virtual void Initialize(TabSwiper& parentTabSwiper);
    virtual void UnInitialize() {}
    virtual void Refresh() {}
    // It is about to come into view.
    virtual void OnWillLoad();
    // It has settled in view. The result is that of the swiper's GoToTab.
    virtual engine::Task<bool> OnDidLoad();
    virtual void OnDidUnload();

    // For derived tabs; the swiper does not use it.
    bool IsVisible() const { return isVisible; }
    void SetIsVisible(bool yes) { isVisible = yes; }

protected:
    using LoadComponents = std::vector<engine::Handle<engine::Component>>;
    enum class Switch { Off, On };

    virtual void InitOnWillLoadComponents();
    virtual void InitOnDidLoadComponents();
    // A GroupOpacity lets touches through or not; other components are enabled or not.
    virtual void ToggleComponent(engine::Component& component, Switch active);

    // Those of the tab and of what is switched on below it, also while its page is hidden.
    template <typename T>
    void AddLoadComponents(LoadComponents& components) const {
        for (T* found : Object().AllBelow<T>()) {
            if (IsSwitchedOnInTab(found->Object())) components.emplace_back(found);
        }
    }

    engine::Handle<TabSwiper> parentTabSwiper;
    LoadComponents onWillLoadComponents, onDidLoadComponents;

private:
    bool IsSwitchedOnInTab(const engine::SceneObject& object) const;
    void ToggleComponents(LoadComponents components, Switch active);

    bool isVisible = false;
};

}  // namespace ui
