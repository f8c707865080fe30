/*
 * Plays clips by name on a small tree (Zombie, hips, head) and checks after each few frames where
 * the nodes stand, which clips still play and what components were told. The fixture gives the
 * player a loop, a one-shot and a clip for another node, all from a shelf that owns them. Clip
 * positions are offsets from a node's own place, so with the hips at 100 a clip value of 2 reads
 * as 102. Steps last 0.02 s unless a test gives another length.
 */
#include "engine/animation/Clips.h"

#include "engine/animation/AnimatedComponent.h"
#include "engine/maths/Colour.h"

namespace engine::test
{

namespace
{

/// A component with values of every kind that clips drive.
class Lamp : public Component, public AnimatedComponent
{
    ENGINE_TYPE(Lamp, Component)

public:
    // Counts the calls, so a test can tell a write that changed a field from one that repeated its
    // value.
    void OnFieldsAnimated() override { ++m_changes; }
    // The number found here has to come back in SetMaterialValue. A wrong one stores -1 there,
    // which no curve in the test holds.
    int FindMaterialValue(std::string_view name) override { return name == "_Glow" ? 7 : -1; }
    float GetMaterialValue(int) const override { return m_glow; }
    void SetMaterialValue(int value, float number) override { m_glow = value == 7 ? number : -1.0f; }

    float m_brightness = 0.5f;
    int m_flames = 2;
    bool m_smokes = false;
    Colour m_colour{1, 1, 1, 1};
    float m_glow = 0.25f;
    int m_changes = 0;
};

void Lamp::Describe(TypeBuilder<Lamp>& type)
{
    // Clips reach these fields by the names given here. m_glow is not among them, as it is driven
    // through the material calls.
    type.Field("m_brightness", &Lamp::m_brightness)
        .Field("m_flames", &Lamp::m_flames)
        .Field("m_smokes", &Lamp::m_smokes)
        .Field("m_colour", &Lamp::m_colour);
}

class Bomb : public Component
{
    ENGINE_TYPE(Bomb, Component)

public:
    // Destroys the object that the calling player sits on, in the middle of the player's own work.
    void Explode() { DestroyNow(GetObject()); }
};

void Bomb::Describe(TypeBuilder<Bomb>& type)
{
    type.Method("Explode", &Bomb::Explode);
}

/// Holds its object in place after the animation.
class Look : public Component
{
    ENGINE_TYPE_PLAIN(Look, Component)

protected:
    // Late updates come after the clips have written, so this position is the one that stays for
    // the frame.
    void OnLateUpdate() override { Transform().SetLocalPosition({7, 0, 0}); }
};

class ClipPlayerTest : public EngineTest
{
protected:
    ClipPlayerTest()
    {
        m_player->AddClip(m_clips.Add("walk", 1.0f, true, "hips", 0, 4));
        m_player->AddClip(m_clips.Add("fall", 0.1f, false, "hips", 2, 10));
        m_player->AddClip(m_clips.Add("nod", 1.0f, true, "head", 1, 1));
        // Set after the clips were added but before one plays: the place that clips start from is
        // not taken when they are added.
        m_hips->Transform().SetLocalPosition({100, 0, 0});
    }

    float HipsX() const { return m_hips->Transform().LocalPosition().x; }

    ClipShelf m_clips;
    SceneObject* m_zombie = SceneObject::Create("Zombie");
    // The order of these members matters, as they are initialised from top to bottom: a parent has
    // to exist before its child, and the zombie before its player.
    SceneObject* m_hips = SceneObject::Create("hips", m_zombie);
    SceneObject* m_head = SceneObject::Create("head", m_hips);
    ClipPlayer* m_player = m_zombie->AddComponent<ClipPlayer>();
};

// Four frames are 0.08 s of 0.1 s, so the hips stand at 100 + 2 + 8 * 0.8 = 108.4. Two more pass
// the end: the clip stops playing, but its last pose, 110, is left standing.
TEST_F(ClipPlayerTest, OneShotClipStopsPlayingAtItsEndAndKeepsThePose)
{
    EXPECT_FALSE(m_player->IsPlaying());
    EXPECT_TRUE(m_player->Play("fall"));
    Step(4);
    EXPECT_TRUE(m_player->IsPlaying("fall"));
    EXPECT_NEAR(HipsX(), 100 + 2 + 8 * 0.8f, 1e-3f);
    Step(2);
    EXPECT_FALSE(m_player->IsPlaying("fall"));
    EXPECT_FALSE(m_player->IsPlaying());
    EXPECT_NEAR(HipsX(), 110, 1e-3f);

    m_hips->Transform().SetLocalPosition({0, 0, 0});
    Step();
    EXPECT_EQ(HipsX(), 0) << "nothing plays, so nothing is written";
}

// A name without a clip gives false or 0 and has no side effect; above all it must not stop the
// clip that is running.
TEST_F(ClipPlayerTest, NamesWithoutClipPlayNothingAndAreHarmless)
{
    m_player->Play("walk");
    EXPECT_FALSE(m_player->Play("fly"));
    EXPECT_FALSE(m_player->CrossFade("fly"));
    EXPECT_FALSE(m_player->Queue("fly"));
    EXPECT_FALSE(m_player->IsPlaying("fly"));
    m_player->SetClipSpeed("fly", 3);
    EXPECT_EQ(m_player->ClipLength("fly"), 0);
    EXPECT_TRUE(m_player->IsPlaying("walk")) << "what played goes on";
}

// Speed 0 stops the clip's time, not its playing: after a whole second it is still at its first
// pose, 102.
TEST_F(ClipPlayerTest, FrozenClipStillPlaysAndSpeedStaysWithTheClip)
{
    m_player->Play("fall");
    m_player->SetClipSpeed("fall", 0);
    Step(50);
    EXPECT_TRUE(m_player->IsPlaying("fall"));
    EXPECT_NEAR(HipsX(), 102, 1e-3f);

    // Starting another clip and coming back does not reset the speed, so "fall" is still frozen
    // here.
    m_player->Play("walk");
    m_player->Play("fall");
    Step(50);
    EXPECT_TRUE(m_player->IsPlaying("fall"));
    // At half speed 0.1 s of clip take ten frames. It still plays after six and has ended after
    // eleven.
    m_player->SetClipSpeed("fall", 0.5f);
    Step(6);
    EXPECT_TRUE(m_player->IsPlaying("fall"));
    Step(5);
    EXPECT_FALSE(m_player->IsPlaying());
}

TEST_F(ClipPlayerTest, CrossFadeGoesFromOnePoseToTheOther)
{
    m_player->AddClip(m_clips.Add("here", 1.0f, true, "hips", 1, 1));
    // The second argument is the name to play it by, which need not be the clip's own.
    m_player->AddClip(m_clips.Add("there", 1.0f, true, "hips", 3, 3), "over there");
    // A fade of a whole second, yet the pose is complete after one frame, because there is nothing
    // to mix with.
    m_player->CrossFade("here", 1.0f);
    Step();
    EXPECT_NEAR(HipsX(), 101, 1e-3f) << "nothing to fade from";

    m_player->CrossFade("over there", 0.2f);
    // Half of the 0.2 s: the mix of 1 and 3 is 2, and both clips count as playing until the fade
    // is over.
    Step(5);
    EXPECT_NEAR(HipsX(), 102, 1e-3f);
    EXPECT_TRUE(m_player->IsPlaying("here"));
    Step(6);
    EXPECT_NEAR(HipsX(), 103, 1e-3f);
    EXPECT_FALSE(m_player->IsPlaying("here"));

    // While the game stands still, a fade only waits.
    m_player->CrossFade("here", 0.2f);
    // Fades run on game time. If these five frames counted, the assertions below would hold all
    // the same, but the old clip must at least still be there.
    Time::SetScale(0);
    Step(5);
    EXPECT_TRUE(m_player->IsPlaying("here"));
    Time::SetScale(1);
    Step(11);
    EXPECT_NEAR(HipsX(), 101, 1e-3f);
}

// Going over in step carries the share of the lap and not the seconds: 0.6 of a 1 s walk becomes
// 0.6 of a 0.5 s run, which is 0.3 s.
TEST_F(ClipPlayerTest, LoopsGoOverIntoEachOtherInStep)
{
    m_player->AddClip(m_clips.Add("run", 0.5f, true, "hips", 0, 4));
    m_player->Play("walk");
    m_player->SetClipTime("walk", 0.6f);
    m_player->CrossFadeInStep("run");
    EXPECT_NEAR(m_player->ClipTime("run"), 0.3f, 1e-3f);
    Step(3);
    // The walk is still fading out, but its step is not carried over again: the run keeps the 0.3
    // s plus three frames that it has reached.
    m_player->CrossFadeInStep("run");
    EXPECT_NEAR(m_player->ClipTime("run"), 0.36f, 1e-3f) << "it plays already";

    m_player->Play("fall");
    Step(2);
    m_player->CrossFadeInStep("run");
    EXPECT_EQ(m_player->ClipTime("run"), 0.0f) << "a fall has no step";
    EXPECT_FALSE(m_player->CrossFadeInStep("fly"));
}

// The fade has to end with the first clip, so the queued one starts early: 0.1 s less the fade of
// 0.04 s is 0.06 s. At 0.04 s it has not begun, at 0.08 s both play, and at 0.12 s the fall is
// over.
TEST_F(ClipPlayerTest, QueuedClipTakesOverAtTheEndOfTheFirst)
{
    m_player->Play("fall");
    m_player->Queue("walk", 0.04f);
    Step(2);
    EXPECT_FALSE(m_player->IsPlaying("walk"));
    Step(2);
    EXPECT_TRUE(m_player->IsPlaying("walk"));
    EXPECT_TRUE(m_player->IsPlaying("fall"));
    Step(2);
    EXPECT_FALSE(m_player->IsPlaying("fall"));
    EXPECT_TRUE(m_player->IsPlaying("walk"));

    m_player->Queue("fall");
    Step(100);
    EXPECT_FALSE(m_player->IsPlaying("fall")) << "a loop never ends";
    m_player->Stop();
    Step();
    EXPECT_FALSE(m_player->IsPlaying()) << "the queue is forgotten too";
}

// When a clip takes over that does not move a node, the node returns to where it stood before the
// animation, not to where the last clip left it.
TEST_F(ClipPlayerTest, WhatNoClipMovesAnyMoreGoesBackToItsPlace)
{
    m_player->Play("walk");
    Step(10);
    EXPECT_GT(HipsX(), 100.5f);
    m_player->Play("nod");
    Step();
    EXPECT_EQ(HipsX(), 100);
    EXPECT_EQ(m_head->Transform().LocalPosition().x, 1);

    // A pooled object comes back as its template was, wherever its last clip left it.
    m_player->Play("fall");
    Step(10);
    EXPECT_EQ(HipsX(), 110);
    // This works at once, without a frame in between, and it also undoes the last pose of a clip
    // that has already ended.
    m_zombie->SetActive(false);
    EXPECT_EQ(HipsX(), 100);
    EXPECT_FALSE(m_player->IsPlaying());
}

// Nodes are looked up by name when a clip starts, however deep they hang. "hand" is missing the
// first time and that is no error; the next Play finds it below the head. A node destroyed while
// its clip plays is passed over.
TEST_F(ClipPlayerTest, NodesThatComeLateAreFoundWhenAClipStarts)
{
    m_player->AddClip(m_clips.Add("wave", 1.0f, true, "hand", 5, 5));
    m_player->Play("wave");
    Step();
    SceneObject* hand = SceneObject::Create("hand", m_head);
    m_player->Stop();
    m_player->Play("wave");
    Step();
    EXPECT_EQ(hand->Transform().LocalPosition().x, 5);
    DestroyNow(hand);
    Step();
    EXPECT_TRUE(m_errors.empty());
}

TEST_F(ClipPlayerTest, ClipEventsCallTheirMethodsOnceInEveryLap)
{
    ClipData steps{.name = "steps", .length = 0.1f, .loops = true, .nodes = {}, .values = {}, .events = {}};
    steps.events = {{0.0f, "Hear", std::string("start")},
                    {0.05f, "Hear", std::string("middle")},
                    {0.1f, "Hear", {}},
                    {0.1f, "Unknown", {}}};
    // The probe is switched off and its method is still called: events do not ask whether a
    // component is enabled.
    m_zombie->AddComponent<Probe>()->SetEnabled(false);
    m_player->AddClip(m_clips.Add(steps));
    TakeStory();
    m_player->Play("steps");
    Step(1, 0.02f);
    EXPECT_EQ(TakeStory(), Lines({"Zombie.heard start"}));
    Step(1, 0.04f);
    EXPECT_EQ(TakeStory(), Lines({"Zombie.heard middle"}));
    // From 0.06 s to 0.12 s. The event at the very end belongs to the old lap and comes first,
    // then the start of the new one. "Unknown" has no method and is passed over.
    Step(1, 0.06f); // over the seam
    EXPECT_EQ(TakeStory(), Lines({"Zombie.heard ", "Zombie.heard start"}));
    // However the frames fall, none is missed or made twice.
    Step(1000, 0.007f);
    const Lines told = TakeStory();
    for (const char* what : {"Zombie.heard start", "Zombie.heard middle", "Zombie.heard "})
        EXPECT_EQ(std::count(told.begin(), told.end(), what), 70);
}

// Both events are due in the same frame. Once the first has destroyed the object, the player must
// stop working through the list, or it would call into components that are gone.
TEST_F(ClipPlayerTest, ClipEventMayDestroyItsObject)
{
    ClipData last{.name = "last", .length = 0.1f, .loops = false, .nodes = {}, .values = {}, .events = {}};
    last.events = {{0.0f, "Explode", {}}, {0.0f, "Hear", std::string("after")}};
    m_player->AddClip(m_clips.Add(last));
    m_zombie->AddComponent<Bomb>();
    m_zombie->AddComponent<Probe>();
    TakeStory();
    // This notices the destruction, while the fixture's plain pointers dangle from then on and
    // must not be used.
    const Ref<SceneObject> zombie = m_zombie;
    m_player->Play("last");
    Step();
    EXPECT_FALSE(zombie);
    const Lines story = TakeStory();
    EXPECT_EQ(std::count(story.begin(), story.end(), "Zombie.heard after"), 0);
}

TEST_F(ClipPlayerTest, ClipsDriveValuesAndGiveThemBack)
{
    TypeRegistry::Add<Lamp>();
    const Curve half = Curve::Constant(0.5f);
    const Curve one = Curve::Constant(1.0f);
    ClipData shine{.name = "shine", .length = 1.0f, .loops = true, .nodes = {}, .values = {}, .events = {}};
    // One curve for each kind of target: a node's active flag, a float, an int, a bool, one part
    // of a colour and a material value. The last names a field that Lamp does not have and must be
    // skipped without harming the others.
    shine.values = {{"head", "active", Curve::Constant(0)},
                    {"", "Lamp.m_brightness", one},
                    {"", "Lamp.m_flames", Curve::Constant(5)},
                    {"", "Lamp.m_smokes", one},
                    {"", "Lamp.m_colour.g", half},
                    {"", "material._Glow", one},
                    {"", "Lamp.m_missing", one}};
    m_player->AddClip(m_clips.Add(shine));
    Lamp* lamp = m_zombie->AddComponent<Lamp>();
    m_player->Play("shine");
    Step(3);
    EXPECT_FALSE(m_head->ActiveSelf());
    EXPECT_EQ(lamp->m_brightness, 1);
    EXPECT_EQ(lamp->m_flames, 5);
    EXPECT_TRUE(lamp->m_smokes);
    EXPECT_EQ(lamp->m_colour.g, 0.5f);
    EXPECT_EQ(lamp->m_colour.r, 1);
    EXPECT_EQ(lamp->m_glow, 1);
    // Four fields change in the first frame and nothing in the next two, although the clip goes
    // on. The material value is not counted here.
    EXPECT_EQ(lamp->m_changes, 4) << "told only of changes";

    // "walk" drives none of these values, so each goes back to what it was before "shine",
    // including the one colour part that was touched.
    m_player->Play("walk");
    Step();
    EXPECT_TRUE(m_head->ActiveSelf());
    EXPECT_EQ(lamp->m_brightness, 0.5f);
    EXPECT_EQ(lamp->m_flames, 2);
    EXPECT_FALSE(lamp->m_smokes);
    EXPECT_EQ(lamp->m_colour.g, 1);
    EXPECT_EQ(lamp->m_glow, 0.25f);
}

// Switching off gives other values back, but the object's own active flag has to stay as the clip
// set it, or the object would turn itself on again. The curve is a step: 1 until 0.1 s, then 0.
TEST_F(ClipPlayerTest, ClipMaySwitchOffItsOwnObjectForGood)
{
    ClipData close{.name = "close", .length = 0.1f, .loops = false, .nodes = {}, .values = {}, .events = {}};
    close.values = {{"", "active", Curve({{0, 1, 0, INFINITY}, {0.1f, 0, 0, 0}})}};
    m_player->AddClip(m_clips.Add(close));
    m_player->Play("close");
    Step(3);
    EXPECT_TRUE(m_zombie->ActiveSelf());
    Step(5);
    EXPECT_FALSE(m_zombie->ActiveSelf());
}

TEST_F(ClipPlayerTest, WhatAClipSwitchesOnHasItsFirstPoseInThatFrame)
{
    SceneObject* lamp = SceneObject::Create("lamp", m_zombie);
    const SceneObject* flame = SceneObject::Create("flame", lamp);
    lamp->SetActive(false);
    m_clips.Add("flicker", 1.0f, true, "flame", 3, 4);
    // Fills the inner player as content would: it finds "flicker" through the shelf and is to play
    // without being asked, but its object is still off.
    const DataNode fields = ParseJson(R"({"m_clips": ["flicker"], "m_playAutomatically": true})", "Lamp");
    ClipPlayer::StaticType().ReadFields(lamp->AddComponent<ClipPlayer>(), fields, m_clips);

    ClipData light{.name = "light", .length = 1.0f, .loops = false, .nodes = {}, .values = {}, .events = {}};
    light.values = {{"lamp", "active", Curve::Constant(1)}};
    m_player->AddClip(m_clips.Add(light));
    m_player->Play("light");
    Step();
    // Exactly 3 is the pose at time 0. The inner player writes it in the frame in which the outer
    // clip turns the lamp on, so the flame is not seen at its unanimated place.
    EXPECT_EQ(flame->Transform().LocalPosition().x, 3);
}

TEST_F(ClipPlayerTest, OffTheScreenOnlyTheObjectsStandStill)
{
    m_player->SetAnimateOffScreen(false);
    m_player->Play("fall");
    // A report counts for one frame: the hips move in the next step and then stand still for two.
    m_player->ReportSeen();
    Step();
    const float lastSeen = HipsX();
    EXPECT_GT(lastSeen, 100);
    Step(2);
    EXPECT_EQ(HipsX(), lastSeen);
    m_player->SetAnimateOffScreen(true);
    Step();
    EXPECT_GT(HipsX(), lastSeen);
    m_player->SetAnimateOffScreen(false);
    // The time goes on unseen, so the clip still comes to its end and does not wait for somebody
    // to look.
    Step(10);
    EXPECT_FALSE(m_player->IsPlaying());
}

TEST_F(ClipPlayerTest, LateUpdatesWinOverTheClip)
{
    m_hips->AddComponent<Look>();
    m_player->Play("walk");
    Step(5);
    EXPECT_EQ(HipsX(), 7);
}

// The copy plays straight after Instantiate, before a frame has passed, and knows the clip that
// was read into its template.
TEST_F(ClipPlayerTest, CopiesPlayTheirTemplatesClips)
{
    SceneObject* original = SceneObject::CreateTemplate("Crate");
    auto* player = original->AddComponent<ClipPlayer>();
    const DataNode fields = ParseJson(R"({"m_clips": ["walk"], "m_playAutomatically": true})", "Crate");
    ClipPlayer::StaticType().ReadFields(player, fields, m_clips);
    SceneObject* copy = Instantiate(*original);
    EXPECT_TRUE(copy->GetComponent<ClipPlayer>()->IsPlaying("walk"));
    EXPECT_EQ(copy->GetComponent<ClipPlayer>()->ClipNames(), Lines({"walk"}));
    DestroyNow(original);
}

// Writes a clip out as content, reads it back and compares. Nodes and values are compared in
// packed form, so any rounding in the packing falls on both sides alike.
TEST_F(ClipPlayerTest, ClipsGoThroughTheirPackedForm)
{
    TypeRegistry::Add<Lamp>();
    ClipData clip{.name = "all", .length = 1.5f, .loops = true, .nodes = {}, .values = {}, .events = {}};
    clip.nodes = {{"hips", {{0, {1, 2, 3}}, {1, {4, 5, 6}}}, {{0.5f, Quaternion::Euler(0, 90, 0)}}, {{0, {2, 2, 2}}}}};
    clip.values = {{"head", "active", Curve::Constant(1)}};
    // Given in the wrong order on purpose: after reading, the events have to be sorted by time, so
    // "Early" comes first.
    clip.events = {{1.0f, "Late", 2.5f}, {0.5f, "Early", true}};
    AnimationClip read;
    const DataNode packed = AnimationClip::ToContent(clip);
    AnimationClip::StaticType().ReadFields(&read, packed, m_clips);
    EXPECT_EQ(m_clips.TakeFaults(), Lines());
    EXPECT_EQ(read.Length(), 1.5f);
    EXPECT_TRUE(read.Loops());
    ASSERT_EQ(read.Events().size(), 2u);
    EXPECT_EQ(read.Events()[0].method, "Early");
    EXPECT_EQ(std::get<bool>(read.Events()[0].argument), true);
    EXPECT_EQ(AnimationClip::ToContent(read.Data())["nodes"], packed["nodes"]);
    EXPECT_EQ(AnimationClip::ToContent(read.Data())["values"], packed["values"]);

    // Reads into the same clip again and hands back what the shelf noted, so each call starts with
    // an empty list.
    const auto faults = [&](std::string_view json) {
        AnimationClip::StaticType().ReadFields(&read, ParseJson(json, "clip"), m_clips);
        return m_clips.TakeFaults();
    };
    EXPECT_EQ(faults(R"({"values": [{"value": "Lamp.m_size"}]})"),
              Lines({"clip:1: 'Lamp.m_size': Lamp has no field 'm_size'"}));
    // A curve gives one number, so a colour cannot be driven as a whole; the part has to be named,
    // as in "Lamp.m_colour.g".
    EXPECT_EQ(faults(R"({"values": [{"value": "Lamp.m_colour"}]})"),
              Lines({"clip:1: 'Lamp.m_colour': 'm_colour' of Lamp needs one of its parts (rgba)"}));
    // Four numbers make a key, with the time first. Both keys here are at time 0, and times have
    // to rise.
    EXPECT_EQ(faults(R"({"nodes": [{"node": "a", "moves": [0, 1, 2, 3, 0, 1, 2, 3]}]})"),
              Lines({"clip:1: these are no keys in order of time"}));
}

} // namespace
} // namespace engine::test
