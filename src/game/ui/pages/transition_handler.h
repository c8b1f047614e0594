#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"

#include <map>
#include <string>
#include <vector>

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// What the player looks at while the page changes: pictures of special pieces, and a text whose dots count.
class TransitionHandler : public engine::Component {
public:
    static constexpr const char* TextAnimationKey = "Transition_Text_Ani";

    // For the player's next level, counted from 1.
    virtual void Show(int level);
    // Stops the text of every screen.
    virtual void Close();

    void Describe(engine::Fields& fields) override;

protected:
    // One for each picture slot, in their order.
    using SpriteNames = std::vector<std::string>;

    virtual void Init();
    // With none the template's own pictures stay.
    virtual SpriteNames GetSpriteNames(int level) = 0;
    virtual void SetImage(const SpriteNames& spriteNames);
    virtual void ShowTextAnimation(engine::TextLabel& text);

private:
    std::vector<engine::Image*> images;
    engine::TextLabel* textLoading = nullptr;
};

// Has pictures for the levels that introduce something. For any other it takes those of one of them, not the
// same twice in a row.
class TransitionByLevel : public TransitionHandler {
protected:
    using Rows = std::map<int, SpriteNames>;

    explicit TransitionByLevel(Rows rows) : rows(std::move(rows)) {}
    SpriteNames GetSpriteNames(int level) override;

private:
    const Rows rows;
    int prevIndex = -1;
};

// A title, a group of cubes, and the piece that they make.
class TransitionBooster final : public TransitionByLevel {
public:
    TransitionBooster();
};

// A title, two pieces, and what they make together.
class TransitionCombine final : public TransitionByLevel {
public:
    TransitionCombine();
};

class TransitionTripleRocket final : public TransitionHandler {
protected:
    SpriteNames GetSpriteNames(int) override { return {}; }
};

// The first of a run. It stands still.
class TransitionSplash final : public TransitionHandler {
public:
    void Show(int) override { Init(); }
    void Close() override {}

protected:
    SpriteNames GetSpriteNames(int) override { return {}; }
};

}  // namespace game
