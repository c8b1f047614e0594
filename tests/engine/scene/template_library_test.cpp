#include "engine/scene/template_library.h"

#include "engine/scene/components.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "scene_fixture.h"
#include "support/folders.h"

#include <fstream>

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

enum class Taste { Sweet, Salty };

class Cake : public Component {
public:
    SpriteDrawer* topping = nullptr;
    SceneObject* plate = nullptr;
    std::vector<SceneObject*> candles;
    float height = 1;
    Taste taste = Taste::Sweet;
    int slices = 0;
    bool wasComplete = false;

    void Cut() { ++slices; }
    void WhenCreated() override { wasComplete = topping != nullptr; }
    void Describe(Fields& fields) override {
        fields.Add("topping", topping)
            .Add("plate", plate)
            .Add("candles", candles)
            .Add("height", height)
            .Choice("taste", taste, {{"sweet", Taste::Sweet}, {"salty", Taste::Salty}})
            .Operation("Cut", [this] { Cut(); });
    }
};

class TemplateTest : public SceneTest {
protected:
    TemplateTest() {
        RegisterSceneComponents();
        RegisterComponent<Cake>("Cake");
        auto cherry = std::make_shared<Sprite>();
        cherry->name = "cherry";
        assets.sprites.Add(cherry);
    }
};

constexpr const char* cake = R"({
    "Cake": {"topping": "Cherry", "plate": ".", "candles": ["A", "Candles/B"], "height": 2.5, "taste": "salty"},
    "position": [10, 20], "scale": 0.5,
    "children": [
        {"name": "Cherry", "SpriteDrawer": {"sprite": "cherry", "sortingLayer": "Game"}},
        {"name": "Candles", "active": false, "children": [{"name": "A"}, {"name": "B"}]}
    ]})";

TEST_F(TemplateTest, BuildsTheTreeAndBindsReferencesByName) {
    assets.templates.Add("Cake", cake);
    SceneObject* made = assets.templates.Create("Cake", root);
    ASSERT_TRUE(made);
    const Cake& component = *made->Get<Cake>();
    EXPECT_EQ(made->LocalPosition(), Vec3(10, 20));
    EXPECT_EQ(component.topping, made->Find("Cherry")->Get<SpriteDrawer>());
    EXPECT_EQ(component.topping->Shown()->name, "cherry");
    EXPECT_EQ(component.plate, made);
    EXPECT_THAT(component.candles, ElementsAre(made->Find("Candles/A"), made->Find("Candles/B")));
    EXPECT_EQ(component.height, 2.5f);
    EXPECT_EQ(component.taste, Taste::Salty);
    EXPECT_TRUE(component.wasComplete);
    EXPECT_FALSE(made->Find("Candles/A")->IsActive());
    EXPECT_THAT(assets.templates.Problems(), ElementsAre());
}

TEST_F(TemplateTest, ATemplateChangesWhatAnotherOneMade) {
    assets.templates.Add("Cake", cake);
    assets.templates.Add("Party", R"({"children": [
        {"name": "First", "template": "Cake", "Cake": {"height": 9}, "children": [{"name": "Cherry", "scale": 3}]},
        {"name": "Second", "template": "Cake"}]})");
    SceneObject* made = assets.templates.Create("Party", root);
    ASSERT_TRUE(made);
    SceneObject* first = made->Find("First");
    EXPECT_EQ(first->Get<Cake>()->height, 9);
    EXPECT_EQ(first->Get<Cake>()->topping->Object().LocalScale().x, 3);
    EXPECT_EQ(first->ChildCount(), 2);
    // Names are looked up in the template that gives them.
    EXPECT_EQ(made->Find("Second")->Get<Cake>()->topping, made->Find("Second/Cherry")->Get<SpriteDrawer>());
}

TEST_F(TemplateTest, NamesEachMistakeOnceAndGoesOn) {
    assets.templates.Add("Burnt", R"({
        "Cake": {"topping": "Cheery", "plate": "Plate", "taste": "sour", "hieght": 3, "height": "tall"},
        "Oven": {}, "colour": 1, "angle": "left",
        "children": [{"name": "Plate", "SpriteDrawer": {"sprite": "plate"}}, {"template": "Burnt"}]})");
    for (int i = 0; i < 2; ++i) {
        SceneObject* made = assets.templates.Create("Burnt", root);
        ASSERT_TRUE(made);
        EXPECT_TRUE(made->Get<Cake>()->plate);
    }
    EXPECT_EQ(assets.templates.Create("Lost", root), nullptr);
    EXPECT_EQ(assets.templates.Create("Lost", root), nullptr);
    EXPECT_THAT(
        console,
        ElementsAre(HasSubstr("no component \"Oven\""), HasSubstr("\"colour\""), HasSubstr("\"angle\""),
                    HasSubstr("contains itself"), HasSubstr("Cake.topping wants an object \"Cheery\""),
                    HasSubstr("Cake.height is not a number"), HasSubstr("Cake.taste can't be \"sour\""),
                    HasSubstr("Cake.hieght is no field"), HasSubstr("wants a sprite \"plate\""),
                    HasSubstr("no template \"Lost\"")));
}

TEST_F(TemplateTest, OperationsAreCalledByName) {
    Cake& component = root.AddChild("Cake").Add<Cake>();
    EXPECT_TRUE(component.Call("Cut"));
    EXPECT_FALSE(component.Call("cut"));
    EXPECT_EQ(component.slices, 1);
}

TEST_F(TemplateTest, ANameBelowTheOwnObjectCountsBeforeOneElsewhere) {
    assets.templates.Add("Table", R"({"children": [
        {"name": "Plate"},
        {"name": "Cake", "Cake": {"plate": "Plate"},
         "children": [{"name": "Stand", "children": [{"name": "Plate"}]}]}]})");
    SceneObject* table = assets.templates.Create("Table", root);
    EXPECT_EQ(table->GetBelow<Cake>()->plate, table->Find("Cake/Stand/Plate"));
}

TEST_F(TemplateTest, ATemplateIsFoundByTheFoldersThatLeadToIt) {
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder.Path() / "home/Episode");
    std::ofstream(folder.Path() / "home/Episode/Bakery.json") << "{}";
    assets.templates.AddFolder(folder.Path());
    for (const char* path : {"Bakery", "Episode/Bakery", "home/Episode/Bakery"})
        EXPECT_EQ(assets.templates.Create(path, root)->Name(), "Bakery") << path;
    for (const char* path : {"Shop/Bakery", "sode/Bakery", "Episode/", "../Bakery"})
        EXPECT_FALSE(assets.templates.Contains(path)) << path;
}

}  // namespace
}  // namespace engine
