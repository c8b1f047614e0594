/*
 * Draws the controls that start and stop the recording of played levels into a sheet. The view
 * holds just the name and whether it was found blank; whether a recording runs is asked of
 * PlayRecordManager. Each click redraws the body, so the field and the status follow.
 */
#include "tools/runner/tabs/play_record_view.h"

#include "engine/core/clock.h"
#include "engine/core/encoding/utf8.h"
#include "engine/device/device.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/text_field.h"
#include "foundation/extensions/date_text.h"
#include "tools/runner/runs/play_record_manager.h"

namespace tools {

void PlayRecordView::DrawControls(const Form& form) {
    std::string product = engine::Device::Facts().productName;
    std::erase(product, ' ');
    // Proposes a name anew at each drawing: a device called "My Phone" gives "MyPhone:" and the
    // day.
    sheetName = product + ":" + foundation::ToText(engine::Clock::Now(), "yyyy-MM-dd");

    engine::SceneObject& field = form.Row("Sheet name").Text("Field", Typed(sheetName));
    Form(field).OnRedraw([&sheet = *field.Get<engine::TextField>()] {
        // The name is handed over at Start, so it can't be edited during a recording.
        sheet.SetInteractable(!PlayRecordManager::Instance().IsActive());
    });
    const Form buttons = form.Row();
    buttons.Button("Start", [this] { OnClickStartRecord(); });
    buttons.Button("Stop", [this] { OnClickStopRecord(); });
    form.Note("Status", [this] { return Status(); });
}

std::string PlayRecordView::Status() const {
    // Goes before the recording state, until Stop or a Start with a name clears it.
    if (isNameMissing) return "The sheet needs a name.";
    return PlayRecordManager::Instance().IsActive() ? "Recording: each level that ends becomes a row."
                                                    : "Not recording.";
}

void PlayRecordView::OnClickStartRecord() {
    // Trimmed for the test only; the name is passed on as typed.
    isNameMissing = engine::Trim(sheetName).empty();
    if (!isNameMissing) PlayRecordManager::Instance().StartRecord(sheetName);
    Body().Redraw();
}

void PlayRecordView::OnClickStopRecord() {
    isNameMissing = false;
    PlayRecordManager::Instance().StopRecord();
    Body().Redraw();
}

}  // namespace tools
