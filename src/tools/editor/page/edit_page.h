#pragma once

#include "tools/hot_keys/hot_key_binding.h"
#include "ui/page/page_handler.h"

#include <string>

namespace tools {

class EditDesk;
class EditPage;

// The developer's strip at the top of the page.
class EditPageCheatView final : public engine::Component {
public:
    void AddControls(EditPage& page);
    // Shows the data set in force, and has the page open its first level.
    void RefreshDataSetText() const;

private:
    engine::Task<> OnClickNextSet();

    EditPage* editPage = nullptr;
};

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
    engine::Task<> OpenDesignersEditor();
    // Whether the gesture opens the testers' panel, where the solver is.
    static void ActiveSolver(bool active);

    HotKeyBindings HotKeys() override;
    void OnWillEnter(const ui::AnyValue&) override;
    void Describe(engine::Fields& fields) override;

private:
    EditDesk* desk = nullptr;
    EditPageCheatView* strip = nullptr;
    bool changeDatasetOnPlayTest = false;
};

// For a game that starts in the main scene, without the splash: the editor page in place of its first one.
class PlaySceneLoadHelper {
public:
    static void OpenEditPage() { EditPage::StartPage(); }
};

}  // namespace tools
