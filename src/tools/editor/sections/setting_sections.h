#pragma once

#include "tools/editor/inspector/global_setting_editor_ui.h"

namespace board {
class Entity;
}

namespace tools {

// The sections of the settings that this game has.

// The scores that the stars take.
class ScoreComponent final : public SettingSection<board::GlobalSettingIndex::SCORE, 4> {
    void DrawEditorUI() override;
};

class DifficultyComponent final : public SettingSection<board::GlobalSettingIndex::DIFFICULTY, 5> {
    void DrawEditorUI() override;
};

// When creators drop one special kind. Folded while nothing on the board would.
class SpawnPieceComponent final : public SettingSection<board::GlobalSettingIndex::SPAWN_PIECE, 7> {
    void DrawEditorUI() override;
    void DrawRows();
    bool CanCreate(const board::Entity& spawned) const;
};

// How often each colour falls.
class ColorComponent final : public SettingSection<board::GlobalSettingIndex::NORMAL_PIECE, 9> {
    void DrawEditorUI() override;
};

}  // namespace tools
