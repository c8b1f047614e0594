#pragma once

#include "tools/editor/inspector/global_setting_editor_ui.h"

namespace tools {

// The sections that every level has.

// The file: folder, author, description, number, and its buttons.
class OverviewComponent final : public GlobalSettingEditorUI {
public:
    int GetIndex() const override { return 1; }
    // A description has three lines at most.
    static std::string Truncate(const std::string& text);

private:
    void DrawEditorUI() override;
    void OnClickNew() const;
    void OnClickReset() const;
    void OnClickGo() const;
    void OnClickOpen() const;
    void OnClickSetAuthor() const;

    int typedIndex = 0, firstOfAuthor = 0, lastOfAuthor = 0;
};

class ResizeComponent final : public GlobalSettingEditorUI {
public:
    int GetIndex() const override { return 2; }

private:
    void DrawEditorUI() override;
    void OnClickResize() const;
    void OnClickQuickResize(int option) const;
};

// Moves and missions.
class ClearInfoComponent final : public GlobalSettingEditorUI {
public:
    int GetIndex() const override { return 3; }

private:
    void DrawEditorUI() override;
};

}  // namespace tools
