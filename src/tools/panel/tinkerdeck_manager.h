#pragma once

#include "foundation/diagnostics/singleton.h"
#include "tools/panel/tinkerdeck_object.h"

#include <functional>

namespace tools {

// The way to the testers' panel, which exists once the profile has its level and the cheats are on. Without
// it, whatever needs it warns and does nothing.
class TinkerdeckManager : public foundation::Singleton<TinkerdeckManager> {
public:
    using Callback = std::function<void(TinkerdeckObject&)>;

    static void CreateTinkerdeckManager();
    void DoCreateTinkerdeckManager();
    // Called at once when the panel is there.
    void RegisterOnCreateTinkerdeckObject(Callback afterCreateEvent);

    std::shared_ptr<const ITinkerdeckInitializer> Initializer() const;
    void SetInitializer(std::shared_ptr<const ITinkerdeckInitializer> initializer);

    bool IsActive() const { return panel && panel->IsOpen(); }
    bool HasTinkerdeck() const;

    void AddTinkerdeckView(const ITinkerdeckViewCreator& creator, RemoveKey removeKey = {},
                           TabState state = TabState::Off);
    void RemoveTinkerdeckView(const RemoveKey& removeKey);
    void OpenTinkerdeck();
    void CloseTinkerdeck();
    [[deprecated("OpenTinkerdeck")]] void OnGestureAccepted() { OpenTinkerdeck(); }
    [[deprecated("CloseTinkerdeck")]] void OnClickClose() { CloseTinkerdeck(); }
    void ActivateGestureDetector(bool activate);

private:
    engine::Handle<TinkerdeckObject> panel;
    std::shared_ptr<const ITinkerdeckInitializer> tempInitializer;
    std::vector<Callback> onCreateTinkerdeckObject;
    engine::Subscription awaitingProfile;
};

}  // namespace tools
