#pragma once

#include "engine/scene/handle.h"
#include "game/meta/tutorials/dialogue/dialogue_object_root.h"

#include <optional>
#include <vector>

namespace engine {
class SpriteDrawer;
}

// The view roots that show pictures. What a token cuts short stops where it is.

namespace game::dialogue {

class BackgroundRoot final : public DialogueObjectRoot {
public:
    void Init() override;
    engine::Task<> LoadImage(std::string spriteName);
    engine::Task<> ShowBackground(engine::CancellationToken token);
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* imageBackground = nullptr;
    engine::Image* imgaeCurtain = nullptr;
};

class CharacterRoot final : public DialogueObjectRoot {
public:
    void Init() override;
    void SetCharacter(const std::string& spriteName);
    engine::Task<> ShowCharacter(engine::CancellationToken token);
    engine::Task<> HideCharacter(engine::CancellationToken token);
    bool IsDisabledOrHidden() const;
    std::optional<std::string> GetCurrentCharacterName() const;
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* imageCharacter = nullptr;
};

class CurtainRoot final : public DialogueObjectRoot {
public:
    void Init() override { SetCurtain(false); }
    void SetCurtain(bool isOn);
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* imageCurtain = nullptr;
    engine::SpriteDrawer* spriteCurtain = nullptr;
};

// The hand and the masks stand on a row of slots across the screen: 1 is its left edge, 4 its middle.
class HandRoot final : public DialogueObjectRoot {
public:
    static constexpr const char* TweenID = "Dialogue_Hand_Ani";

    void Init() override;
    // It taps on one slot, and moves from the first to the last of several.
    void SetHand(const std::string& value);
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* imageHand = nullptr;
};

class MaskRoot final : public DialogueObjectRoot {
public:
    void Init() override;
    // One of that template on each slot.
    engine::Task<> SetMask(std::string path, std::string value);

private:
    std::vector<engine::Handle<engine::SceneObject>> maskObjects;
};

}  // namespace game::dialogue
