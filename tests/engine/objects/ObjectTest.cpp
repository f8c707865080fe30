/*
 * Checks how scene objects are copied, parented, searched, messaged, watched for moves and kept
 * across scenes. The tests build small trees of probes and compare either the objects found or the
 * lines the probes wrote to the shared story. Tree order matters throughout: searches return a
 * parent before its children and siblings in the order they were added.
 */
#include "engine/Probe.h"

#include "engine/scenes/Scene.h"

namespace engine::test
{

using ObjectTest = EngineTest;

TEST_F(ObjectTest, CopyTakesDescribedValuesAndItsReferencesPointIntoTheCopy)
{
    Probe* outside = MakeProbe("outside");
    Probe* root = MakeProbe("root");
    Probe* child = MakeProbe("child", root->GetObject());
    root->m_number = 5;
    root->m_text = "text";
    // References to objects inside the copied tree must lead to their copies, while those to
    // objects outside keep their target. The list below mixes both kinds with an empty entry.
    root->m_other = child;
    root->m_target = outside->GetObject();
    root->m_targets = {child->GetObject(), outside->GetObject(), nullptr};
    // Set only so that its absence from the copy shows something.
    root->m_onUpdate = [](Probe&) {};
    root->Transform().SetPosition({1, 2, 3});
    child->GetObject()->SetTag("Zombie");
    child->GetObject()->SetLayer(12);
    child->GetObject()->SetActive(false);

    SceneObject* copy = Instantiate(*root->GetObject());
    Probe* copied = copy->GetComponent<Probe>();
    EXPECT_EQ(copy->Name(), "root(Clone)");
    EXPECT_EQ(copied->m_number, 5);
    EXPECT_EQ(copied->m_text, "text");
    EXPECT_EQ(copied->m_other->GetObject(), copy->Child(0));
    EXPECT_EQ(copied->m_target, outside->GetObject());
    EXPECT_EQ(copied->m_targets.at(0), copy->Child(0));
    EXPECT_EQ(copied->m_targets.at(1), outside->GetObject());
    EXPECT_FALSE(copied->m_onUpdate) << "fields that are not described have the constructor's values";
    EXPECT_EQ(copy->Transform().Position(), Vector3(1, 2, 3));
    EXPECT_EQ(copy->Child(0)->Tag(), "Zombie");
    EXPECT_EQ(copy->Child(0)->Layer(), 12);
    EXPECT_FALSE(copy->Child(0)->ActiveSelf());
    EXPECT_NE(copy->InstanceId(), root->GetObject()->InstanceId());

    // Copying by component copies its whole object, here under a new parent, and returns the
    // matching component of the copy.
    Probe* single = Instantiate(*child, outside->GetObject());
    EXPECT_EQ(single->GetObject()->Parent(), outside->GetObject());
}

TEST_F(ObjectTest, NewParentKeepsTheWorldPlacementUnlessToldOtherwise)
{
    SceneObject* parent = SceneObject::Create("parent");
    parent->Transform().SetLocal({10, 0, 0}, Quaternion::Euler(0, 90, 0), {2, 2, 2});
    SceneObject* a = SceneObject::Create("a");
    a->Transform().SetPosition({1, 2, 3});
    a->SetParent(parent);
    // The local values are recalculated against a parent that is moved, turned and scaled by 2, so
    // the world position and scale stay as they were.
    EXPECT_EQ(a->Transform().Position(), Vector3(1, 2, 3));
    EXPECT_EQ(a->Transform().WorldScale(), Vector3::One());
    SceneObject* b = SceneObject::Create("b");
    b->Transform().SetPosition({0, 0, 1});
    b->SetParent(parent, Keep::Local);
    // The local (0, 0, 1) is scaled to 2, turned by the yaw of 90 onto the x axis and moved by 10,
    // which gives 12.
    EXPECT_EQ(b->Transform().Position(), Vector3(12, 0, 0));
    // The new parent is already a child of this object, and accepting it would close the tree into
    // a ring.
    EXPECT_THROW(parent->SetParent(a), base::ArgumentError);

    parent->Transform().SetPosition({0, 5, 0});
    EXPECT_EQ(b->Transform().Position(), Vector3(2, 5, 0)) << "children move with their parent";
}

TEST_F(ObjectTest, SearchesGoDepthFirstInChildOrderSelfFirst)
{
    SceneObject* root = MakeProbe("root")->GetObject();
    SceneObject* off = MakeProbe("off", root)->GetObject();
    MakeProbe("deep", off);
    MakeProbe("last", root);
    // Hides "deep" as well: an object below an inactive one is not active, whatever its own
    // setting.
    off->SetActive(false);
    off->SetTag("Waypoint");
    root->Child(1)->SetTag("Waypoint");

    const auto names = [](const std::vector<Probe*>& probes) {
        std::string text;
        for (const Probe* probe : probes)
            text += probe->Name() + " ";
        return text;
    };
    EXPECT_EQ(names(root->GetComponentsInChildren<Probe>()), "root last ");
    EXPECT_EQ(names(root->GetComponentsInChildren<Probe>(Inactive::Include)), "root off deep last ");
    EXPECT_EQ(names(off->Child(0)->GetComponentsInParents<Probe>(Inactive::Include)), "deep off root ");
    // A search below a given object also sees inactive ones, and "off" comes before "last" in
    // child order.
    EXPECT_EQ(root->FindBelowByTag("Waypoint"), off);
    EXPECT_EQ(FindByTag("Waypoint"), root->Child(1)) << "scene-wide searches see active objects only";
    off->SetActive(true);
    EXPECT_EQ(FindByTag("Waypoint"), off);
    // The path starts below the object searched from; the scene-wide paths that follow begin with
    // the root's own name, with or without a leading slash.
    EXPECT_EQ(root->FindChild("off/deep"), off->Child(0));
    EXPECT_EQ(FindByName("root/off/deep"), off->Child(0));
    EXPECT_EQ(FindByName("/root/last"), root->Child(1));
    EXPECT_EQ(FindByName("missing"), nullptr);
    EXPECT_EQ(names(FindComponents<Probe>()), "root off deep last ");

    SceneObject* original = SceneObject::CreateTemplate("template");
    original->AddComponent<Probe>();
    // The child has no probe of its own, so the search climbs to its parent. Within a template
    // this works without asking for inactive objects.
    EXPECT_EQ(names(SceneObject::CreateTemplate("child", original)->GetComponentsInParents<Probe>()), "template ");
    DestroyNow(original);
}

TEST_F(ObjectTest, MessagesReachEveryComponentOfAnActiveObject)
{
    SceneObject* object = SceneObject::Create("a");
    // A disabled component still hears messages; only an inactive object is deaf.
    object->AddComponent<Probe>()->SetEnabled(false);
    object->AddComponent<Probe>();
    TakeStory();
    EXPECT_TRUE(Send(*object, "Hear", "it"));
    EXPECT_EQ(TakeStory(), (Lines{"a.heard it", "a.heard it"}));
    // A message nobody handles is reported by the result alone and logs no error.
    EXPECT_FALSE(Send(*object, "Nobody"));
    object->SetActive(false);
    TakeStory();
    EXPECT_FALSE(Send(*object, "Hear", "it"));
    EXPECT_TRUE(TakeStory().empty());
    EXPECT_TRUE(m_errors.empty());
}

TEST_F(ObjectTest, WatchedObjectReportsEachMoveOfWhatCarriesIt)
{
    SceneObject* parent = SceneObject::Create("parent");
    SceneObject* child = SceneObject::Create("child", parent);
    child->WatchMoves(true);
    // Takes the list of moved objects, which empties it, and reads each world matrix so that the
    // new placement is worked out before the next move.
    const auto moved = [&] {
        const auto objects = TakeMovedObjects();
        for (const Ref<SceneObject>& object : objects)
            object->Transform().LocalToWorld();
        return objects.size();
    };
    EXPECT_EQ(moved(), 1u) << "its first placement counts";
    EXPECT_EQ(moved(), 0u);
    parent->Transform().SetPosition({1, 0, 0});
    parent->Transform().SetPosition({2, 0, 0});
    // The child itself never moved; two moves of its parent between two looks count as one.
    EXPECT_EQ(moved(), 1u);
    parent->Transform().SetPosition({3, 0, 0});
    EXPECT_EQ(moved(), 1u);
}

TEST_F(ObjectTest, SurvivorsStayWhenTheirSceneGoes)
{
    Scene& scene = Scenes::Create("Level");
    // New objects go into the active scene, so both probes belong to "Level" until one is marked
    // to survive.
    Scenes::SetActive(scene);
    const Ref<Probe> stays = MakeProbe("stays");
    const Ref<Probe> goes = MakeProbe("goes");
    SurviveSceneLoads(stays->GetObject());
    const auto unload = Scenes::Unload(scene);
    // Unloading is completed by a frame and not by the call, so the result is read only after this
    // step.
    Step();
    EXPECT_TRUE(unload->Done());
    EXPECT_TRUE(stays);
    EXPECT_FALSE(goes);
}

} // namespace engine::test
