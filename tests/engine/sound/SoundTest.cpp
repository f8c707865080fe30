/*
 * Plays sound events on a silent device and judges them by how long they stay active. The fixture
 * registers two events whose clip names are durations in tenths of a second, so the number of 0.1
 * s frames counted tells which clip was chosen. The tests post events by name, with or without an
 * object, step the engine and ask again. Others check which listener hears, how names get their
 * positions, how a source lets go of its samples, and how a manager from a bundle handles banks
 * and mix.
 */
#include "engine/sound/Sound.h"

#include "engine/Probe.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Binary.h"
#include "engine/data/Json.h"
#include "engine/sound/SoundEventList.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundManager.h"
#include "engine/sound/SoundSnapshot.h"
#include "engine/sound/SoundSource.h"
#include "engine/time/Time.h"

namespace engine::test
{

/// Events of the engine's own clock: the silent device tells what sounds by how long it is active.
class SoundTest : public EngineTest
{
protected:
    SoundTest()
    {
        // The second argument stands in for the clip lookup: the name "5" becomes 5 / 10 = 0.5 s
        // of silence. So "switch0" of Call lasts 0.1 s and "switch1" 0.5 s.
        const auto events = ReadSoundEvents(
            ParseJson(
                R"({"events": {"Call": {"switch": {"switch0": "1", "switch1": "5"}}, "Bed": {"play": "1", "loop": true}}})",
                "test"),
            [](const std::string& tenths) { return std::vector{Samples(std::stof(tenths) / 10.0f)}; });
        for (const auto& event : events)
            Sound::System().Add(event);
    }

    // Zeros at 1000 samples a second: 0.3 s gives 300 values.
    static std::shared_ptr<const SoundSamples> Samples(float seconds)
    {
        return SoundSamples::FromValues(std::vector<float>(static_cast<size_t>(seconds * 1000)), 1000);
    }

    // Counts frames of 0.1 s until the event is no longer active. It asks before it steps, so a
    // silent event gives 0, and it stops at 100 so that a loop cannot hang the test.
    int FramesActive(std::string_view name, const SceneObject* object = nullptr)
    {
        int frames = 0;
        for (; Sound::IsActive(name, object) && frames < 100; ++frames)
            Step(1, 0.1f);
        return frames;
    }
};

TEST_F(SoundTest, SwitchedVariantSoundsInRealTimeWhateverTheGamesTimeDoes)
{
    SceneObject* const speaker = SceneObject::Create("speaker");
    // The game's time stands still from here on, so the frames counted below can only pass in real
    // time.
    Time::SetScale(0.0f);
    Sound::Post("Call", SoundAction::Play, speaker);
    EXPECT_EQ(FramesActive("Call", speaker), 2) << "the frame in which it is posted, and a tenth of a second";
    Sound::Post("Call", SoundAction::Play, speaker);
    // The switch is set after Play but before any step, and still decides the clip: 0.5 s are five
    // frames, and with the frame of posting that makes 6.
    Sound::Post("Call", SoundAction::SetSwitch, speaker, "switch1");
    // Asked without an object, the event posted for the speaker does not count as active.
    EXPECT_FALSE(Sound::IsActive("Call"));
    EXPECT_EQ(FramesActive("Call", speaker), 6);
}

TEST_F(SoundTest, LoopEndsWithItsObjectAndRestsWhileTheGameIsAway)
{
    SceneObject* const speaker = SceneObject::Create("speaker");
    Sound::Post("Bed", SoundAction::Play, speaker);
    Sound::Post("Call", SoundAction::Play);
    m_engine.SetPaused(true);
    // Ten frames are a full second, far more than the 0.1 s of Call, yet it must still be active
    // after the pause.
    Step(10, 0.1f);
    m_engine.SetPaused(false);
    EXPECT_TRUE(Sound::IsActive("Call"));
    // Two seconds are twenty times the length of the Bed clip, so it is still active because it
    // loops.
    Step(20, 0.1f);
    EXPECT_TRUE(Sound::IsActive("Bed", speaker));
    // Taken while the speaker still exists; afterwards the event can be asked for by this number
    // alone.
    const auto emitter = static_cast<uint64_t>(speaker->InstanceId());
    Destroy(speaker);
    Step(2, 0.1f);
    EXPECT_FALSE(Sound::System().IsActive("Bed", emitter));
}

TEST_F(SoundTest, LastListenerEnabledHears)
{
    SoundListener* const menu = SceneObject::Create("menu")->AddComponent<SoundListener>();
    SoundListener* const player = SceneObject::Create("player")->AddComponent<SoundListener>();
    EXPECT_EQ(SoundListener::Active(), player);
    player->GetObject()->SetActive(false);
    // With the later listener gone the earlier one takes over again; with both off there is none.
    EXPECT_EQ(SoundListener::Active(), menu);
    menu->SetEnabled(false);
    EXPECT_EQ(SoundListener::Active(), nullptr);
}

TEST_F(SoundTest, EventListRegistersItsNamesWhileEnabled)
{
    SceneObject* const original = SceneObject::CreateTemplate("bank");
    original->AddComponent<SoundEventList>()->SetEventNames({"First", "Second"});
    // The names are set on the template, and the list of the active copy is what registers them.
    SceneObject* const bank = Instantiate(*original);
    EXPECT_EQ(SoundEventList::PositionOf("First"), 1) << "0 stands for unknown names";
    EXPECT_EQ(SoundEventList::PositionOf("Second"), 2);
    EXPECT_EQ(SoundEventList::PositionOf("Third"), 0);
    bank->SetActive(false);
    EXPECT_EQ(SoundEventList::PositionOf("Second"), 0);
    // One entry is left with the bank inactive, in keeping with names being numbered from 1.
    EXPECT_EQ(SoundEventList::Registered().size(), 1u);
    DestroyNow(original);
}

TEST_F(SoundTest, SourcePlaysWhatCodeMade)
{
    SoundSource* const source = SceneObject::Create("arcade")->AddComponent<SoundSource>();
    const auto beep = Samples(0.3f);
    source->PlayOnce(beep);
    Step();
    // The test holds one reference itself, so a higher count shows that the samples are in use
    // elsewhere.
    EXPECT_GT(beep.use_count(), 1) << "it plays";
    // Four tenths outlast the 0.3 s of the beep, after which its samples must be let go.
    Step(4, 0.1f);
    EXPECT_EQ(beep.use_count(), 1);
    source->SetVolume(0.0f);
    source->PlayOnce(beep);
    // At volume 0 the beep is not held even after its first frame.
    Step();
    EXPECT_EQ(beep.use_count(), 1);
}

TEST_F(SoundTest, ManagerSetsTheMixAndKeepsBanksByName)
{
    BundleWriter writer("audio", {});
    writer.Add("Game.mixer", ToBinary(ParseJson(R"({"groups": {"Audio": {}}, "values": {"sfxVol": {"volume": "Audio"}},
                                                    "snapshots": {"Effects": {"Quiet": {"Audio": -20}}}})",
                                                "test")));
    writer.Add("Audio.template", ParseJson(R"({"name": "Audio", "components": [
                                                {"type": "SoundManager", "mix": "Game"}]})",
                                           "test"));
    AssetBundle* const bundle = AssetBundle::LoadFromMemory(writer.Finish());
    ASSERT_TRUE(bundle) << testing::PrintToString(m_errors);
    SceneObject* const audio = Instantiate(*bundle->Load<SceneObject>("Audio"));
    SoundManager* const manager = SoundManager::Instance();
    ASSERT_TRUE(manager);

    SceneObject* const first = SceneObject::Create("Grass(Clone)");
    SceneObject* const second = SceneObject::Create("Grass(Clone)");
    manager->Load(*first, "Audio_SoundFX_Footstep");
    manager->Load(*second, "Audio_SoundFX_Footstep");
    // The bank's name is the one given to Load, then "_" and the object's name without "(Clone)".
    // Both objects share it, so each Unload gives back one, the first loaded first.
    manager->Unload("Audio_SoundFX_Footstep_Grass");
    EXPECT_TRUE(first->IsDestroyed());
    EXPECT_FALSE(second->IsDestroyed());
    manager->Unload("Audio_SoundFX_Footstep_Grass");
    // One more than was loaded: unloading a name with no bank left must do no harm.
    manager->Unload("Audio_SoundFX_Footstep_Grass");
    EXPECT_EQ(audio->ChildCount(), 0);

    EXPECT_TRUE(Sound::Mixer().SetValue("sfxVol", -6.0f));
    SoundSnapshot snapshot;
    snapshot.MoveTo(0.0f); // none given
    snapshot = {"Effects", "Quiet"};
    snapshot.MoveTo(0.0f);
    // The player's -6 dB and the snapshot's -20 dB add up to -26 dB, and 10^(-26/20) is about
    // 0.05. Group 0 is "Audio", the one group of this mix.
    EXPECT_NEAR(Sound::Mixer().Gain(0), 0.05f, 0.001f);
    DestroyNow(audio);
    EXPECT_FALSE(SoundManager::Instance());
    EXPECT_EQ(Sound::Mixer().Value("sfxVol"), -6.0f) << "what the player chose outlives the sound objects";
}

} // namespace engine::test
