/*
 * Covers access to members by name, child objects, a list that can be traversed while it changes,
 * and a guard that runs an action at the end of its scope. Failures inside callbacks are expected
 * to be caught, and the tests count the console entries they leave.
 */
#include "platform/utilities/base_interface_list.h"
#include "platform/utilities/dispose_guard.h"
#include "platform/utilities/scene_object_ext.h"
#include "platform/utilities/transform_ext.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using ObjectsTest = PlatformTest;

struct Racer final : engine::Component, INamedMembers {
    // The names given here are the keys for access, and case matters: "Lap" is found, "lap" is
    // not.
    void ListMembers(MemberTable& members) override {
        members.Field("speed", speed);
        members.Field("luck", luck, MemberKind::PrivateField);
        members.Property<int>(
            "Lap", [this] { return lap; }, [this](int value) { lap = value; });
    }

    int speed = 1, luck = 2, lap = 3;
};

TEST_F(ObjectsTest, MembersAreReachedByNameLenientlyOrStrictly) {
    Racer racer;
    SceneObjectExt::SetPropValue(racer, "speed", 10);
    // The private field is skipped without a word, so luck stays 2 until SetFieldValue reaches it.
    SceneObjectExt::SetPropValue(racer, "luck", 20);
    ObjectExt::SetPropValue(racer, "Lap", 30);
    EXPECT_EQ(racer.luck, 2);
    ObjectExt::SetFieldValue(racer, "luck", 20);
    EXPECT_EQ(racer.luck, 20);
    EXPECT_EQ(SceneObjectExt::GetPropValue<int>(racer, "speed"), 10);
    EXPECT_EQ(SceneObjectExt::GetPropValue<int>(racer, "Lap"), 30);
    EXPECT_EQ(SceneObjectExt::GetPropValue<int>(racer, "lap"), 0);
    EXPECT_FALSE(ObjectExt::HasProperty(racer, "speed"));
    EXPECT_TRUE(console.empty());

    // ObjectExt is strict: a field is no property, and an int property can't be read as float.
    // Both give 0 and log an entry, where the lenient calls above stayed quiet.
    EXPECT_EQ(ObjectExt::GetPropValue<int>(racer, "speed"), 0);
    EXPECT_EQ(ObjectExt::GetPropValue<float>(racer, "Lap"), 0);
    EXPECT_EQ(console.size(), 2u);
}

TEST_F(ObjectsTest, ChildrenAreFoundOrMadeAndMovedAlongOneAxis) {
    engine::SceneObject& track = SceneObjectExt::GetOrCreateSceneObjectWithName(scene.Root(), "Track");
    EXPECT_EQ(&SceneObjectExt::GetOrCreateSceneObjectWithName(scene.Root(), "Track"), &track);
    auto& racer = SceneObjectExt::CreateTemporarySceneObjectWithComponent<Racer>(track);
    EXPECT_EQ(TransformExt::GetChildComponentNamed<Racer>(track, engine::NameOf(typeid(Racer))), &racer);
    track.SetLocalPosition({1, 2, 3});
    TransformExt::SetLocalPositionX(track, 10);
    TransformExt::AddLocalPositionY(track, 5);
    TransformExt::AddLocalPositionZ(track, -1);
    EXPECT_EQ(track.LocalPosition(), engine::Vec3(10, 7, 2));
}

TEST_F(ObjectsTest, ATraversalEndsAtAFailureOrAChangeOfTheList) {
    char a = 'a', b = 'b', c = 'c';
    BaseInterfaceList<char> list;
    for (char* item : {&a, &a, &b, &c})
        list.Add(*item);
    std::string seen;
    const auto failAt = [&](char item, char failing) {
        seen += item;
        if (item == failing) throw std::runtime_error("broken");
    };
    // Duplicates are kept, so this adds "aab" and stops at the failure. The next traversal removes
    // one a and ends there because the list changed. The last one meets no failure and adds "abc".
    list.Traverse(failAt, 'b');
    list.Traverse([&](char& item) { list.Remove(item); });
    list.Traverse(failAt, ' ');
    EXPECT_EQ(seen, "aababc");
    EXPECT_EQ(console.size(), 2u);
}

TEST_F(ObjectsTest, AGuardEndsWithItsScopeUnlessItWasDisposedBefore) {
    int ends = 0;
    const auto end = [&] {
        ++ends;
        throw std::runtime_error("broken");
    };
    { const DisposeGuard guard(end); }
    // Dispose runs the action, and the temporary's destructor right after it must not run it
    // again: one call here and one above make 2. Neither exception may leave the guard.
    DisposeGuard(nullptr, end).Dispose();
    EXPECT_EQ(ends, 2);
}

}  // namespace
}  // namespace platform
