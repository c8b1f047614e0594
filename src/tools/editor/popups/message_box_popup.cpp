/*
 * Fills the box's texts and hands the caller a task that ends once the box is gone. Both buttons
 * and any other way of closing go through Answer, which stores what was given and then closes.
 */
#include "tools/editor/popups/message_box_popup.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"

namespace tools {
namespace {

// Holds a share of the answer, because the box that wrote it no longer exists when it is read.
engine::Task<DialogAnswer> AnswerOf(engine::Handle<MessageBoxPopup> box,
                                    std::shared_ptr<DialogAnswer> answer) {
    co_await engine::WaitUntil([&] { return !box; });
    co_return *answer;
}

}  // namespace

engine::Task<DialogAnswer> MessageBoxPopup::Show(const Dialog& dialog) {
    title->SetText(dialog.title);
    message->SetText(dialog.message);
    okButtonText->SetText(dialog.ok);
    cancelButtonText->SetText(dialog.cancel);
    cancelButton->SetActive(!engine::Trim(dialog.cancel).empty());
    return AnswerOf(this, answer);
}

void MessageBoxPopup::Answer(DialogAnswer given) {
    *answer = given;
    // Named by its base: the override here would call Answer again, with Dismissed, without end.
    LevelEditorPopup::ClosePopup();
}

void MessageBoxPopup::Describe(engine::Fields& fields) {
    LevelEditorPopup::Describe(fields);
    fields.Add("title", title)
        .Add("message", message)
        .Add("okButtonText", okButtonText)
        .Add("cancelButtonText", cancelButtonText)
        .Add("cancelButton", cancelButton)
        .Operation("OnClickOk", [this] { OnClickOk(); })
        .Operation("OnClickCancel", [this] { OnClickCancel(); });
}

}  // namespace tools
