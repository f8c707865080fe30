#include "engine/assets/Assets.h"
#include "engine/data/ObjectJson.h"
#include "engine/objects/Objects.h"
#include "engine/physics/BoxCollider.h"
#include "engine/sound/Sound.h"
#include "game/GameModeManager.h"
#include "game/RunIntensityManager.h"
#include "game/StaticGameEventHub.h"
#include "game/world/Layers.h"
#include "player/dying/PlayerDeath.h"
#include "presentation/places/AtmosSoundManager.h"
#include "presentation/places/AtmosSoundTrigger.h"
#include "presentation/places/AudioSnapshotTrigger.h"
#include "presentation/places/AudioSustainTrigger.h"
#include "presentation/places/EnvironmentAtmosOverride.h"
#include "presentation/places/MovingAudioSource.h"
#include "presentation/sound/AudioEvents.h"
#include "presentation/sound/InGameAudio.h"
#include "run/RunFixture.h"

using engine::SceneObject;
using engine::Sound;

namespace
{

/// The player stands still, and places come to them.
class PlaceSoundTest : public RunTest
{
protected:
    PlaceSoundTest()
    {
        EnterRun("Level01");
        StandStill();
    }

    template <typename Place>
    static SceneObject& MakePlace(const std::string& fields)
    {
        SceneObject* const object = SceneObject::Create("Place");
        object->SetActive(false);
        object->SetLayer(Constants::LayerAtmosSound);
        engine::OverwriteFromJson(R"({"m_isTrigger": true, "m_size": [4, 8, 4]})",
                                  *object->AddComponent<engine::BoxCollider>());
        engine::OverwriteFromJson(fields, *object->AddComponent<Place>());
        Leave(*object);
        object->SetActive(true);
        return *object;
    }
    void Enter(SceneObject& place)
    {
        place.Transform().SetPosition(Player()->Transform().Position());
        Step(10);
    }
    static void Leave(SceneObject& place) { place.Transform().SetPosition({500.0f, 0.0f, 0.0f}); }

    static SceneObject* Player() { return World()->m_playerPhysics.get(); }
    static float LoudnessOf(std::string_view group) { return Sound::Mixer().Gain(*Sound::Mixer().FindGroup(group)); }
    static bool IsHeard(std::string_view event) { return Sound::IsActive(event, Player()); }
};

TEST_F(PlaceSoundTest, TheMixIsThatOfTheLastPlaceStillEntered)
{
    constexpr std::string_view Air = "Audio/SoundFX/Environment";
    const std::string fields = R"({"m_transitionTime": 0.01, "m_entrySnapshot": {"family": "Spatial", "name": ")";
    const float open = LoudnessOf(Air);
    SceneObject& field = MakePlace<AudioSnapshotTrigger>(fields + "Open\"}}");
    SceneObject& barn = MakePlace<AudioSnapshotTrigger>(fields + "Indoors\"}}");
    Enter(field);
    EXPECT_FLOAT_EQ(LoudnessOf(Air), open);
    Enter(barn);
    const float indoors = LoudnessOf(Air);
    EXPECT_LT(indoors, 0.5f * open);
    Leave(field);
    Step(10);
    EXPECT_FLOAT_EQ(LoudnessOf(Air), indoors);
    engine::Destroy(&barn);
    Step(10);
    EXPECT_FLOAT_EQ(LoudnessOf(Air), open) << "it went with the player inside";
}

TEST_F(PlaceSoundTest, ASustainedSoundOutlastsTheGapToTheNextPlace)
{
    const std::string breath = "SFX/Player/Breathing/Heavy"; // a loop that every run has
    const std::string fields = R"({"m_eventName": ")" + breath + "\"}";
    GameContext::Instance()->InGameAudio->PauseBreathing(true);
    SceneObject& first = MakePlace<AudioSustainTrigger>(fields);
    SceneObject& second = MakePlace<AudioSustainTrigger>(fields);
    Enter(first);
    Enter(second);
    EXPECT_TRUE(IsHeard(breath));
    Leave(first);
    Step(40);
    EXPECT_TRUE(IsHeard(breath));
    Leave(second);
    Step(15);
    EXPECT_TRUE(IsHeard(breath));
    Display().OnPauseMenuShown.Raise(true);
    EXPECT_FALSE(IsHeard(breath));
    Display().OnPauseMenuShown.Raise(false);
    GameContext::Instance()->InGameAudio->PauseBreathing(true);
    Enter(first);
    engine::Destroy(&first);
    Step(40);
    EXPECT_FALSE(IsHeard(breath)) << "it went with the player inside";
}

TEST_F(PlaceSoundTest, TheFlareAtACrateIsHeardUntilItIsTaken)
{
    SceneObject& crate = *engine::Instantiate(*engine::Assets::Find<SceneObject>("level_props:WeaponCrate"));
    const SceneObject* const flare = crate.GetComponentInChildren<AtmosSoundTrigger>()->GetObject();
    crate.Transform().SetPosition(Player()->Transform().Position() + engine::Vector3(0, 0, 20));
    Step(10);
    EXPECT_TRUE(Sound::IsActive(AudioEvents::FlareAtmos, flare));
    crate.SetActive(false);
    Step(60);
    EXPECT_FALSE(Sound::IsActive(AudioEvents::FlareAtmos, flare));
}

TEST_F(PlaceSoundTest, APlaceMayHaveItsOwnAir)
{
    const std::string_view air = GameContext::Instance()->InGameAudio->CurrentAtmosEvent();
    ASSERT_TRUE(Sound::IsActive(air));
    SceneObject& barn = MakePlace<EnvironmentAtmosOverride>(R"({"m_audioOverride": "SFX/Environment/ZombieAtmos"})");
    Sound::Post(AudioEvents::ZombieAtmos, engine::SoundAction::Stop);
    Step(150);
    Enter(barn);
    EXPECT_TRUE(Sound::IsActive(AudioEvents::ZombieAtmos));
    EXPECT_FALSE(Sound::IsActive(air));
    Leave(barn);
    Step(10);
    EXPECT_FALSE(Sound::IsActive(AudioEvents::ZombieAtmos));
    EXPECT_TRUE(Sound::IsActive(air));
}

TEST_F(PlaceSoundTest, AMovingSoundIsAlwaysAtTheLastPropOfItsKind)
{
    const std::string alarm(AudioEvents::BirdsFlyingAwayAtmos);
    SceneObject* const spawner = SceneObject::Create("Spawner");
    spawner->SetActive(false);
    engine::OverwriteFromJson(R"({"m_audioClipName": ")" + alarm + "\"}",
                              *spawner->AddComponent<MovingAudioSourceSpawner>());
    spawner->SetActive(true);
    Step(2);
    const SceneObject* const source = World()->GetObject()->FindChild("MovingAudioSource");
    ASSERT_TRUE(source);
    const auto activate = [](float z, std::string_view tag) {
        SceneObject* const prop = SceneObject::Create("Prop");
        SceneObject* const part = SceneObject::Create("Part", prop);
        part->Transform().SetPosition({0.0f, 0.0f, z});
        part->SetTag(tag);
        World()->OnPropActivated.Raise(*prop);
    };
    activate(20.0f, "Untagged");
    EXPECT_FALSE(Sound::IsActive(alarm, source));
    activate(30.0f, "MovingAudioLocator");
    EXPECT_TRUE(Sound::IsActive(alarm, source));
    Sound::Post(alarm, engine::SoundAction::Stop, source);
    activate(40.0f, "MovingAudioLocator");
    EXPECT_FALSE(Sound::IsActive(alarm, source)) << "it begins once";
    EXPECT_FLOAT_EQ(source->Transform().Position().z, 40.0f);
}

TEST_F(PlaceSoundTest, ChanceSoundsComeNeitherTooEarlyNorTooOften)
{
    SceneObject* const object = SceneObject::Create("Atmos");
    object->SetActive(false);
    engine::OverwriteFromJson(R"({"m_triggerChance": 1.1, "m_minTimeBeforeFristTrigger": 1,
                                  "m_retriggerCooldownDelay": 2, "m_maxTriggersPerLevel": 2})",
                              *object->AddComponent<AtmosSoundManager>());
    object->SetActive(true);
    std::vector<int> heardAfter; // tenths of a second
    for (int tenth = 0; tenth < 100; ++tenth)
    {
        const engine::Ref<SceneObject> place = SceneObject::Create("Place");
        AtmosSoundManager::TriggerAtmos(AtmosSound::BirdsFlyingAway, place.get());
        if (Sound::IsActive(AudioEvents::BirdsFlyingAwayAtmos, place.get()))
            heardAfter.push_back(tenth);
        Step(5);
    }
    ASSERT_EQ(heardAfter.size(), 2u);
    EXPECT_NEAR(heardAfter[0], 10, 1);
    EXPECT_NEAR(heardAfter[1], 31, 2);
}

TEST_F(PlaceSoundTest, MusicRisesSoonerThanItFalls)
{
    RunIntensityManager& run = *GameContext::Instance()->RunIntensityManager;
    run.SetEnabled(false); // the test says how hard it presses
    const auto change = [&run](RunIntensity to) { run.OnRunIntensityChanged.Raise(RunIntensity::Low, to); };
    GameContext::Instance()->InGameAudio->OnIntroCutsceneRunStarted(); // from the beginning
    ASSERT_TRUE(IsHeard("Music/RunIntensityLowTrack0"));
    Step(200); // 4 seconds
    change(RunIntensity::High);
    EXPECT_TRUE(IsHeard("Music/RunIntensityLowTrack0"));
    Step(60);
    change(RunIntensity::High);
    EXPECT_TRUE(IsHeard("Music/RunIntensityHighTrack0"));
    EXPECT_FALSE(IsHeard("Music/RunIntensityLowTrack0"));
    Step(400);
    change(RunIntensity::Medium);
    EXPECT_TRUE(IsHeard("Music/RunIntensityHighTrack0"));
    Step(110);
    change(RunIntensity::Medium);
    EXPECT_TRUE(IsHeard("Music/RunIntensityMediumTrack0"));

    run.OnMusicIntensityOverride.Raise(RunIntensity::End);
    change(RunIntensity::Low);
    Step(600);
    change(RunIntensity::High);
    EXPECT_TRUE(IsHeard("Music/RunIntensityEndTrack0")) << "it lasts to the end of the run";
}

TEST_F(PlaceSoundTest, WhoeverIsCaughtNearTheEndIsNotCheeredOn)
{
    const float way = GameContext::Instance()->GameModeManager->GetRemainingRunDistance();
    Player()->Transform().Translate({0.0f, 0.0f, way - 20.0f}, engine::Transform::Space::World);
    Step(5);
    ASSERT_TRUE(IsHeard("Music/RunIntensityEndTrack0"));
    GameContext::Instance()->PlayerDeath->SetAlive(false);
    StaticGameEventHub::InvokeRetryPopupShown();
    Step(5);
    EXPECT_TRUE(IsHeard("Music/RunIntensityLowTrack0"));
    EXPECT_FALSE(IsHeard("Music/RunIntensityEndTrack0"));
}

} // namespace
