#include "game/meta/shop/views/bonus_badge.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"

#include <map>

#include <fmt/format.h>

namespace game {

BonusBadgeTextType BonusBadge::GetBonusBadgeType(const StoreBundleInfo& bundleInfo) {
    return bundleInfo.bonusPercent >= 1 ? BonusBadgeTextType::Percent : bundleInfo.badgeTextType;
}

void BonusBadge::UpdateBadge(const StoreBundleInfo& bundleInfo) {
    const bool hasBadge = GetBonusBadgeType(bundleInfo) != BonusBadgeTextType::None;
    bonusBadgeRoot->SetActive(hasBadge);
    if (!hasBadge) return;
    SetDescription(bundleInfo);
    SetView(bundleInfo);
}

void BonusBadge::SetDescription(const StoreBundleInfo& bundleInfo) {
    bonusBadgeDescriptionRoot->SetActive(bundleInfo.IsValueBadge());
    bonusBadgePercentRoot->SetActive(GetBonusBadgeType(bundleInfo) == BonusBadgeTextType::Percent);
    if (!bundleInfo.IsValueBadge())
        return bonusBadgePercentText->SetText(fmt::format("{}%", bundleInfo.bonusPercent));
    const bool isPopular = bundleInfo.badgeTextType == BonusBadgeTextType::MostValue;
    bonusBadgeDescText->SetText(isPopular ? "<size=30>Most</size>\nPopular" : "Best\nValue");
}

void BonusBadge::SetView(const StoreBundleInfo& bundleInfo) {
    struct Look {
        const char* sprite;
        const char* material;
    };
    static const std::map<BundleBadgeSprite, Look> looks{
        {BundleBadgeSprite::Red, {"badge_red", "Display SDF - Outline-9d0002"}},
        {BundleBadgeSprite::Purple, {"badge_purple", "Display SDF - Outline-4b017a"}},
        {BundleBadgeSprite::Orange, {"badge_orange", "Display SDF - Outline-873700"}},
    };
    if (bundleInfo.badgeSprite == BundleBadgeSprite::None) return;
    const Look& look = looks.at(bundleInfo.badgeSprite);
    bundleBadgeImage->SetSprite(look.sprite);
    for (engine::TextLabel* label : {bonusBadgePercentText, bonusBadgeOffText, bonusBadgeDescText})
        label->SetFontMaterial(look.material);
}

void BonusBadge::Describe(engine::Fields& fields) {
    fields.Add("bonusBadgeRoot", bonusBadgeRoot)
        .Add("bundleBadgeImage", bundleBadgeImage)
        .Add("bonusBadgePercentRoot", bonusBadgePercentRoot)
        .Add("bonusBadgePercentText", bonusBadgePercentText)
        .Add("bonusBadgeOffText", bonusBadgeOffText)
        .Add("bonusBadgeDescriptionRoot", bonusBadgeDescriptionRoot)
        .Add("bonusBadgeDescText", bonusBadgeDescText);
}

}  // namespace game
