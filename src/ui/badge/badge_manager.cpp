/*
 * Keeps pending entries in one tree for each badge type and counts the leaves under a path. Each
 * segment of a path is a child's key on the way down from a root, which has no route or parent and
 * is not an entry itself. Changes touch only the trees; badges follow at UpdateAllBadges and the
 * preferences at Save. Stored entries must be loaded before the first Save, because Save deletes
 * the stored routes of types that have none in memory.
 */
#include "ui/badge/badge_manager.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/parse_number.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/debugger.h"
#include "ui/badge/badge.h"

#include <algorithm>

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace ui {

using namespace engine;

namespace {

constexpr const char* savedTypesKey = "badgeSavedKeys";
constexpr char savedSeparator = '|';
// The trees are walked by recursion, and stored routes may be damaged.
constexpr size_t mostSegments = 64;

std::string RoutesKey(int type) {
    return fmt::format("badgePath_{}", type);
}

std::vector<int> SavedTypes() {
    std::vector<int> types;
    const std::string saved = Preferences::Current().GetString(savedTypesKey);
    for (const std::string_view piece : Split(saved, savedSeparator)) {
        // Pieces that are not numbers are skipped; the other types still load.
        if (const auto type = ParseNumber(Trim(piece))) types.push_back(*type);
    }
    return types;
}

// None when one of them is blank.
std::vector<std::string_view> SegmentsOf(std::string_view path) {
    std::vector<std::string_view> segments = Split(path, '/');
    if (std::ranges::any_of(segments, [](std::string_view segment) { return Trim(segment).empty(); }))
        return {};
    return segments;
}

// An entry with children is counted through them and not by itself. With "shop/daily" and
// "shop/gift", "shop" has 2 leaves; "shop/daily" is its own single leaf.
std::vector<const BadgeNode*> LeavesOf(const BadgeNode& node) {
    if (node.children.empty()) return {&node};
    std::vector<const BadgeNode*> leaves;
    for (const auto& [key, child] : node.children)
        std::ranges::copy(LeavesOf(*child), std::back_inserter(leaves));
    return leaves;
}

std::string SavedRoutesOf(const BadgeNode& root) {
    const std::vector<const BadgeNode*> leaves = LeavesOf(root);
    std::string text;
    for (const BadgeNode* leaf : leaves) {
        // An empty root is its own leaf, but it is never marked for saving, so its text stays
        // empty.
        if (!leaf->saveBadge) continue;
        text += leaf->route;
        // When the last leaf is not a saved one, the text ends in a separator. Loading then meets
        // a blank route, which AddBadge ignores.
        if (leaf != leaves.back()) text += savedSeparator;
    }
    return text;
}

// Gives the parent.
BadgeNode* Detach(const BadgeNode& node) {
    // Erasing destroys the node, so its parent is read first. A root has no parent and must not be
    // passed.
    BadgeNode* const parent = node.parent;
    parent->children.erase(node.Key());
    return parent;
}

}  // namespace

BadgeNode& BadgeManager::Root(BadgeType type) {
    std::unique_ptr<BadgeNode>& root = rootBadgeNodes[static_cast<int>(type)];
    if (!root) root = std::make_unique<BadgeNode>();
    return *root;
}

BadgeNode* BadgeManager::Find(BadgeType type, std::string_view path) {
    BadgeNode* node = &Root(type);
    for (const std::string_view segment : SegmentsOf(path)) {
        const auto child = node->children.find(segment);
        if (child == node->children.end()) return nullptr;
        node = child->second.get();
    }
    // A blank path never gets past the root, which is told from an entry by its missing parent.
    return node->parent ? node : nullptr;
}

void BadgeManager::AddBadge(BadgeType type, std::string_view path, SaveBadge saveBadge,
                            ExcuteSave excuteSave) {
    const std::vector<std::string_view> segments = SegmentsOf(path);
    if (segments.empty()) return;
    if (path.find(savedSeparator) != path.npos || segments.size() > mostSegments) {
        return foundation::Debugger::Error(fmt::format(
            "The badge path \"{:.100}\" has a \"|\" or more than {} segments", path, mostSegments));
    }
    BadgeNode* node = &Root(type);
    for (const std::string_view segment : segments) {
        const std::string key(segment);
        std::unique_ptr<BadgeNode>& child = node->children[key];
        if (!child) {
            child = std::make_unique<BadgeNode>();
            // For "shop/daily" the first step gives the route "shop" and the second "shop/daily".
            // Children of the root get no leading slash.
            child->route = node->parent ? node->route + '/' + key : key;
            child->parent = node;
        }
        node = child.get();
    }
    // Only the last node takes the flag; those on the way keep theirs. Adding an existing path
    // again changes nothing else.
    node->saveBadge = saveBadge == SaveBadge::Yes;
    if (excuteSave == ExcuteSave::Yes) Save();
}

void BadgeManager::RemoveBadge(BadgeType type, std::string_view path, ExcuteSave excuteSave) {
    BadgeNode* node = Find(type, path);
    if (!node) return;
    // Emptying the node first lets the loop start with it and climb. Removing "shop/daily/gift"
    // also takes "shop/daily" when nothing else is in it, but stops at "shop" while that has
    // another child.
    node->children.clear();
    while (node->parent && node->children.empty())
        node = Detach(*node);
    if (excuteSave == ExcuteSave::Yes) Save();
}

void BadgeManager::ClearAllBadge(BadgeType type, std::string_view path, ExcuteSave excuteSave) {
    const BadgeNode* node = Find(type, path);
    if (!node) return;
    Detach(*node);
    if (excuteSave == ExcuteSave::Yes) Save();
}

int BadgeManager::GetLastNodesCount(BadgeType type, std::string_view path) {
    const BadgeNode* node = Find(type, path);
    return node ? static_cast<int>(LeavesOf(*node).size()) : 0;
}

void BadgeManager::Save() {
    Preferences& preferences = Preferences::Current();
    // The old list must be read before it is overwritten below. Types still in it after the loop
    // have nothing to store and lose their key: if 1 and 2 were stored and only 2 has routes now,
    // the key of 1 goes.
    std::vector<int> oldTypes = SavedTypes(), newTypes;
    for (const auto& [type, root] : rootBadgeNodes) {
        std::string routes = SavedRoutesOf(*root);
        if (routes.empty()) continue;
        preferences.SetString(RoutesKey(type), std::move(routes));
        newTypes.push_back(type);
        std::erase(oldTypes, type);
    }
    if (!newTypes.empty()) preferences.SetString(savedTypesKey, fmt::format("{}", fmt::join(newTypes, "|")));
    for (const int type : oldTypes)
        preferences.DeleteKey(RoutesKey(type));
    preferences.Save();
}

void BadgeManager::Load() {
    for (const auto& [type, root] : rootBadgeNodes)
        root->children.clear();
    for (const int type : SavedTypes()) {
        const std::string routes = Preferences::Current().GetString(RoutesKey(type));
        // AddBadge does not save by default, so loading never writes to the preferences that it
        // reads. Its limits hold for stored routes as well.
        for (const std::string_view route : Split(routes, savedSeparator))
            AddBadge(BadgeType(type), route, SaveBadge::Yes);
    }
}

void BadgeManager::Clear() {
    // What the preferences hold is untouched, so Initialize can bring the saved entries back.
    rootBadgeNodes.clear();
    managedBadges.clear();
}

void BadgeManager::UpdateAllBadges() {
    // A copy: showing a badge calls hooks, which may make and destroy others.
    for (const Handle<Badge>& badge : std::vector(managedBadges)) {
        if (badge) badge->UpdateBadge();
    }
}

void BadgeManager::AddToManagedBadgeList(Badge& badge) {
    // Keeps a badge that registers again from being listed twice.
    RemoveFromManagedBadgeList(badge);
    managedBadges.emplace_back(badge);
}

void BadgeManager::RemoveFromManagedBadgeList(const Badge& badge) {
    // Empty handles are swept out along the way.
    std::erase_if(managedBadges,
                  [&badge](const Handle<Badge>& managed) { return !managed || managed.Get() == &badge; });
}

}  // namespace ui
