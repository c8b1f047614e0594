#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/geometry.h"
#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "ui/screen/any_value.h"

#include <optional>
#include <string>

namespace game {

// A small bubble that pops up at a tapped row, above the canvas that it stands on, and goes after two
// seconds. With a `blocker` (a template of UIBlocker), a press anywhere else closes it and reaches nothing.
// Its object is switched off while it is hidden.
class HoverBubble : public engine::Component {
public:
    // In the world; without one, it shows where it was.
    using Position = std::optional<engine::Vec3>;

    void Show(Position position = {});
    void ShowWithData(Position position, ui::AnyValue newData);
    void Hide();

    const ui::AnyValue& Data() const { return data; }
    // With the data, when a button calls the operation "OnClickBubble".
    engine::Subscription OnClickBubble(std::function<void(const ui::AnyValue&)> listener) {
        return clickListeners.Add(std::move(listener));
    }

    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    void Init(Position position);
    void DoAppear();
    void DoDisappear();
    engine::Sequence PunchAndFade(float strength, float opacity);
    void OnClickBubbleInternal();

    engine::SceneObject* scaleRoot = nullptr;
    engine::GroupOpacity* canvasGroup = nullptr;
    engine::Canvas* canvas = nullptr;
    std::string blocker;
    // From the position that it is shown at.
    engine::Vec3 shift;

    ui::AnyValue data;
    engine::Listeners<const ui::AnyValue&> clickListeners;
    engine::Tween motion;
};

}  // namespace game
