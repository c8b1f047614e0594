#pragma once

#include "engine/scene/component.h"

namespace engine {
class TextField;
class TextLabel;
}  // namespace engine

namespace tools {

class PlayRecordView final : public engine::Component {
public:
    void OnClickStartRecord();
    void OnClickStopRecord();

    void WhenCreated() override;
    void WhenEnabled() override { Refresh(); }
    void Describe(engine::Fields& fields) override;

private:
    void Refresh();

    engine::TextField* sheetName = nullptr;
    engine::TextLabel* status = nullptr;
};

}  // namespace tools
