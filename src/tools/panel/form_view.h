#pragma once

#include "engine/scene/component.h"
#include "tools/panel/form.h"

namespace tools {

// A tab of the testers' panel whose template is nothing but a ToolColumn: it adds its own controls, once.
class FormView : public engine::Component {
public:
    void WhenCreated() override { DrawControls(Body()); }
    void WhenEnabled() override { Body().Redraw(); }

protected:
    virtual void DrawControls(const Form& form) = 0;
    Form Body() const;

    // For a control whose value others show too.
    template <typename T>
    Bound<T> Stored(std::function<T()> read, std::function<void(T)> write) const {
        return {std::move(read), [this, write = std::move(write)](T value) {
                    write(value);
                    Body().Redraw();
                }};
    }
};

}  // namespace tools
