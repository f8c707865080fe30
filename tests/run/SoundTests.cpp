/*
 * Checks that the sounds the game asks for exist and start at the right moment. Two questions are
 * put to the sound engine: Post tells whether an event can be played at all, and IsActive whether
 * one is playing, on a given object or anywhere. The tests either cause a sound through the game's
 * own components or post its name directly. Those about levels enter a run first, while those
 * about menus and buttons need only the menus that the fixture has started.
 */
#include "engine/controls/Selectable.h"
#include "engine/data/ObjectJson.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/Sound.h"
#include "player/running/PlayerFootsteps.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/AudioEvents.h"
#include "presentation/sound/AudioTriggerer.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "presentation/sound/InMenuAudio.h"
#include "run/RunFixture.h"
#include "weapons/WeaponQueries.h"

#include <gtest/gtest.h>

using engine::Sound;

namespace
{

/// Of all that a run may ask for, what must never be silent.
constexpr std::string_view NeededEvents[] = {AudioEvents::PlayerImpact,
                                             AudioEvents::PlayerJump,
                                             AudioEvents::PlayerGapJump,
                                             AudioEvents::PlayerStumble,
                                             AudioEvents::PlayerZombieGlance,
                                             AudioEvents::PlayerDeathStart,
                                             AudioEvents::OnPlayerDiedFlatWall,
                                             AudioEvents::OnPlayerDiedBullet,
                                             AudioEvents::WeaponImpact,
                                             AudioEvents::WeaponImpactCritical,
                                             AudioEvents::WeaponSwap,
                                             AudioEvents::NoAmmoTryFire,
                                             AudioEvents::BarrelExplosion,
                                             AudioEvents::GendadeExplosion,
                                             AudioEvents::ButtonDefault,
                                             AudioEvents::GameChallengeComplete,
                                             AudioEvents::LoadMenuMusic,
                                             AudioEvents::MusicStab,
                                             "SFX/Player/Breathing/Moderate",
                                             "SFX/Player/Breathing/Heavy",
                                             "SFX/Player/Breathing/VeryHeavy",
                                             "SFX/Player/Footsteps/Cement",
                                             "SFX/Player/Footsteps/GrassLand",
                                             "SFX/Player/Death/MaleStruggle00",
                                             "SFX/Player/Death/FemaleDeath00",
                                             AudioEvents::BirdsFlyingAwayAtmos,
                                             "SFX/Environment/Train",
                                             "SFX/Zombie/Idle",
                                             "SFX/Zombie/Alert",
                                             "SFX/Zombie/Attack",
                                             "SFX/Zombie/Death",
                                             "SFX/Zombie/Default",
                                             "SFX/Zombie/Knockback/Male",
                                             "SFX/Zombie/Knockback/Female",
                                             "Music/RunIntensityHighTrack0",
                                             "Music/RunIntensityEndTrack0"};

} // namespace

// Follows the change from menu to road: the hub's music plays first, then gives way to that of the
// run, with the air of the place and the steps on top.
TEST_F(RunTest, IsHeardFromItsMusicToItsSteps)
{
    // At the first start there is none before the player has opened something.
    GameContext::Instance()->InMenuAudio->TriggerMusicBasedOnScene("Hub");
    // Taken before the run starts, so that the same listener can be asked again afterwards whether
    // the hub's music has stopped.
    const engine::Ref<engine::SceneObject> menus = InMenuAudio::Listener();
    EXPECT_TRUE(Sound::IsActive("Music/Hub", menus.get()));
    EnterRun("Country");
    StandStill();
    const auto game = GameContext::Instance();
    const engine::SceneObject* const player = game->PlayerMovement->GetObject();
    // A run begins at low intensity, and its music is tied to the player and not to the listener
    // of the menus.
    EXPECT_TRUE(Sound::IsActive("Music/RunIntensityLowTrack0", player));
    EXPECT_FALSE(Sound::IsActive("Music/Hub", menus.get()));
    // Either will do, as the test does not settle whether it is day or night.
    EXPECT_TRUE(Sound::IsActive("SFX/Environment/DayAtmos") || Sound::IsActive("SFX/Environment/NightAtmos"));

    // Raised by hand, so the test need not wait for a step on grass. The ground's name must lose
    // its prefix on the way: FSGrass has to play the event that ends in Grass.
    player->GetComponent<PlayerFootsteps>()->OnFootstep.Raise(nullptr, "FSGrass", true);
    EXPECT_TRUE(Sound::IsActive("SFX/Player/Footsteps/Grass", player));
    // Only asks whether each event can be posted, without waiting for the moment in the game that
    // would call for it. The message names the event that failed.
    for (const std::string_view event : NeededEvents)
        EXPECT_TRUE(Sound::Post(event, engine::SoundAction::Play)) << event;
}

// Here the steps are real: the player runs in each level until the sound of its ground is heard,
// which shows that the ground is recognised and not just that the sound exists.
TEST_F(RunTest, LetsEachLandBeHeardUnderfoot)
{
    // One level for each kind of ground, with the last part of the event's name: Leaves becomes
    // SFX/Player/Footsteps/Leaves.
    constexpr std::pair<const char*, const char*> Lands[] = {
        {"Level02", "Leaves"}, {"Level12", "Mud"}, {"Level13", "Gravel"}, {"Level19", "Dirt"}};
    for (const auto& [level, ground] : Lands)
    {
        EnterRun(level);
        const std::string step = std::string("SFX/Player/Footsteps/") + ground;
        // Asks for the sound on this player only. If the step is not heard while StepUntil waits,
        // the level is named and the next one still gets its turn.
        EXPECT_TRUE(StepUntil([&] { return Sound::IsActive(step, World()->m_playerPhysics.get()); })) << level;
        LeaveRun();
    }
}

TEST_F(RunTest, BringsTheAirOfATownAndWhatStandsInItsStreets)
{
    EnterRun("Level06");
    // Posted in this level and not with NeededEvents, which are posted in Country.
    for (const std::string_view event : {AudioEvents::DistantBattleAtmos, AudioEvents::CarAlarmLoopAtmos})
        EXPECT_TRUE(Sound::Post(event, engine::SoundAction::Play)) << event;
}

TEST_F(RunTest, KnowsTheSoundsOfWhoeverComesToTheBoss)
{
    EnterRun("WrensTale3");
    // The names are written out, so renaming one of these events in the sound data has to be
    // followed here.
    for (const char* event : {"SFX/Zombie/Sheet/Male/Alert", "SFX/Weapon/Mason/FireStart", "SFX/Weapon/Shaw/FireStart",
                              "SFX/Weapon/Cutter/FireStart"})
        EXPECT_TRUE(Sound::Post(event, engine::SoundAction::Play)) << event;
}

TEST_F(RunTest, LetsWeaponsBeHeardWhereTheyAreChosen)
{
    // Goes through the game's own list, so a new weapon without a sound of its own fails here.
    // Entries of class NONE are left out.
    for (const auto& weapon : Utils::GetWeaponList())
        if (weapon->m_class != WeaponClass::NONE)
        {
            Audio::PlayWeaponSelect(*weapon);
            // The event is made from the weapon's name, so the two have to match to the letter.
            EXPECT_TRUE(Sound::IsActive("SFX/WeaponSelect/" + weapon->Name())) << weapon->Name();
        }
}

TEST_F(RunTest, LetsClipsAndControlsBeHeard)
{
    engine::SceneObject* const menu = engine::SceneObject::Create("Menu");
    auto* const generic = menu->AddComponent<GenericMenuSFX>();
    using Generic = GenericMenuSFX::GenericSFX;
    // Pairs each kind of sound with the event it must start. The names follow no common pattern,
    // so they are spelled out.
    const std::pair<Generic, std::string_view> sounds[] = {{Generic::MenuTransition, "SFX/Screen/Transition"},
                                                           {Generic::PartsGeneric, "SFX/Gacha/PartsGeneric"},
                                                           {Generic::Shot, "SFX/Map/ZombieKillNumber"},
                                                           {Generic::Cut, "SFX/ChapterUnlock/Perks"},
                                                           {Generic::Unlock, "SFX/Button/ButtonUnlock"}};
    for (const auto& [sound, event] : sounds)
    {
        // The event must be silent first; otherwise the check after TriggerAudio could be met by
        // something that was already playing.
        EXPECT_FALSE(Sound::IsActive(event)) << event;
        generic->TriggerAudio(sound);
        EXPECT_TRUE(Sound::IsActive(event)) << event;
    }
    // None has no event to start. The call is here to show that it can be made without harm to the
    // test.
    generic->TriggerAudio(Generic::None);

    auto* const own = menu->AddComponent<MenuAudioTrigger>();
    // Sets the field from JSON, so PlaySound has to use a name that came with the data and not one
    // passed in code.
    engine::OverwriteFromJson(R"({"m_eventName": "SFX/Offer/IntroSlam"})", *own);
    own->PlaySound();
    EXPECT_TRUE(Sound::IsActive("SFX/Offer/IntroSlam"));

    auto* const placed = menu->AddComponent<AudioTriggerer>();
    placed->PlayAudio("SFX/WeaponBuild/Spin");
    // This component plays on the object it belongs to, so the question names the menu. Stopping
    // must work at once, as no frame passes before the next check.
    EXPECT_TRUE(Sound::IsActive("SFX/WeaponBuild/Spin", menu));
    placed->StopAudio("SFX/WeaponBuild/Spin");
    EXPECT_FALSE(Sound::IsActive("SFX/WeaponBuild/Spin", menu));
}

TEST_F(RunTest, LetsEveryButtonBeHeard)
{
    engine::SceneObject* const screen = engine::SceneObject::Create("Screen");
    // Makes a child of the screen that is switched off, because the search for buttons below must
    // find hidden ones as well.
    const auto add = [screen](const char* name) {
        engine::SceneObject* const object = engine::SceneObject::Create(name, screen);
        object->SetActive(false); // not on this page
        return object;
    };
    auto* const back = add("Back")->AddComponent<engine::Button>();
    // This button gets its own sound before the whole screen is supplied.
    // AddButtonSoundsToHierarchy must respect that and give the default only to the other one.
    engine::OverwriteFromJson(R"({"m_buttonSound": "Back"})", *back->GetObject()->AddComponent<ButtonAudioTrigger>());
    auto* const other = add("Other")->AddComponent<engine::Button>();
    ButtonAudioTrigger::AddButtonSoundsToHierarchy(*screen);
    // Switched on only after the sounds were added, in the order in which a hidden page would be
    // opened.
    for (engine::Button* button : {back, other})
        button->GetObject()->SetActive(true);

    // Back has to be pressed first: once the other button has played the default sound, its
    // silence could no longer be checked.
    back->Press();
    EXPECT_TRUE(Sound::IsActive(AudioEvents::ButtonBack));
    EXPECT_FALSE(Sound::IsActive(AudioEvents::ButtonDefault));
    other->Press();
    EXPECT_TRUE(Sound::IsActive(AudioEvents::ButtonDefault));
}
