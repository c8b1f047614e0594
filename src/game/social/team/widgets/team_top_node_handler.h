/*
 * Declares a row of three tab buttons and the interface through which a parent learns of clicks.
 * Enabling goes back to the Join tab without a call to the listener.
 */
#pragma once

#include "engine/scene/component.h"

namespace game {
class GroupButton;
}

namespace game::troupel {

enum class TabIndex { Join, Search, Create };

class ITeamTopNodeListener {
public:
    virtual ~ITeamTopNodeListener() = default;
    virtual void OnClickTab(TabIndex index) = 0;
};

// The buttons Join, Search and Create.
class TeamTopNodeHandler final : public engine::Component {
public:
    void SetCurrentTab(TabIndex index);
    void OnClickTab(TabIndex index);

    void WhenCreated() override;
    void WhenEnabled() override { SetCurrentTab(TabIndex::Join); }
    void Describe(engine::Fields& fields) override;

private:
    GroupButton& GetButton(TabIndex index) const;

    // All three must be bound before WhenCreated, which dereferences them.
    GroupButton *joinButton = nullptr, *searchButton = nullptr, *createButton = nullptr;
    // Null until the first SetCurrentTab.
    GroupButton* current = nullptr;
};

}  // namespace game::troupel
