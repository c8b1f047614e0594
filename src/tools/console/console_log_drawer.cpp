/*
 * Fills a pooled row with one log entry and builds its line of text from index, type, time and
 * title. Create takes the row from the pool and Abandon sends it back, so whatever an earlier use
 * left in it has to be overwritten in between.
 */
#include "tools/console/console_log_drawer.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/extensions/date_text.h"
#include "resources/pool/pool.h"

#include <fmt/format.h>

namespace tools {

static std::string_view MarkerOf(ConsoleLogger::CustomLogType type) {
    using enum ConsoleLogger::CustomLogType;
    switch (type) {
        case Warning:
            return "<color=yellow>(Warning)</color> ";
        case Error:
            return "<color=orange>(Error)</color> ";
        case Assert:
            return "<color=red>(Assert)</color> ";
        case Exception:
            return "<color=red>(Exception)</color> ";
        // Plain lines and entries without a known type get no marker. The others end in a space,
        // which sets them off from the time.
        default:
            return "";
    }
}

ConsoleLogDrawer& ConsoleLogDrawer::Create(ConsoleLogger::SharedInfo info, engine::SceneObject& parent,
                                           IDetailLogHandler& handler, int index) {
    ConsoleLogDrawer& row = *resources::Pool::GetItem<ConsoleLogDrawer>("ConsoleLogDrawer", &parent);
    // Index and handler come before Initialize, because the title it builds already contains the
    // index.
    row.index = index;
    row.detailLogHandler = &handler;
    row.Initialize(std::move(info));
    return row;
}

void ConsoleLogDrawer::Initialize(ConsoleLogger::SharedInfo info) {
    myInfo = std::move(info);
    // GetTitleText reads myInfo, so the entry has to be stored first.
    logText->SetText(GetTitleText());
    Object().SetLocalScale(1);
}

void ConsoleLogDrawer::Abandon() {
    resources::Pool::AbandonImmediate(Object());
}

std::string ConsoleLogDrawer::GetTitleText() const {
    // A plain entry at index 3 reads "(3) [09:05:07] Ready".
    return fmt::format("({0}) {1}[{2}] {3}", index, MarkerOf(myInfo->Type),
                       foundation::ToText(myInfo->LogTime, "hh:mm:ss"), myInfo->Title);
}

void ConsoleLogDrawer::Describe(engine::Fields& fields) {
    fields.Add("logText", logText).Operation("ShowMyInfo", [this] { ShowMyInfo(); });
}

}  // namespace tools
