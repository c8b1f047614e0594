#include "engine/ui/image.h"

#include "engine/graphics/display.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/components.h"
#include "scene_fixture.h"

#include <SDL.h>
#include <gmock/gmock.h>

namespace engine {
namespace {

class ImageTest : public SceneTest {
protected:
    bool ShowsSomething() {
        const Display display = Display::InMemory(9, 16);
        scene.SetScreen({9, 16});
        Painter painter(display.Renderer(), display.Picture());
        scene.Draw(painter);
        return static_cast<const std::uint32_t*>(display.Picture()->pixels)[0] != 0;
    }
};

TEST_F(ImageTest, ShowsNothingForAMissingSpriteUntilItGetsAnother) {
    SceneObject& object = root.AddChild("Icon");
    object.Add<LayoutRect>().Fill();
    auto& image = object.Add<Image>();
    EXPECT_TRUE(ShowsSomething());
    image.SetSprite("lost");
    EXPECT_FALSE(ShowsSomething());
    image.SetSprite(MakeSprite("dot", Texture::FromAlpha(1, 1, {255})));
    EXPECT_TRUE(ShowsSomething());
    image.SetSprite(SpriteRef());
    EXPECT_FALSE(ShowsSomething());
}

TEST_F(ImageTest, AMissingSpriteIsAProblemOfItsTemplate) {
    RegisterUiComponents();
    assets.templates.Add("Icon", R"({"Image": {"sprite": "lost"}})");
    assets.templates.Create("Icon", root);
    EXPECT_THAT(assets.templates.Problems(), testing::ElementsAre(testing::HasSubstr("\"lost\"")));
}

}  // namespace
}  // namespace engine
