/*
 * Tells the testers' panel which tabs it has and how it is scaled, through two small interfaces.
 * An initializer hands out shared, read-only creators, and each creator answers with a title and a
 * template name; no view is built here. The creators below hold no state, so one may be asked
 * again and again or shared by several owners.
 */
#pragma once

#include "engine/graphics/geometry.h"

#include <memory>
#include <string>
#include <vector>

namespace tools {

// What makes a tab of the testers' panel.
class ITinkerdeckViewCreator {
public:
    virtual ~ITinkerdeckViewCreator() = default;

    virtual std::string GetTabTitle() const = 0;
    // Kept apart from the title, since the two differ: the tab "Cheat" uses the template
    // "CheatView".
    virtual std::string GetTemplateName() const = 0;
};

// The tabs that the panel has by itself, and its measures.
class ITinkerdeckInitializer {
public:
    using Creators = std::vector<std::shared_ptr<const ITinkerdeckViewCreator>>;

    virtual ~ITinkerdeckInitializer() = default;

    virtual Creators TinkerdeckViewCreators() const = 0;
    virtual engine::Vec2 ReferenceScale() const = 0;
};

class DefaultTinkerdeckInitializer final : public ITinkerdeckInitializer {
public:
    Creators TinkerdeckViewCreators() const override;
    engine::Vec2 ReferenceScale() const override { return {720, 720}; }
};

class CheatViewCreator final : public ITinkerdeckViewCreator {
public:
    std::string GetTabTitle() const override { return "Cheat"; }
    std::string GetTemplateName() const override { return "CheatView"; }
};

class SolverViewCreator final : public ITinkerdeckViewCreator {
public:
    std::string GetTabTitle() const override { return "Solver"; }
    std::string GetTemplateName() const override { return "SolverView"; }
};

class PlayRecordViewCreator final : public ITinkerdeckViewCreator {
public:
    std::string GetTabTitle() const override { return "PlayRecord"; }
    std::string GetTemplateName() const override { return "PlayRecordView"; }
};

}  // namespace tools
