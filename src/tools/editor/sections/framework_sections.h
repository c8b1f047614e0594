#pragma once

#include "tools/editor/inspector/global_setting_editor_ui.h"

namespace board {
class CameraDetailParameter;
class Entity;
}  // namespace board

namespace tools {

// The sections of settings that the board framework has and this game doesn't use.

// What mystery pieces turn into.
class MysteryComponent final : public SettingSection<board::GlobalSettingIndex::MYSTERY, 6> {
    void DrawEditorUI() override;
    Bound<int> WeightOf(const board::Entity& entity) const;
};

class BossComponent final : public SettingSection<board::GlobalSettingIndex::BOSS, 7> {
    void DrawEditorUI() override;
};

class TimeBombComponent final : public SettingSection<board::GlobalSettingIndex::TIME_BOMB, 8> {
    void DrawEditorUI() override;
};

// The areas that the camera goes through, each with missions of its own.
class CameraComponent final : public SettingSection<board::GlobalSettingIndex::CAMERA, 10> {
    void DrawEditorUI() override;
    void AddCameraDrawer(size_t place);
    // For one end of an area's columns or rows.
    Bound<int> EditEnd(int& end, int& initialEnd, std::function<int(int)> limit) const;
    void OnClickAddCamera();
    void Move(size_t place, size_t to);
    void Remove(size_t place);
    void OnAreasEdited();
    void RefreshCameraBorder() const;
    std::vector<board::CameraDetailParameter>& Areas() const;
};

// What the permanent spreaders throw.
class PieceSpreaderComponent final : public SettingSection<board::GlobalSettingIndex::PIECE_SPREADER, 11> {
    void DrawEditorUI() override;
    void DrawLists();
    void DrawColors();
    // Puts a changed copy in the setting: the entity that it had may be one of the game's templates.
    board::Entity& Take(const board::Entity& entity) const;
};

}  // namespace tools
