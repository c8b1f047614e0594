#pragma once

#include "game/meta/tutorials/dialogue/dialogue_object_root.h"

#include <functional>

namespace engine {
class Button;
class Curtain;
class GroupOpacity;
class LayoutRect;
}  // namespace engine

// The view roots of a page's tutorial. A tap on any of them leads on.

namespace game {
class ITutorialButtonHolder;
}

namespace game::page_tutorial {

// Lays its rectangle over another one.
class SizeFitter final : public engine::Component {
public:
    engine::LayoutRect& RectTr() const { return *Object().Rect(); }
    void FitTo(const engine::LayoutRect& target, engine::Vec2 offsetPos = {});
};

// The box with the sentence.
class TutorialObjectRoot final : public dialogue::DialogueObjectRoot {
public:
    void Init() override;
    // Only "true" shows the done button.
    void SetTutorial(const std::string& position, const std::string& sentence, const std::string& useDoneBtn);
    void Describe(engine::Fields& fields) override;

private:
    void ShowAnimation();

    engine::GroupOpacity* canvasGroup = nullptr;
    engine::Image* imageBackground = nullptr;
    engine::TextLabel* textSentence = nullptr;
    engine::SceneObject* fakeButton = nullptr;
};

// Dims the page but for a hole with a frame around it. These stand where the template has them, until a
// script fits them to a button.
class TutorialMaskObjectRoot final : public dialogue::DialogueObjectRoot {
public:
    void Init() override;
    // "ClickMainTab" lights the registered tab button, and a tap then presses it.
    engine::Task<> SetMask(std::string type);
    static engine::Task<> SetPause();

    void FitMaskTo(const engine::LayoutRect& rectTr, engine::Vec2 offsetPos);
    // Grows both frames by `pending`, and moves them up by `offset`.
    void SizeTo(float offset, engine::Vec2 pending);
    void FitMaskSizeOf(const engine::LayoutRect& rectTr, engine::Vec2 boundPending, float offset);
    void FitMaskSizeOf(const engine::LayoutRect& rectTr, engine::Vec2 offsetPos) {
        FitMaskTo(rectTr, offsetPos);
    }
    void MoveNextWhenClickWherever(bool isOn);

    void OnClick();
    void LateEachFrame() override { CutHole(); }
    void Describe(engine::Fields& fields) override;

    // Comes first when the mask is tapped.
    std::function<void()> clickEvent;

private:
    static void CompletePlayingTween(const ITutorialButtonHolder& tutorialButtonHolder);

    engine::Task<> SetMaskOnMainTab();
    void ShowFrames(bool isShown);
    void CutHole();

    engine::Image* image = nullptr;  // unseen; it also takes the taps that pass the hole
    SizeFitter* unmaskSizeFitter = nullptr;
    SizeFitter* boundSizeFitter = nullptr;
    engine::Curtain* curtain = nullptr;
    engine::SceneObject* clickAnywhereText = nullptr;
};

// A hand over the hole of a mask.
class TutorialHandObjectRoot final : public dialogue::DialogueObjectRoot {
public:
    void Init() override;
    // "FocusOnTabMask" is the left hand, "FocusOnSideMask" the right one.
    void SetHand(const std::string& type, const std::string& direction);
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* imageLeftHand = nullptr;
    engine::Image* imageRightHand = nullptr;
    SizeFitter* pivot = nullptr;
    engine::LayoutRect* unmasktransform = nullptr;
    TutorialMaskObjectRoot* maskObjectRoot = nullptr;
};

}  // namespace game::page_tutorial
