/*
 * Checks how volumes reach the mixer, how the sounds of a level are kept and removed, how variants
 * of an event are chosen and how event names are registered. The fixture installs a small mixer
 * first and then puts the middleware manager and the audio manager on one object. The sound system
 * and the list of registered names are shared by the whole process, so what a test leaves there
 * outlives it.
 */
#include "presentation/sound/AudioManager.h"

#include "engine/Probe.h"
#include "engine/data/Json.h"
#include "engine/objects/Objects.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundEventList.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/AudioMiddlewareManager.h"
#include "presentation/sound/OptimisedEventListComponent.h"
#include "presentation/sound/OptimisedEventManagerHack.h"

#include <gtest/gtest.h>

using namespace engine;

class AudioManagerTest : public test::EngineTest
{
protected:
    AudioManagerTest()
    {
        // Each value drives one property of one group. The managers and the tests reach them by
        // these names, so both sides have to agree.
        Sound::System().SetMixer(SoundMixer(ParseJson(R"({
            "groups": { "Audio": {}, "Audio/Music": {}, "Audio/SoundFX": {} },
            "values": { "musicVol": { "volume": "Audio/Music" }, "sfxVol": { "volume": "Audio/SoundFX" },
                        "Pitch": { "pitch": "Audio" } } })",
                                                      "Mixer")));
        m_audio = SceneObject::Create("Audio");
        m_audio->AddComponent<AudioMiddlewareManager>();
        m_manager = m_audio->AddComponent<AudioManager>();
    }

    SceneObject* m_audio;
    AudioManager* m_manager;
};

TEST_F(AudioManagerTest, VolumesAreSetInDecibels)
{
    // Decibels are 20 * log10(volume), so one half gives -6.02. Zero would give minus infinity,
    // and -144 stands in for it. Reading the volume goes the other way and has to return what was
    // set.
    for (const auto& [volume, decibels] : {std::pair{0.0f, -144.0f}, {0.5f, -6.0206f}, {1.0f, 0.0f}})
    {
        m_manager->SetMusicVolume(volume);
        EXPECT_NEAR(*Sound::Mixer().Value("musicVol"), decibels, 0.001f);
        EXPECT_NEAR(m_manager->GetMusicVolume(), volume, 0.001f);
    }
    // Muting writes the lowest value to the effects alone; the music keeps the 1 from the last
    // round of the loop.
    m_manager->MuteSFX(true);
    EXPECT_EQ(Sound::Mixer().Value("sfxVol"), -144.0f);
    EXPECT_EQ(m_manager->GetMusicVolume(), 1.0f);
}

TEST_F(AudioManagerTest, SoundsOfALevelAreKeptBelowTheManagerUntilTheRunEnds)
{
    // One object serves for both kinds of sound: the child's name is made of a beginning for the
    // kind and the name of the object, so the two do not collide.
    SceneObject* const grass = SceneObject::Create("Grass");
    m_manager->AddFootstepSFX(*grass);
    m_manager->AddAmbientSFX(*grass);
    EXPECT_TRUE(m_audio->FindChild("Audio_SoundFX_Footstep_Grass"));
    EXPECT_TRUE(m_audio->FindChild("Audio_SoundFX_Environment_Grass"));

    m_manager->RemoveGameSFXComponents();
    EXPECT_FALSE(m_audio->FindChild("Audio_SoundFX_Footstep_Grass"));
    EXPECT_FALSE(m_audio->FindChild("Audio_SoundFX_Environment_Grass"));
}

TEST_F(AudioManagerTest, AVariantIsPlayedForAnEventAndOnlyChosenForAName)
{
    // Any clip asked for is a buffer of 1000 zeros, so the test needs no sound file.
    const auto second = [](const std::string&) {
        return std::vector{SoundSamples::FromValues(std::vector<float>(1000), 1000)};
    };
    const DataNode events =
        ParseJson(R"({"events": {"SFX/Player/Struggle": {"switch": {"switch0": "a", "switch1": "b"}}}})", "Sounds");
    Sound::System().Add(ReadSoundEvents(events, second).front());
    // The order matters: the plain name comes first, while nothing plays yet, and must start
    // nothing. The same event given as a constant then does start.
    Audio::PlaySoundEventWithIndex("SFX/Player/Struggle", 1);
    EXPECT_FALSE(Audio::IsEventActive(Audio::PlayerLastChanceStruggle));
    Audio::PlaySoundEventWithIndex(Audio::PlayerLastChanceStruggle, 1);
    EXPECT_TRUE(Audio::IsEventActive(Audio::PlayerLastChanceStruggle));
}

TEST_F(AudioManagerTest, NamesOfSoundsComeAndGoOnceAFrame)
{
    m_audio->AddComponent<OptimisedEventManagerHack>();
    // The object is inactive while it gets its names, so the component already has them when it is
    // switched on.
    const auto addList = [](std::vector<std::string> names) {
        SceneObject* const object = SceneObject::Create("List");
        object->SetActive(false);
        object->AddComponent<OptimisedEventListComponent>()->SetEventNames(std::move(names));
        object->SetActive(true);
        return object;
    };
    SceneObject* const first = addList({"A", "B", "C"});
    addList({"C", "D"});
    EXPECT_FALSE(Audio::DoesEventExist("A"));
    Step();
    // C is in both lists but counts once: four names and the leading entry make 5. Nothing was
    // known before the step, since the lists are gathered once a frame.
    EXPECT_EQ(SoundEventList::Registered().size(), 5u); // the first is no event
    EXPECT_TRUE(Audio::DoesEventExist("A"));

    // Switching a list off takes its names away at the next step, while those of the other list
    // stay.
    first->SetActive(false);
    Step();
    EXPECT_FALSE(Audio::DoesEventExist("A"));
    EXPECT_TRUE(Audio::DoesEventExist("D"));
    // The list is global, so it is put back to its single leading entry and later tests do not
    // find these names.
    SoundEventList::Registered() = {""};
}
