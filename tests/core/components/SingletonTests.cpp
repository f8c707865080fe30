/*
 * Checks two kinds of singleton components. Announcer adopts the one instance found in the scene
 * or makes its own, while Heartbeat makes its own whatever the scene holds. The fixture swaps the
 * active scene to show which instances live on: those made on demand do, those placed in a scene
 * do not.
 */
#include "core/components/Singleton.h"
#include "core/components/SingletonBehaviour.h"
#include "engine/Probe.h"
#include "engine/scenes/Scene.h"

namespace Brenzo::Core
{

namespace
{

class Announcer : public Singleton<Announcer>
{
    ENGINE_TYPE_PLAIN(Announcer, engine::Component)
};

class Heartbeat : public SingletonBehaviour<Heartbeat>
{
    ENGINE_TYPE_PLAIN(Heartbeat, engine::Component)
};

class SingletonTest : public engine::test::EngineTest
{
protected:
    static Announcer* Place(const std::string& name)
    {
        return engine::SceneObject::Create(name)->AddComponent<Announcer>();
    }
    void ReplaceScenes()
    {
        // The old scene is fetched before the switch, because afterwards Active gives the new one.
        engine::Scene& old = engine::Scenes::Active();
        engine::Scenes::SetActive(engine::Scenes::Create("Next"));
        engine::Scenes::Unload(old);
        Step(2);
    }
};

} // namespace

TEST_F(SingletonTest, MakesOneThatOutlivesItsScene)
{
    // Asking whether one exists must not make one, as the search below confirms.
    EXPECT_FALSE(Announcer::Exists());
    EXPECT_EQ(engine::FindComponent<Announcer>(), nullptr);

    Announcer* made = Announcer::Instance();
    ASSERT_NE(made, nullptr);
    EXPECT_EQ(made->Name(), "Announcer");
    ReplaceScenes();
    EXPECT_EQ(Announcer::Instance(), made);
    EXPECT_EQ(engine::FindComponents<Announcer>().size(), 1u);

    engine::DestroyNow(made->GetObject());
    // The destroyed instance is not held on to: Exists turns false and the next Instance makes a
    // new one.
    EXPECT_FALSE(Announcer::Exists());
    EXPECT_NE(Announcer::Instance(), nullptr);
}

TEST_F(SingletonTest, TakesTheOneOfTheSceneForAsLongAsItLives)
{
    Announcer* placed = Place("Speaker");
    EXPECT_EQ(Announcer::Instance(), placed);
    EXPECT_EQ(engine::FindComponents<Announcer>().size(), 1u);
    ReplaceScenes();
    EXPECT_FALSE(Announcer::Exists());
    // The name tells that this one was made anew, since the placed one was called Speaker. The old
    // pointer must not be used after the scene is gone.
    EXPECT_EQ(Announcer::Instance()->Name(), "Announcer");
}

TEST_F(SingletonTest, RefusesToChooseAmongSeveral)
{
    std::vector<std::string> lines;
    const int listener = engine::Log::AddListener(engine::Log::Thread::Any,
                                                  [&](const engine::LogLine& line) { lines.push_back(line.text); });
    Place("Left");
    Announcer* right = Place("Right");
    // With two to choose from, the answer is null and one log line naming both objects.
    EXPECT_EQ(Announcer::Instance(), nullptr);
    EXPECT_EQ(lines, engine::test::Lines{"Multiple instances of Announcer attached to Left, Right objects: "});
    engine::Log::RemoveListener(listener);

    right->GetObject()->SetActive(false);
    // The failure is not remembered: the next call searches again, and inactive objects do not
    // count.
    EXPECT_EQ(Announcer::Instance()->Name(), "Left");
}

TEST_F(SingletonTest, MakesItsOwnWhateverTheSceneHolds)
{
    const Heartbeat* placed = engine::SceneObject::Create("Placed")->AddComponent<Heartbeat>();
    Heartbeat& instance = Heartbeat::Instance();
    EXPECT_NE(&instance, placed);
    EXPECT_EQ(instance.Name(), "Heartbeat");
    ReplaceScenes();
    EXPECT_EQ(&Heartbeat::Instance(), &instance);
}

} // namespace Brenzo::Core
