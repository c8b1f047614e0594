#pragma once

#include "resources/pool/recycler.h"

#include <string>

namespace engine {
class TextLabel;
}

namespace game {

// A short message that pops in, drifts upwards and goes back to its pool.
class ToastMessageAnim final : public resources::Recycler {
public:
    // A feature with a look or a time of its own names another template.
    static ToastMessageAnim* Show(std::string message, engine::SceneObject& parent,
                                  const std::string& itemName = "ToastMessageAnim");

    void Init(std::string message);
    engine::Task<> ShowAsync();
    void Abandon();

    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* scaleRoot = nullptr;
    engine::TextLabel* messageText = nullptr;
    float duration = 1;
};

}  // namespace game
