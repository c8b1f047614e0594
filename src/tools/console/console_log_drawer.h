/*
 * Declares a row of the log list and the interface through which it asks for its entry to be shown
 * in full. The row knows its owner only by that interface, so it does not depend on the view.
 */
#pragma once

#include "engine/scene/component.h"
#include "tools/console/console_logger.h"

namespace engine {
class TextLabel;
}

namespace tools {

class IDetailLogHandler {
public:
    virtual ~IDetailLogHandler() = default;
    virtual void DrawDetailLog(const ConsoleLogger::LogInfo& info) = 0;
};

// A row of the log tab.
class ConsoleLogDrawer final : public engine::Component {
public:
    // The handler gives the row back before it goes itself.
    static ConsoleLogDrawer& Create(ConsoleLogger::SharedInfo info, engine::SceneObject& parent,
                                    IDetailLogHandler& handler, int index);
    void Initialize(ConsoleLogger::SharedInfo info);
    void Abandon();

    int Index() const { return index; }
    std::string GetTitleText() const;
    // Valid only after Create, which sets both the handler and the entry.
    void ShowMyInfo() { detailLogHandler->DrawDetailLog(*myInfo); }

    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* logText = nullptr;
    // Not owned; it must outlive the row's use.
    IDetailLogHandler* detailLogHandler = nullptr;
    int index = 0;
    // Shared ownership keeps the entry readable after the logger has dropped it.
    ConsoleLogger::SharedInfo myInfo;
};

}  // namespace tools
