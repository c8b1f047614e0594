#pragma once

#include "engine/scene/component.h"

namespace ui {

class ICurtainClickListener {
public:
    virtual ~ICurtainClickListener() = default;
    virtual void OnClickCurtain() = 0;
};

// On the curtain behind a popup, whose button calls OnClickCurtain and makes no sound. It asks its parent or
// that one's parent what a click means; where neither listens, the top popup closes.
class PopupCurtainHolder final : public engine::Component {
public:
    void OnClickCurtain();

    void WhenStarted() override;
    void Describe(engine::Fields& fields) override;

private:
    ICurtainClickListener* listener = nullptr;
};

}  // namespace ui
