#pragma once

#include "engine/graphics/sprite.h"
#include "engine/motion/curve.h"
#include "foundation/scene/singleton_component.h"

#include <string>

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace ui {

enum class MessageType {
    LivesAreFull,
    MustOpenLevel,
    GoToTheHome,
    ThreeCharactersNeeded,
    InvalidName,
    InvalidDescription,
    NetworkIsUnstable,
    NameChangedSuccess,
    RequiredLevelLimit,
    AlreadyHasJoinedTeam,
    TeamIsFull,
    InfiniteBooster,
    PiggyBank,
    Expired,
};

enum class MessagePos { Center, CenterLow, Bottom };

// Shows a short text in a bubble, or a picture, above all popups: it pops up, rises a little and fades, and
// takes no touches. A new one takes the place of the last. The program makes it from the template
// "ToastLayer".
//
//     ToastMessageSystem::Instance().ShowMessage(MessageType::MustOpenLevel, "12");
class ToastMessageSystem final : public foundation::SingletonComponent<ToastMessageSystem> {
public:
    // The sub-message fills the {0} of the type's text. `endPosY` is the height to which it rises.
    void ShowMessage(MessageType type, const std::string& subMessage = "",
                     MessagePos posType = MessagePos::Center, float scaleValue = 1);
    void ShowMessage(MessageType type, float endPosY, const std::string& subMessage = "",
                     MessagePos posType = MessagePos::Center, float scaleValue = 1);
    void ShowMessage(const std::string& message, MessagePos posType = MessagePos::Center,
                     float scaleValue = 1);
    void ShowMessage(const std::string& message, float endPosY, MessagePos posType = MessagePos::Center,
                     float scaleValue = 1);
    void ShowMessage(engine::SpriteRef messageSprite, MessagePos posType = MessagePos::Center,
                     float scaleValue = 1);
    void ShowMessage(engine::SpriteRef messageSprite, float endPosY, MessagePos posType = MessagePos::Center,
                     float scaleValue = 1);

    void Init() override { HideElements(); }
    void Describe(engine::Fields& fields) override;

private:
    static float GetDefaultEndPosY(MessagePos posType);
    static void InitPos(engine::LayoutRect& rect, MessagePos posType, float endPosY);
    void FitBubble();
    void ShowMessageTween(engine::SceneObject& element, MessagePos posType, float endPosY, float scaleValue);
    void HideElements();

    engine::Image* messageImage = nullptr;
    engine::TextLabel* messageText = nullptr;
    engine::SceneObject* bubble = nullptr;  // around the text
    engine::Curve curve;
};

}  // namespace ui
