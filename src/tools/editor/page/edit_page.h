#pragma once

#include "tools/hot_keys/hot_key_binding.h"
#include "ui/page/page_handler.h"

#include <string>

namespace tools {

class EditDesk;

// The editor inside the game: the desk without sections, on the levels of the data set in force. Its test
// play is a real one on the play page, which comes back here when the level is lost.
class EditPage final : public ui::PageHandler, public IHotKeyOwner {
public:
    static constexpr const char* Name = "EditPage";

    // In the main scene.
    static void StartPage();

    EditDesk& Desk() const { return *desk; }
    // To that set's folder, or to the one that a test play was started from.
    void LoadNewDataSet(const std::string& set);
    void SetDatasetByPath() const;
    engine::Task<> Play();
    engine::Task<> EscapeToMainPage();

    HotKeyBindings HotKeys() override;
    void OnWillEnter(const ui::AnyValue&) override;
    void Describe(engine::Fields& fields) override;

private:
    void AddDeveloperStrip();
    engine::Task<> OnClickNextSet();
    engine::Task<> OpenDesignersEditor();

    EditDesk* desk = nullptr;
    engine::SceneObject* strip = nullptr;
    bool changeDatasetOnPlayTest = false;
};

// For a game that starts in the main scene, without the splash: the editor page in place of its first one.
class PlaySceneLoadHelper {
public:
    static void OpenEditPage() { EditPage::StartPage(); }
};

}  // namespace tools
