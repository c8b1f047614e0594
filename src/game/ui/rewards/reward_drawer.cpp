/*
 * Turns one reward into a picture, an amount and a position. Init draws the icon, then SetTextArea
 * picks either a ribbon or one of three plain labels, and SetPos raises the icon where the amount
 * needs room below it. The choices rest on a few small predicates about the item, its type and the
 * requested modes, which the text and position steps share so that they agree. Drawers are reused
 * for other rewards, so parts are switched off as well as on.
 */
#include "game/ui/rewards/reward_drawer.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "resources/cache/sprite_cache_helper.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

// What changes with the ribbon's colour: the front sprite, the font material of the amount and the
// tint of the back.
struct RibbonLook {
    const char* sprite;
    const char* material;
    Color back;
};

constexpr RibbonLook blueRibbon{
    "ribbon_blue_reward", "Display SDF - Outline-083fa5", {0, 56 / 255.f, 151 / 255.f}};
constexpr RibbonLook redRibbon{
    "ribbon_red_reward", "Display SDF - Outline-9c0003", {141 / 255.f, 10 / 255.f, 10 / 255.f}};

bool IsLifeOrCoin(const RewardInfo& reward) {
    return reward.itemId == ItemId::Heart || reward.itemId == ItemId::InfiniteHeart ||
           reward.itemId == ItemId::Coin;
}

// Such a heart has its amount above the icon and without an "x". One from the inbox is treated
// like an ordinary item.
bool IsHeartForTheBar(const RewardInfo& reward) {
    return reward.itemId == ItemId::Heart && !reward.isInbox;
}

// With NoTextWhenCount1 a count of 2 shows and a count of 1 or 0 does not.
bool ShowsCount(const RewardInfo& reward, RewardDrawer::TextType textType) {
    using enum RewardDrawer::TextType;
    return textType == ShowAllCount || (textType == NoTextWhenCount1 && reward.count >= 2);
}

void ShowInOwnSize(Image& image, std::string_view sprite) {
    image.SetSprite(resources::SpriteCacheHelper::Get(sprite));
    // The cache only logs what it lacks; asked by name, the image warns of it.
    if (!image.Shown()) image.SetSprite(sprite);
    // Comes last, as the size is that of whichever sprite was set above.
    image.UseSpriteSize();
}

}  // namespace

void RewardDrawer::Init(const RewardInfo& rewardInfo, TextType textType, RibbonType ribbonType,
                        GlowType glowType, float offsetWhenCenter) {
    reward = rewardInfo;
    if (rewardInfo.type == RewardType::ETC) return;
    DrawSprite(rewardInfo);
    // Set either way, since the drawer may have shown an infinite heart before.
    goHeartInfinityMark->SetActive(rewardInfo.itemId == ItemId::InfiniteHeart);
    SetTextArea(rewardInfo, textType, ribbonType);
    if (goGlow) goGlow->SetActive(glowType == GlowType::Show);
    SetPos(rewardInfo, textType, ribbonType, offsetWhenCenter);
}

void RewardDrawer::SetActive(bool isActive) {
    Object().SetActive(isActive);
}

SceneObject& RewardDrawer::CachedTransform() const {
    return root->Object();
}

void RewardDrawer::DrawSprite(const RewardInfo& rewardInfo) {
    // An item without a picture is then reported by its name.
    ShowInOwnSize(*rewardImage,
                  rewardInfo.spriteName.empty() ? "reward_" + rewardInfo.itemId : rewardInfo.spriteName);
}

bool RewardDrawer::CanShowRibbon(const RewardInfo& rewardInfo, RibbonType ribbonType) {
    return ribbonType == RibbonType::All ||
           (ribbonType == RibbonType::OnlyTimerReward && rewardInfo.type == RewardType::TIME);
}

// Coins belong here whatever the ribbon mode. Timed rewards do so only when ribbons are off, for
// otherwise their time stands on the ribbon.
bool RewardDrawer::IsBottomCenter(const RewardInfo& rewardInfo, RibbonType ribbonType) {
    return rewardInfo.itemId == ItemId::Coin ||
           (ribbonType == RibbonType::None && rewardInfo.type == RewardType::TIME);
}

void RewardDrawer::SetTextArea(const RewardInfo& rewardInfo, TextType textType, RibbonType ribbonType) {
    const bool hasRibbon = CanShowRibbon(rewardInfo, ribbonType);
    ribbonBackImage->Object().SetActive(hasRibbon);
    ribbonFrontImage->Object().SetActive(hasRibbon);
    goNoRibbon->SetActive(!hasRibbon);
    if (hasRibbon) return SetTextAreaWithRibbon(rewardInfo, textType);
    SetTextAreaWithoutRibbon(rewardInfo, textType, ribbonType);
}

void RewardDrawer::SetTextAreaWithRibbon(const RewardInfo& rewardInfo, TextType textType) {
    const RibbonLook& look = IsLifeOrCoin(rewardInfo) ? blueRibbon : redRibbon;
    // A timed booster gets the red ribbon with the infinity mark. A timed infinite heart gets the
    // blue one without it, as its icon already carries a mark of its own.
    const bool hasMark = !IsLifeOrCoin(rewardInfo) && rewardInfo.type == RewardType::TIME;
    withInfinityMark.object->SetActive(hasMark);
    withoutInfinityMark.object->SetActive(!hasMark);
    TextLabel& text = *(hasMark ? withInfinityMark : withoutInfinityMark).text;
    text.SetText(AmountOf(rewardInfo, textType));
    text.SetFontMaterial(look.material);
    ribbonBackImage->SetTint(look.back);
    ShowInOwnSize(*ribbonFrontImage, look.sprite);
}

void RewardDrawer::SetTextAreaWithoutRibbon(const RewardInfo& rewardInfo, TextType textType,
                                            RibbonType ribbonType) {
    // The order decides: a heart for the bar goes on top before the other rule is asked, coins and
    // timed rewards without ribbons go below the middle, and the rest, inbox hearts among them, go
    // to the lower right.
    TextLabel* const used = IsHeartForTheBar(rewardInfo)             ? textTopCenter
                            : IsBottomCenter(rewardInfo, ribbonType) ? textBottomCenter
                                                                     : textBottomRight;
    // All three are visited, so that a label left on by an earlier reward goes off.
    for (TextLabel* text : {textTopCenter, textBottomCenter, textBottomRight})
        text->Object().SetActive(text == used && ShowsCount(rewardInfo, textType));
    used->SetText(AmountOf(rewardInfo, textType));
}

std::string RewardDrawer::AmountOf(const RewardInfo& rewardInfo, TextType textType) {
    // For timed rewards the count is a length in minutes, not a number of items.
    return rewardInfo.type == RewardType::TIME ? GetTimeString(rewardInfo, textType)
                                               : GetCountString(rewardInfo, textType);
}

std::string RewardDrawer::GetCountString(const RewardInfo& rewardInfo, TextType textType) {
    if (!ShowsCount(rewardInfo, textType)) return "";
    // A booster with a count of 3 reads "x3", while 500 coins read "500".
    const bool isPlain = rewardInfo.itemId == ItemId::Coin || IsHeartForTheBar(rewardInfo);
    return fmt::format("{}{}", isPlain ? "" : "x", rewardInfo.count);
}

std::string RewardDrawer::GetTimeString(const RewardInfo& rewardInfo, TextType textType) {
    if (textType == TextType::NoText) return "";
    // 90 becomes "1h 30m", 120 becomes "2h" and 45 becomes "45m". Whole hours leave before the
    // minutes are written, so 0 reads "0h".
    const int hours = rewardInfo.count / 60;
    const int minutes = rewardInfo.count % 60;
    if (minutes < 1) return fmt::format("{}h", hours);
    return hours > 0 ? fmt::format("{}h {}m", hours, minutes) : fmt::format("{}m", minutes);
}

void RewardDrawer::SetPos(const RewardInfo& rewardInfo, TextType textType, RibbonType ribbonType,
                          float offsetWhenCenter) {
    // Coins with their amount shown sit at the offset, 15 by default, and with NoText at 0. An
    // amount at the top or the lower right leaves the icon at 0 too.
    const bool isRaised = CanShowRibbon(rewardInfo, ribbonType) ||
                          (IsBottomCenter(rewardInfo, ribbonType) && textType != TextType::NoText);
    // Set outright rather than added, so repeated calls to Init do not push the icon further up.
    root->SetAnchoredPosition({0, isRaised ? offsetWhenCenter : 0});
}

void RewardDrawer::Describe(Fields& fields) {
    fields.Add("root", root)
        .Add("rewardImage", rewardImage)
        .Add("goGlow", goGlow)
        .Add("goHeartInfinityMark", goHeartInfinityMark)
        .Add("ribbonBackImage", ribbonBackImage)
        .Add("ribbonFrontImage", ribbonFrontImage)
        .Add("goWithInfinityMark", withInfinityMark.object)
        .Add("textWithInfinityMark", withInfinityMark.text)
        .Add("goWithoutInfinityMark", withoutInfinityMark.object)
        .Add("textWithoutInfinityMark", withoutInfinityMark.text)
        .Add("goNoRibbon", goNoRibbon)
        .Add("textTopCenter", textTopCenter)
        .Add("textBottomCenter", textBottomCenter)
        .Add("textBottomRight", textBottomRight);
}

}  // namespace game
