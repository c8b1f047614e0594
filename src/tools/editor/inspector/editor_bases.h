/*
 * Gives a game abstract editors to derive from, each tied to one kind of setting or mission by its
 * index. The plain classes fix the index on construction, while the component gets it afterwards
 * through Initialize.
 */
#pragma once

#include "board/model/rules/global_setting.h"
#include "board/model/rules/mission.h"
#include "engine/scene/component.h"

// For a game whose settings or missions need an editor of their own beside the sections. This one has none.
namespace tools {

class GlobalSettingEditor {
public:
    explicit GlobalSettingEditor(board::GlobalSettingIndex index) : index(index) {}
    // Virtual, so that a derived editor can be deleted through a pointer to this base.
    virtual ~GlobalSettingEditor() = default;

    board::GlobalSettingIndex Index() const { return index; }
    virtual void DrawEditorUI() = 0;
    // Optional, unlike the drawing: by default it ignores board and setting.
    virtual void OnInitialize(board::GameController&, board::GlobalSetting&) {}

private:
    board::GlobalSettingIndex index;
};

class MissionEditor {
public:
    explicit MissionEditor(board::MissionIndex index) : index(index) {}
    virtual ~MissionEditor() = default;

    board::MissionIndex Index() const { return index; }
    virtual void DrawEditorInspector() = 0;

private:
    board::MissionIndex index;
};

class MissionEditorUI : public engine::Component {
public:
    void Initialize(board::MissionIndex edited) { index = edited; }
    board::MissionIndex Index() const { return index; }
    virtual void DrawEditorUI() = 0;

private:
    // Stays NONE until Initialize is called.
    board::MissionIndex index = board::MissionIndex::NONE;
};

}  // namespace tools
