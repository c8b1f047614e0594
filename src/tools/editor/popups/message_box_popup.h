#pragma once

#include "tools/editor/popups/editor_popup.h"

#include <string>

namespace engine {
class TextLabel;
}

namespace tools {

// Dismissed: by the back key or by another popup. That is no answer, so nothing may be thrown away for it.
enum class DialogAnswer { Dismissed, Ok, Cancel };

struct Dialog {
    std::string title, message;
    std::string ok = "ok";
    std::string cancel = "";  // blank for no such button
};

class MessageBoxPopup final : public LevelEditorPopup {
public:
    // The box stays when nobody waits for it.
    engine::Task<DialogAnswer> Show(const Dialog& dialog);
    void OnClickOk() { Answer(DialogAnswer::Ok); }
    void OnClickCancel() { Answer(DialogAnswer::Cancel); }
    void ClosePopup() override { Answer(DialogAnswer::Dismissed); }

    void Describe(engine::Fields& fields) override;

private:
    void Answer(DialogAnswer given);

    engine::TextLabel* title = nullptr;
    engine::TextLabel* message = nullptr;
    engine::TextLabel* okButtonText = nullptr;
    engine::TextLabel* cancelButtonText = nullptr;
    engine::SceneObject* cancelButton = nullptr;
    std::shared_ptr<DialogAnswer> answer = std::make_shared<DialogAnswer>();
};

}  // namespace tools
