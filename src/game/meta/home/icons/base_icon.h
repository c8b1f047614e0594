#pragma once

#include "engine/scene/component.h"
#include "ui/screen/any_value.h"

#include <string>

namespace game {

// An icon in one of the home's two columns, which decide where and whether it stands. A tap opens its popup.
class BaseIcon : public engine::Component {
public:
    virtual std::string PopupName() const = 0;
    virtual ui::AnyValue PopupOpenParam() const { return {}; }
    // The smallest stands highest.
    virtual int Priority() const = 0;
    virtual bool CanShow() const = 0;

    // At least once a second while it can show.
    virtual void Redraw() {}
    virtual void Initialize() {}
    virtual void UnInitialize() {}
    // When the home has shown all that was due; also while the icon is hidden.
    virtual engine::Task<> ProcessAfterMainFlow() { return {}; }

    // Gives what the popup was closed with.
    virtual engine::Task<ui::AnyValue> ShowPopup();
    // See PopupFollowUp.
    virtual engine::Task<> ProcessAfterClosePopup(ui::AnyValue closeParam);
    // A grant may change which icons show.
    static bool NeedToArrangeTotalIcons(const ui::AnyValue& closeParam);

    void SetActive(bool isActive);
    void SetPosition(float x, float y);
};

// An icon that shows what its event has collected in the last level.
class IIconToAnim {
public:
    virtual ~IIconToAnim() = default;
    virtual bool CanAnimIcon() const = 0;
    virtual engine::Task<> AnimIcon() = 0;
};

}  // namespace game
