#pragma once

#include "engine/motion/tween.h"
#include "resources/pool/recycler.h"

#include <chrono>
#include <string>

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game::troupel {

// The paper of a bubble, and its arrow.
class MessageBox final : public engine::Component {
public:
    void SetBoxWidth(float width);

    void Describe(engine::Fields& fields) override;

private:
    engine::Image* boxImage = nullptr;
    engine::Image* arrowImage = nullptr;
};

// A message that pops in, stays for a while and goes back to its pool.
class MessageBoxAnim final : public resources::Recycler {
public:
    // The daily one shows the inbox.
    enum class Kind { Plain, Daily };

    // At that height above the middle of the screen.
    static void Show(std::string message, std::chrono::milliseconds stay, float offset = 0,
                     Kind kind = Kind::Plain);

    void Init(std::string message, Kind kind);
    engine::Task<> ShowAsync();

    void Describe(engine::Fields& fields) override;

private:
    engine::Sequence PunchAndFade(float strength, float opacity);

    engine::GroupOpacity* canvasGroup = nullptr;
    engine::SceneObject* scaleRoot = nullptr;
    engine::TextLabel* messageText = nullptr;
    engine::SceneObject* inboxIcon = nullptr;
    std::chrono::milliseconds duration{};
};

}  // namespace game::troupel
