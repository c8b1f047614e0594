/*
 * Shows or hides a marker by the number of entries that the manager counts under the badge's
 * paths. New paths, creation and the manager's own calls all lead to UpdateBadge, which counts,
 * shows the result and starts loading a visual if one is needed. The visual arrives later, so
 * LoadVisual shows the count once more.
 */
#include "ui/badge/badge.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "ui/badge/resources_load_helper.h"

#include <fmt/format.h>

namespace ui {

using namespace engine;

void Badge::SetBadgePath(BadgeType newType, BadgeSize newSize, BadgeLook look,
                         std::vector<std::string> newPaths) {
    type = newType;
    size = newSize;
    isShownCount = look == BadgeLook::Count;
    paths = std::move(newPaths);
    UpdateBadge();
}

void Badge::Clear() {
    paths.clear();
    UpdateBadge();
}

int Badge::Count() const {
    int count = 0;
    // Paths are counted one by one, so an entry below two of them counts twice.
    for (const std::string& path : paths)
        count += BadgeManager::Instance().GetLastNodesCount(type, path);
    return count;
}

void Badge::UpdateBadge() {
    // Paths set too early are only kept; WhenCreated shows them later.
    if (!Exists()) return;
    const int count = Count();
    ShowCount(count);
    // IsDone prevents a second load while one is running. After a load that found nothing, the
    // next update tries again.
    if (count > 0 && !badgeNode && loading.IsDone()) loading = LoadVisual();
}

void Badge::ShowCount(int count) {
    if (badgeNode) badgeNode->SetActive(count > 0);
    if (!numText) return;
    numText->Object().SetActive(isShownCount);
    if (isShownCount) numText->SetText(std::to_string(count));
}

// No routine: a badge is often given its paths while its screen is hidden.
Task<> Badge::LoadVisual() {
    const auto visual = co_await ResourcesLoadHelper::LoadAsync<TemplateAsset>(
        fmt::format("Badges/{0}_{1}", type.ToString(), size.ToString()));
    if (!visual) co_return;
    badgeNode = visual->Instantiate(Object());
    numText = badgeNode ? badgeNode->GetBelow<TextLabel>() : nullptr;
    // Counted afresh, as paths or entries may have changed during the wait.
    ShowCount(Count());
}

void Badge::WhenCreated() {
    registered = this;
    UpdateBadge();
    BadgeManager::Instance().AddToManagedBadgeList(*this);
}

void Badge::WhenEnabled() {
    if (!registered) Badge::WhenCreated();
}

void Badge::WhenDestroyed() {
    loading = {};
    BadgeManager::Instance().RemoveFromManagedBadgeList(*this);
}

void Badge::Describe(Fields& fields) {
    fields.Add("badgeNode", badgeNode).Add("numText", numText);
}

}  // namespace ui
