#pragma once

#include "engine/ui/scroll_view.h"

#include <string>

namespace tools {

// Drags its content only while a key is held: otherwise a drag paints.
class ActiveKeyScrollRect final : public engine::ScrollView {
public:
    bool IsKeyHeld() const;

    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnWheel(const engine::PointerEvent& event) override;
    void Describe(engine::Fields& fields) override;

private:
    std::string activeKey = "Left Shift";
};

}  // namespace tools
