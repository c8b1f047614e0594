/*
 * Shows one message at a time, as text in a bubble or as a picture. The overloads that take a type
 * look up its text or sprite, those without a height fill in a default, and both kinds end in
 * ShowMessageTween, which plays the animation. Text is set and the bubble fitted before that. The
 * two elements are reused, so each showing first stops the last animation and resets scale,
 * opacity and place.
 */
#include "ui/toast/toast_message_system.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "foundation/extensions/format.h"
#include "resources/cache/sprite_cache_helper.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace ui {

using namespace engine;

namespace {

// Shared by all messages, so that a new one can find and stop the last.
constexpr const char* toastTweenId = "message";
constexpr float toastRise = 25;

const std::map<MessageType, std::string> messageTextDict{
    {MessageType::LivesAreFull, "Your lives are full"},
    {MessageType::MustOpenLevel, "It will open at level {0}"},
    {MessageType::GoToTheHome, "Go to the home page and get your reward!"},
    {MessageType::ThreeCharactersNeeded, "At least three characters needed!"},
    {MessageType::InvalidName, "Invalid name. Please type another one."},
    {MessageType::InvalidDescription, "Invalid description. Please type another one."},
    {MessageType::NetworkIsUnstable, "Network is unstable. Please try after a while."},
    {MessageType::NameChangedSuccess, "Name changed successfully"},
    {MessageType::RequiredLevelLimit, "You have to reach level {0} to increase required level limit."},
    {MessageType::AlreadyHasJoinedTeam, "This user already joined another clan."},
    {MessageType::TeamIsFull, "This clan is full"},
    {MessageType::PiggyBank, "You need more coins!"},
    {MessageType::Expired, "This offer has expired!"},
};
// Asked only when a type has no text above. A type in neither map shows nothing.
const std::map<MessageType, std::string> messageImageDict{
    {MessageType::InfiniteBooster, "txt_readytoasttxt"}};

}  // namespace

void ToastMessageSystem::ShowMessage(MessageType type, const std::string& subMessage, MessagePos posType,
                                     float scaleValue) {
    ShowMessage(type, GetDefaultEndPosY(posType), subMessage, posType, scaleValue);
}

void ToastMessageSystem::ShowMessage(MessageType type, float endPosY, const std::string& subMessage,
                                     MessagePos posType, float scaleValue) {
    if (const auto text = messageTextDict.find(type); text != messageTextDict.end()) {
        const std::string& pattern = text->second;
        // Without a sub-message the pattern is shown as it stands, unformatted.
        ShowMessage(subMessage.empty() ? pattern : foundation::Format(pattern, subMessage), endPosY, posType,
                    scaleValue);
    } else if (const auto image = messageImageDict.find(type); image != messageImageDict.end()) {
        ShowMessage(resources::SpriteCacheHelper::Get(image->second), endPosY, posType, scaleValue);
    }
}

void ToastMessageSystem::ShowMessage(const std::string& message, MessagePos posType, float scaleValue) {
    ShowMessage(message, GetDefaultEndPosY(posType), posType, scaleValue);
}

void ToastMessageSystem::ShowMessage(const std::string& message, float endPosY, MessagePos posType,
                                     float scaleValue) {
    if (!messageText || !bubble) return;
    messageText->SetText(message);
    FitBubble();
    ShowMessageTween(*bubble, posType, endPosY, scaleValue);
}

void ToastMessageSystem::ShowMessage(SpriteRef messageSprite, MessagePos posType, float scaleValue) {
    ShowMessage(std::move(messageSprite), GetDefaultEndPosY(posType), posType, scaleValue);
}

void ToastMessageSystem::ShowMessage(SpriteRef messageSprite, float endPosY, MessagePos posType,
                                     float scaleValue) {
    if (!messageImage) return;
    messageImage->SetSprite(std::move(messageSprite));
    // Sprites differ in size, and the one picture is used for them all.
    messageImage->UseSpriteSize();
    ShowMessageTween(messageImage->Object(), posType, endPosY, scaleValue);
}

float ToastMessageSystem::GetDefaultEndPosY(MessagePos posType) {
    if (posType == MessagePos::CenterLow) return -200;
    return posType == MessagePos::Bottom ? 20 : 0;
}

void ToastMessageSystem::InitPos(LayoutRect& rect, MessagePos posType, float endPosY) {
    // At the bottom the height counts from the lower edge of the parent, otherwise from its
    // middle, which is why the defaults differ in scale.
    const Vec2 anchor{0.5f, posType == MessagePos::Bottom ? 0 : 0.5f};
    rect.SetAnchors(anchor);
    rect.SetPivot(anchor);
    // Starts below the goal: for the bottom default of 20, at 20 - 25 = -5.
    rect.SetAnchoredPosition({0, endPosY - toastRise});
}

// Sizes the text first and the bubble around it. Both must exist, which ShowMessage has checked.
void ToastMessageSystem::FitBubble() {
    constexpr float widestText = 560;
    constexpr Vec2 margin{80, 44};
    // Rounded up, so that a fraction lost doesn't break the line: 300.2 becomes 301. Longer text
    // wraps at 560.
    float width = std::min(std::ceil(messageText->PreferredWidth()), widestText);
    const float height = messageText->PreferredHeight(width);
    // Lines of like lengths, so that no last word stands alone.
    while (width > widestText / 2 && messageText->PreferredHeight(width - 10) == height)
        width -= 10;
    messageText->Object().Rect()->SetSize({width, height});
    // Text of 400 by 60 gets a bubble of 480 by 104.
    bubble->Rect()->SetSize(Vec2{width, height} + margin);
}

void ToastMessageSystem::ShowMessageTween(SceneObject& element, MessagePos posType, float endPosY,
                                          float scaleValue) {
    // Must come before the element is shown again, or the old sequence would go on fading it and
    // then hide it.
    Tweens::Kill(toastTweenId);
    HideElements();

    element.SetActive(true);
    element.SetLocalScale(0);
    // The bubble and the picture must each carry a GroupOpacity and a rectangle.
    auto& opacity = *element.Get<GroupOpacity>();
    // The last message may have left it faded to 0.
    opacity.SetOpacity(1);
    InitPos(*element.Rect(), posType, endPosY);
    Sequence toast;
    // The steps follow one another: 0.1 s to grow, 0.8 to rise along the curve, 0.2 to rest and
    // 0.5 to fade, 1.6 s together.
    toast.Append(ScaleTo(element, scaleValue, 0.1).SetEase(Ease::OutSine))
        .Append(MoveAnchored(*element.Rect(), Axis::Y, endPosY, 0.8).SetEase(Easing(curve)))
        .AppendInterval(0.2)
        .Append(FadeTo(opacity, 0, 0.5).SetEase(Ease::OutSine))
        .SetId(toastTweenId)
        .SetTarget(element)
        .OnComplete([&element] { element.SetActive(false); });
}

// Either element may be absent from the template.
void ToastMessageSystem::HideElements() {
    if (messageImage) messageImage->Object().SetActive(false);
    if (bubble) bubble->SetActive(false);
}

void ToastMessageSystem::Describe(Fields& fields) {
    fields.Add("messageImage", messageImage).Add("messageText", messageText).Add("bubble", bubble);
    // Each key is [time, value, slope].
    fields.Set<std::vector<Vec3>>("curve", [this](const std::vector<Vec3>& given) {
        std::vector<Curve::Key> keys;
        // The one slope fills both last places of a key: [0.5, 1, 0] becomes {0.5, 1, 0, 0}.
        for (const Vec3& key : given)
            keys.push_back({key.x, key.y, key.z, key.z});
        curve = Curve(std::move(keys));
    });
}

}  // namespace ui
