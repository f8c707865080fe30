/*
 * Creates copies of one object under a turned and doubled parent, with the reset options as the
 * only difference between them, and checks which parts of the original's transform survive.
 */
#include "game/PrefabInstantiationHelpers.h"

#include "engine/Probe.h"

using engine::SceneObject;
using engine::Vector3;

namespace
{

class PrefabTest : public engine::test::EngineTest
{};

TEST_F(PrefabTest, GivesUpOnlyWhatItIsTold)
{
    SceneObject* parent = SceneObject::Create("Parent");
    parent->Transform().SetLocal({5, 0, 0}, engine::Quaternion::Euler({0, 90, 0}), Vector3(2, 2, 2));
    SceneObject* original = SceneObject::Create("Original");
    original->Transform().SetLocal({7, 0, 0}, engine::Quaternion::Identity(), Vector3(3, 3, 3));
    const auto create = [&](const PrefabInstantiationHelpers::Reset& reset) -> const engine::Transform& {
        return PrefabInstantiationHelpers::CreatePrefab(*original, parent, reset)->Transform();
    };

    const engine::Transform& kept = create({});
    EXPECT_NEAR(kept.Position().x, 7, 1e-5f);
    // The copy keeps its size in the world: 3 under a parent of scale 2 leaves 3 / 2 = 1.5
    // locally.
    EXPECT_NEAR(kept.LocalScale().x, 1.5f, 1e-5f);
    const engine::Transform& reset = create({.removePos = true, .removeScale = true, .removeRotation = true});
    EXPECT_EQ(reset.LocalPosition(), Vector3::Zero());
    EXPECT_EQ(reset.LocalScale(), Vector3::One());
    EXPECT_EQ(reset.LocalRotation(), engine::Quaternion::Identity());
    // With both flags the original's 3 becomes the local scale as it stands, rather than 1.5 or
    // One.
    EXPECT_EQ(create({.removeScale = true, .multiplyScale = true}).LocalScale(), Vector3(3, 3, 3));
}

} // namespace
