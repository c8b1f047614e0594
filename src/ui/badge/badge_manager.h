#pragma once

#include "engine/core/ordered_map.h"
#include "engine/scene/handle.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/enum_alt.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace ui {

class Badge;

// The game names their values; the names are part of the names of the badges' templates.
struct BadgeType : foundation::EnumAlt<BadgeType> {
    using EnumAlt::EnumAlt;
};
struct BadgeSize : foundation::EnumAlt<BadgeSize> {
    using EnumAlt::EnumAlt;
};

// Whether an entry outlasts a restart, once Save was called.
enum class SaveBadge { No, Yes };
// Whether a change calls Save.
enum class ExcuteSave { No, Yes };

struct BadgeNode {
    // From the root: "shop/daily".
    std::string route;
    BadgeNode* parent = nullptr;
    bool saveBadge = false;
    engine::OrderedMap<std::string, std::unique_ptr<BadgeNode>> children;

    std::string Key() const { return route.substr(route.rfind('/') + 1); }
};

// Keeps, for each type of badge, a tree of the new things that wait for the player, addressed by paths such
// as "shop/daily". A path with a blank segment leads nowhere. Badges show a change at UpdateAllBadges.
class BadgeManager : public foundation::Singleton<BadgeManager> {
public:
    // Replaces the entries by those that were saved.
    void Initialize() { Load(); }

    // A path that could not be stored, as one with a "|", is reported and left out.
    void AddBadge(BadgeType type, std::string_view path, SaveBadge saveBadge = SaveBadge::No,
                  ExcuteSave excuteSave = ExcuteSave::No);
    // With all below it, and those above that it leaves empty.
    void RemoveBadge(BadgeType type, std::string_view path, ExcuteSave excuteSave = ExcuteSave::No);
    // With all below it. The one above stays, and counts by itself when it is left empty.
    void ClearAllBadge(BadgeType type, std::string_view path, ExcuteSave excuteSave = ExcuteSave::No);
    bool HasBadge(BadgeType type, std::string_view path) { return Find(type, path) != nullptr; }
    // The entries without children at the path or below it.
    int GetLastNodesCount(BadgeType type, std::string_view path);

    void Save();
    // Forgets the entries and the badges.
    void Clear();

    void UpdateAllBadges();
    void AddToManagedBadgeList(Badge& badge);
    void RemoveFromManagedBadgeList(const Badge& badge);

private:
    void Load();
    BadgeNode& Root(BadgeType type);
    BadgeNode* Find(BadgeType type, std::string_view path);

    engine::OrderedMap<int, std::unique_ptr<BadgeNode>> rootBadgeNodes;
    std::vector<engine::Handle<Badge>> managedBadges;
};

}  // namespace ui
