#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"
#include "tools/panel/view_creator.h"

#include <optional>

namespace engine {
class CanvasScaler;
class ToggleGroup;
}  // namespace engine

namespace tools {

class TinkerdeckTabView;

// Tabs that were added under the same key go together.
using RemoveKey = std::optional<std::string>;
enum class TabState { Off, On };

// The testers' panel: a bar of tabs above the view of the chosen one.
class TinkerdeckObject final : public engine::Component {
public:
    struct CheatViewInfo {
        RemoveKey removeKey;
        engine::SceneObject* view;
        TinkerdeckTabView* tab;
    };

    bool IsOpen() const;
    void OnGestureAccepted();
    void OnClickClose();

    void Initialize();
    void AddTinkerdeckView(const ITinkerdeckViewCreator& creator, RemoveKey removeKey, TabState state);
    void RemoveTinkerdeckView(const RemoveKey& removeKey);
    void RemoveTinkerdeckView(CheatViewInfo info);

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

    std::shared_ptr<const ITinkerdeckInitializer> Initializer;

private:
    void SelectFirstTab();

    engine::SceneObject* canvas = nullptr;
    engine::CanvasScaler* scaler = nullptr;
    engine::ToggleGroup* toggleGroup = nullptr;
    engine::SceneObject* viewParent = nullptr;
    std::vector<CheatViewInfo> cheatViewInfos;
    bool isInitialized = false;
    std::vector<engine::Subscription> gestures;
};

}  // namespace tools
