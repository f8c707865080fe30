/*
 * Checks that a ClampedRotatorNode turns a separate joint towards its target at a limited speed,
 * stops at its restriction, and turns back once the target is gone.
 */
#include "companions/ClampedRotatorNode.h"
#include "support/Fields.h"
#include "support/GameFixture.h"

namespace
{

class TurningTest : public GameTest
{
protected:
    static engine::SceneObject* AddAt(const engine::Vector3& position)
    {
        engine::SceneObject* object = engine::SceneObject::Create("Object");
        object->Transform().SetPosition(position);
        return object;
    }
};

/// Its template names no joint: the weapon finds that on whoever carries it.
TEST_F(TurningTest, ASoldierTurnsTowardsTheTargetNoFasterAndNoFurtherThanItCan)
{
    engine::SceneObject& joint = *AddAt({});
    auto& turning = *AddAt({})->AddComponent<ClampedRotatorNode>();
    SetField(turning, "m_restriction", engine::Vector3(0.0f, 45.0f, 0.0f));
    turning.SetRotationNode(&joint);
    const auto degrees = [&] { return Angle(engine::Vector3::Forward(), joint.Transform().Forward()); };

    // The target stands 90 degrees to the right, twice what the restriction allows. Ten steps make
    // half a second, and at one radian a second that is 28.6 degrees; two more seconds would
    // exceed 45.
    turning.RotateTo(AddAt({10.0f, 0.0f, 0.0f}));
    Step(10, 0.05f);
    EXPECT_NEAR(degrees(), 28.6f, 0.5f); // half a radian
    Step(40, 0.05f);
    EXPECT_NEAR(degrees(), 45.0f, 0.5f);
    EXPECT_GT(joint.Transform().Forward().x, 0.0f);
    turning.RotateTo(nullptr);
    Step(40, 0.05f);
    EXPECT_NEAR(degrees(), 0.0f, 0.5f);
}

} // namespace
