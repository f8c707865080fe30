#include "engine/Probe.h"
#include "support/ScriptedRandom.h"

#include "engine/picture/Camera.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/picture/Picture.h"
#include "game/pools/PoolGameObjectBehaviour.h"
#include "game/pools/WeightedGameObjectPool.h"
#include "graphics/warmup/CappedCommandBufferList.h"
#include "graphics/warmup/InGameGraphicsPrewarmer.h"
#include "utils/scene/AssetMemory.h"

#include <map>

using namespace engine;
using engine::test::Lines;
using engine::test::Story;
using engine::test::TakeStory;

namespace
{

/// Holds numbers from 1 on, and tells what happens to them.
class NumberPool final : public ObjectPool<const int*>
{
public:
    std::string m_story;

private:
    const int* InstantiatePoolObject(int index) override
    {
        static constexpr int Numbers[] = {1, 2, 3, 4, 5};
        return index < 5 ? Tell(" made ", &Numbers[index]) : nullptr;
    }
    void ActivatePoolObject(int, const int* const& number) override { Tell(" on ", number); }
    void DeactivatePoolObject(int, const int* const& number) override { Tell(" off ", number); }
    void DestroyPoolObject(int, const int* const& number) override { Tell(" gone ", number); }
    const int* Tell(const char* what, const int* number)
    {
        m_story += what + std::to_string(*number);
        return number;
    }
};

TEST(ObjectPool, HandsOutLastWhatCameBackFirst)
{
    NumberPool pool;
    EXPECT_EQ(pool.Allocate(), nullptr);
    pool.Initialise(3);
    EXPECT_EQ(std::exchange(pool.m_story, {}), " made 1 off 1 made 2 off 2 made 3 off 3");

    const int* a = pool.Allocate();
    const int* b = pool.Allocate();
    EXPECT_EQ(*a, 3);
    EXPECT_EQ(*b, 2);
    pool.Deallocate(a);
    EXPECT_EQ(pool.Allocate(), a);
    EXPECT_EQ(*pool.Allocate(), 1);
    EXPECT_FALSE(pool.HasFreeObject());
    EXPECT_EQ(pool.Allocate(), nullptr);
    EXPECT_EQ(std::exchange(pool.m_story, {}), " on 3 on 2 off 3 on 3 on 1");

    const int stranger = 1;
    pool.Deallocate(&stranger);
    pool.Deallocate(nullptr);
    pool.Deallocate(b);
    EXPECT_THROW(pool.Deallocate(b), base::KeyNotFoundError);
    EXPECT_EQ(pool.Allocate(), b);
    EXPECT_EQ(pool.Allocate(), nullptr) << "each object goes out once";

    pool.m_story.clear();
    pool.Destroy();
    pool.Destroy();
    EXPECT_EQ(pool.m_story, " gone 1 gone 2 gone 3");
    EXPECT_THROW(pool.Initialise(6), base::ArgumentError);
}

TEST(ObjectPool, StopsAtTheSpawnLimit)
{
    NumberPool pool;
    pool.SetSpawnLimit(2);
    pool.Initialise(5);
    for (int i = 0; i < 2; ++i)
        pool.Deallocate(pool.Allocate());
    EXPECT_EQ(pool.Allocate(), nullptr);
    EXPECT_TRUE(pool.HasFreeObject());
}

/// Its objects come in pairs: who is switched on takes another along.
class PairPool final : public ObjectPool<const int*>
{
public:
    std::vector<const int*> m_out;

private:
    const int* InstantiatePoolObject(int index) override
    {
        static constexpr int Numbers[] = {1, 2, 3};
        return &Numbers[index];
    }
    void ActivatePoolObject(int, const int* const& number) override
    {
        m_out.push_back(number);
        if (m_out.size() % 2 == 1)
            Allocate();
    }
};

TEST(ObjectPool, GivesEachObjectOnceAlsoWhileItSwitchesOneOn)
{
    PairPool pool;
    pool.Initialise(3);
    pool.Allocate();
    pool.Allocate();
    ASSERT_EQ(pool.m_out.size(), 3u) << "the last has none left to take along";
    EXPECT_EQ(*pool.m_out[0] * 100 + *pool.m_out[1] * 10 + *pool.m_out[2], 321);
    EXPECT_FALSE(pool.HasFreeObject());
    pool.Deallocate(pool.m_out.back());
    EXPECT_TRUE(pool.HasFreeObject());

    PairPool limited;
    limited.SetSpawnLimit(1);
    limited.Initialise(3);
    limited.Allocate();
    EXPECT_EQ(limited.m_out.size(), 1u);
    EXPECT_EQ(limited.SpawnLimit(), 0);
}

class Zombie final : public PoolGameObjectBehaviour
{
    ENGINE_TYPE_PLAIN(Zombie, PoolGameObjectBehaviour)

public:
    void OnActivated() override { Tell("activated"); }
    void OnDeactivated() override { Tell("deactivated"); }

private:
    void Tell(const std::string& what)
    {
        const SceneObject* parent = GetObject()->Parent();
        Story().push_back(what + " below " + (parent ? parent->Name() : "nothing") +
                          (GetObject()->ActiveInHierarchy() ? ", on" : ", off"));
    }
};

/// Looks where it is as soon as it is switched on.
class Settler final : public Component
{
    ENGINE_TYPE_PLAIN(Settler, Component)

public:
    float m_metres = 0.0f;

private:
    void OnEnable() override { m_metres = Transform().Position().z; }
};

class GameObjectPools : public engine::test::EngineTest
{
protected:
    static SceneObject* MakeTemplate(const std::string& name)
    {
        SceneObject* object = SceneObject::CreateTemplate(name);
        object->AddComponent<Zombie>();
        return object;
    }
    static engine::Ref<Mesh> MakeMesh()
    {
        MeshData triangle;
        triangle.positions = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}};
        triangle.indices = {0, 1, 2};
        triangle.subMeshes = {{0, 3}};
        triangle.bounds = {{0.5f, 0.5f, 0.0f}, {0.5f, 0.5f, 0.0f}};
        auto* mesh = new Mesh();
        mesh->SetData(triangle);
        return mesh;
    }
};

TEST_F(GameObjectPools, LendCopiesOfATemplate)
{
    GameObjectPool pool;
    SceneObject* original = MakeTemplate("Walker");
    pool.m_prefab = original;
    pool.Initialise(2);
    EXPECT_TRUE(original->IsTemplate() && original->ActiveSelf());
    EXPECT_EQ(pool.PrefabName(), "Walker");
    EXPECT_EQ(pool.GetPrefabId(), original->InstanceId());
    EXPECT_EQ(pool.m_parent->Name(), "Walker_pool");
    EXPECT_EQ(pool.m_prefab->Name(), "Walker");
    EXPECT_EQ(TakeStory(), Lines());

    GameObjectPoolReference walker = pool.AllocateGameObject();
    ASSERT_TRUE(walker.IsValid());
    EXPECT_EQ(walker.Instance()->Name(), "Walker(Clone)");
    walker.Instance()->SetParent(SceneObject::Create("Road"));
    EXPECT_EQ(TakeStory(), (Lines{"activated below Walker_pool, on"}));

    GameObjectPoolReference sameLoan = walker;
    SceneObject* instance = walker.Instance();
    walker.Dispose();
    EXPECT_FALSE(sameLoan.IsValid());
    EXPECT_EQ(TakeStory(), (Lines{"deactivated below Road, on"}));
    EXPECT_EQ(instance->Parent(), pool.m_parent.get());
    EXPECT_FALSE(instance->ActiveSelf());

    GameObjectPoolReference next = pool.AllocateGameObject();
    sameLoan.Dispose();
    EXPECT_TRUE(next.IsValid()) << "an old loan does not end the next one";
    EXPECT_TRUE(pool.AllocateGameObject().IsValid());
    EXPECT_FALSE(pool.AllocateGameObject().IsValid());

    const engine::Ref<SceneObject> holder = pool.m_parent;
    pool.Destroy();
    Step();
    EXPECT_FALSE(holder);
    EXPECT_FALSE(next.IsValid());
    next.Dispose();
    EXPECT_EQ(m_errors, Lines());
}

TEST_F(GameObjectPools, OutliveTheirObjectsAndEndBeforeTheirLoans)
{
    GameObjectPoolReference loan, orphan;
    {
        GameObjectPool pool;
        pool.m_prefab = MakeTemplate("Walker");
        pool.m_parent = SceneObject::Create("Holder");
        pool.Initialise(2);
        loan = pool.AllocateGameObject();
        DestroyNow(loan.Instance()); // as a scene that unloads does
        EXPECT_FALSE(loan.IsValid());
        loan.Dispose();
        orphan = pool.AllocateGameObject();
    }
    const engine::Ref<SceneObject> instance = orphan.Instance();
    orphan.Dispose();
    Step();
    EXPECT_FALSE(instance) << "what belongs to no pool any more is destroyed";
    EXPECT_NE(FindByName("Holder"), nullptr);
}

TEST_F(GameObjectPools, SwitchOnWhatStandsInItsPlace)
{
    GameObjectPool pool;
    SceneObject* original = SceneObject::CreateTemplate("House");
    original->AddComponent<Settler>();
    pool.m_prefab = original;
    pool.Initialise(1);
    for (const float metres : {100.0f, 300.0f})
    {
        GameObjectPoolReference house = pool.AllocateGameObject({0, 0, metres}, Quaternion());
        ASSERT_TRUE(house.IsValid());
        EXPECT_EQ(house.Instance()->GetComponent<Settler>()->m_metres, metres);
        house.Dispose();
    }
    const GameObjectPoolReference last = pool.AllocateGameObject();
    EXPECT_FALSE(pool.AllocateGameObject({0, 0, 500}, Quaternion()).IsValid());
    EXPECT_EQ(last.Instance()->Transform().Position().z, 300.0f) << "what is out stays where it is";
}

TEST_F(GameObjectPools, MayTakeTheOwnersOwnTemplate)
{
    GameObjectPool pool;
    SceneObject* original = SceneObject::Create("Barrel");
    pool.m_prefab = original;
    pool.Initialise(1, false);
    EXPECT_EQ(pool.m_prefab, original);
    EXPECT_EQ(original->Parent()->Name(), "Barrel_pool");
    EXPECT_FALSE(original->ActiveSelf());
    EXPECT_TRUE(pool.AllocateGameObject().IsValid());
    EXPECT_EQ(TakeStory(), Lines()) << "an object without a pooled component gets no messages";
}

TEST_F(GameObjectPools, StayEmptyWithSizeZero)
{
    GameObjectPool pool;
    SceneObject* original = MakeTemplate("Walker");
    pool.m_prefab = original;
    pool.Initialise(0);
    EXPECT_FALSE(pool.AllocateGameObject().IsValid());
    EXPECT_EQ(pool.GetPrefabId(), original->InstanceId());
    EXPECT_FALSE(pool.m_prefab);
    EXPECT_FALSE(InGameGraphicsPrewarmer::GraphicsPrewarmer().OnSubmitMeshes.HasHandlers());
    pool.Destroy();
}

TEST_F(GameObjectPools, ShareTheirSlotsByWeight)
{
    ScriptedRandom random({1}); // the tenth object is a runner
    WeightedGameObjectPool pool;
    pool.SetPrefabOptions({{MakeTemplate("Walker"), 1}, {MakeTemplate("Runner"), 2}});
    pool.Initialise(10);
    const auto draws = random.TakeDraws();
    EXPECT_EQ(draws.size(), 1u + 9u);
    EXPECT_EQ(draws[0], "int 0 2");
    EXPECT_EQ(draws[1], "int 0 10") << "then the objects are shuffled";

    EXPECT_EQ(TakeStory().size(), 10u) << "objects that come to life switched on hear that they are put away";
    std::map<std::string, int> names;
    while (pool.HasFreeObject())
        ++names[pool.Allocate()->Name()];
    EXPECT_EQ(names, (std::map<std::string, int>{{"Walker(Clone)", 3}, {"Runner(Clone)", 7}}));
    EXPECT_EQ(TakeStory().size(), 10u) << "messages follow the objects to their new slots";

    CappedCommandBufferList buffers;
    auto* camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    InGameGraphicsPrewarmer::GraphicsPrewarmer().OnSubmitMeshes.Raise(*camera, buffers, {}, *camera->GetObject());
    for (int draw = 2; draw < CappedCommandBufferList::DrawsPerBuffer; ++draw)
        buffers.GetNextRenderCommandBuffer();
    EXPECT_EQ(buffers.Buffers().size(), 1u) << "one draw for each template";
    buffers.GetNextRenderCommandBuffer();
    EXPECT_EQ(buffers.Buffers().size(), 2u);
}

TEST_F(GameObjectPools, ShowTheirFirstObjectWhileTheLevelLoads)
{
    const engine::Ref<Mesh> mesh = MakeMesh();
    Material material;
    GameObjectPool pool;
    pool.m_prefab = MakeTemplate("Walker");
    auto* renderer = pool.m_prefab->AddComponent<MeshRenderer>();
    renderer->SetSharedMesh(mesh.get());
    renderer->SetSharedMaterial(&material);
    auto* twin = SceneObject::Create("Twin", pool.m_prefab.get())->AddComponent<MeshRenderer>();
    twin->SetSharedMesh(mesh.get());
    twin->SetSharedMaterial(&material);
    pool.Initialise(3);

    CappedCommandBufferList buffers;
    auto* camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    auto& prewarmer = InGameGraphicsPrewarmer::GraphicsPrewarmer();
    prewarmer.OnSubmitMeshes.Raise(*camera, buffers, {}, *camera->GetObject());
    ASSERT_EQ(buffers.Buffers().size(), 1u);
    EXPECT_EQ(buffers.Buffers()[0]->Count(), 1u) << "what looks the same is known by then";
    pool.Destroy();
    EXPECT_FALSE(prewarmer.OnSubmitMeshes.HasHandlers());
}

TEST_F(GameObjectPools, ThrowAwayFormsThatAreNeverDrawn)
{
    const engine::Ref<Mesh> fine = MakeMesh(), shared = MakeMesh();
    SceneObject* car = SceneObject::Create("Car");
    const auto form = [car](const engine::Ref<Mesh>& mesh) {
        auto* renderer = SceneObject::Create("Form", car)->AddComponent<MeshRenderer>();
        renderer->SetSharedMesh(mesh.get());
        return engine::Ref<Renderer>(renderer);
    };
    const std::vector<engine::Ref<Renderer>> forms{form(fine), form(shared), form(shared)};
    auto* group = car->AddComponent<LodGroup>();
    group->SetLevels({{0.5f, {forms[0], forms[1]}}, {0.0f, {forms[2]}}});

    Utils::CullUnusedMeshData(*car);
    EXPECT_EQ(car->ChildCount(), 3) << "this device draws them all";

    Picture::Quality().finestLod = 1;
    Utils::CullUnusedMeshData(*car);
    LodGroup::ChooseAll(SceneObject::Create("Camera")->AddComponent<Camera>());
    EXPECT_EQ(group->CurrentLevel(), 1) << "the others are still shown";
    Picture::Quality() = {};
    EXPECT_FALSE(forms[0]);
    EXPECT_TRUE(forms[1]) << "its mesh is needed anyway";
    EXPECT_TRUE(forms[2]);
    EXPECT_EQ(car->ChildCount(), 2);
}

TEST_F(GameObjectPools, KeepAModelWhoseFormsShareItsObjectAndAlwaysItsCoarsest)
{
    const engine::Ref<SceneObject> car = SceneObject::Create("Car");
    const engine::Ref<MeshRenderer> fine = car->AddComponent<MeshRenderer>();
    const engine::Ref<MeshRenderer> coarse = car->AddComponent<MeshRenderer>();
    fine->SetSharedMesh(MakeMesh().get());
    coarse->SetSharedMesh(MakeMesh().get());
    car->AddComponent<LodGroup>()->SetLevels({{0.5f, {fine.get()}}, {0.0f, {coarse.get()}}});

    Picture::Quality().finestLod = 2;
    Utils::CullUnusedMeshData(*car);
    Picture::Quality() = {};
    EXPECT_TRUE(car && coarse);
    EXPECT_FALSE(fine);
}

} // namespace
