#include "game/GameContext.h"

#include "engine/Probe.h"

using namespace engine;

namespace
{

class GameContextTest : public test::EngineTest
{
protected:
    static SceneObject* MakeTagged()
    {
        SceneObject* object = SceneObject::Create("GameContext");
        object->SetTag("GameContext");
        return object;
    }
};

TEST_F(GameContextTest, IsFoundByItsTag)
{
    EXPECT_FALSE(GameContext::Instance());
    SceneObject* const bare = MakeTagged();
    EXPECT_FALSE(GameContext::Exists()) << "asking for existence never searches";
    const Ref<GameContext> found = GameContext::Instance();
    ASSERT_TRUE(found);
    EXPECT_EQ(found->GetObject(), bare);

    DestroyNow(bare);
    EXPECT_FALSE(GameContext::Exists());
    EXPECT_FALSE(GameContext::Instance());
    auto* next = MakeTagged()->AddComponent<GameContext>();
    EXPECT_EQ(GameContext::Instance(), next);
}

} // namespace
