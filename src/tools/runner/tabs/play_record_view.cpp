#include "tools/runner/tabs/play_record_view.h"

#include "engine/core/clock.h"
#include "engine/core/encoding/utf8.h"
#include "engine/device/device.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/text_field.h"
#include "foundation/extensions/date_text.h"
#include "tools/runner/runs/play_record_manager.h"

namespace tools {

void PlayRecordView::OnClickStartRecord() {
    if (engine::Trim(sheetName->Text()).empty()) return status->SetText("The sheet needs a name.");
    PlayRecordManager::Instance().StartRecord(sheetName->Text());
    Refresh();
}

void PlayRecordView::OnClickStopRecord() {
    PlayRecordManager::Instance().StopRecord();
    Refresh();
}

void PlayRecordView::WhenCreated() {
    std::string product = engine::Device::Facts().productName;
    std::erase(product, ' ');
    sheetName->SetText(product + ":" + foundation::ToText(engine::Clock::Now(), "yyyy-MM-dd"));
}

void PlayRecordView::Refresh() {
    const bool isRecording = PlayRecordManager::Instance().IsActive();
    sheetName->SetInteractable(!isRecording);
    status->SetText(isRecording ? "Recording: each level that ends becomes a row." : "Not recording.");
}

void PlayRecordView::Describe(engine::Fields& fields) {
    fields.Add("sheetName", sheetName)
        .Add("status", status)
        .Operation("OnClickStartRecord", [this] { OnClickStartRecord(); })
        .Operation("OnClickStopRecord", [this] { OnClickStopRecord(); });
}

}  // namespace tools
