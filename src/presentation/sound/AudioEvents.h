/*
 * Gives the code compile-time names for sound events, so that callers pass a constant and not a
 * loose string. Audio derives from the class, which makes a name reachable as Audio::Footsteps.
 * Complete names go straight to a play or stop call, names with {0} or {1} must be formatted
 * first, and a few are beginnings that need the rest appended. A small wrapper marks names whose
 * indexed call also plays. The text is the link to content: a wrong one still compiles and is
 * noticed only by ear.
 */
#pragma once

#include <string_view>

/// The names of all sounds that the game's code asks for; content answers to them. Those with places to fill name one
/// of a kind: of a zombie's gender and the way it holds on, of a weapon, of a companion.
class AudioEvents
{
public:
    /// An event that is played in one of its variants: with a bare name, the variant would only be chosen.
    struct AudioEventString
    {
        // Lets a wrapped name go where a plain one is taken, such as Audio::StopSoundEvent. In a
        // call to PlaySoundEventWithIndex the overload for the wrapper is an exact match and wins
        // over this conversion, so the event is played and then switched.
        constexpr operator std::string_view() const { return EventString; }

        // Only a view, so whoever fills it must keep the characters alive. The constants below
        // point at literals, which last as long as the program.
        std::string_view EventString;
    };

    // Explosions
    static constexpr std::string_view BarrelExplosion = "SFX/BarrelExplosion";
    static constexpr std::string_view GendadeExplosion = "SFX/GrenadeExplosion";
    static constexpr std::string_view FireworksExplosion = "SFX/FireworksExplosion";

    // Player movement
    static constexpr std::string_view Footsteps = "SFX/Player/Footsteps";
    // An event of its own, although its text begins with all of Footsteps; a match by prefix would
    // take both.
    static constexpr std::string_view FootstepsCement = "SFX/Player/Footsteps/Cement";
    static constexpr std::string_view PlayerImpact = "SFX/Player/Impact";
    static constexpr std::string_view PlayerGapJump = "SFX/Player/GapJump";
    static constexpr std::string_view PlayerJump = "SFX/Player/Jump";
    static constexpr std::string_view PlayerStumble = "SFX/Player/Stumble";
    static constexpr std::string_view PlayerZombieGlance = "SFX/Player/ZombieGlance";
    static constexpr std::string_view PlayerSquadFireCommand = "SFX/Player/SquadFireCommand";
    // This and FootLand are bare words without a folder, unlike the SFX/Player names above.
    static constexpr std::string_view FootStepTrigger = "FootStep";
    static constexpr std::string_view FootLandTrigger = "FootLand";

    // Player death and last chance
    static constexpr std::string_view ZombieDeathStartFormat = "SFX/Player/Death/{0}Start{1:D2}";
    // Takes two values. With X and 3, and D2 read as in .NET (at least two digits), it becomes
    // SFX/Player/Death/XStruggle03. std::format does not accept D2, so the pattern needs a
    // formatter that knows this notation.
    static constexpr std::string_view OnZombieStruggleFormat = "SFX/Player/Death/{0}Struggle{1:D2}";
    static constexpr std::string_view OnZombieShankEscapeFormat = "SFX/Player/Death/{0}ShankEscape{1:D2}";
    static constexpr std::string_view OnZombieCompanionEscapeFormat = "SFX/Player/Death/{0}CompanionEscape{1:D2}";
    static constexpr std::string_view OnPlayerDiedFormat = "SFX/Player/Death/{0}Death{1:D2}";
    // This and the bullet death below have no places to fill and can be passed on as they are.
    static constexpr std::string_view OnPlayerDiedFlatWall = "SFX/Player/Death/FlatWall";
    static constexpr std::string_view OnPlayerDiedBullet = "SFX/Player/Death/BulletDeath";
    // One place and no number: X gives SFX/Player/Breathing/X.
    static constexpr std::string_view PlayerBreathingFormat = "SFX/Player/Breathing/{0}";
    // Resembles a filled ZombieDeathStartFormat but has no digits at the end, so that pattern does
    // not produce it.
    static constexpr std::string_view PlayerDeathStart = "SFX/Player/Death/PlayerStart";
    // Because it is wrapped, PlaySoundEventWithIndex with index 2 plays SFX/Player/Struggle and
    // then sets switch2. As a plain string_view the same call would only set the switch, and
    // nothing would start.
    static constexpr AudioEventString PlayerLastChanceStruggle{"SFX/Player/Struggle"};
    static constexpr AudioEventString PlayerLastChanceSavedReaction{"SFX/Player/SavedReaction"};

    // Zombies
    static constexpr std::string_view OnZombieKnockbackFormat = "SFX/Zombie/Knockback/{0}";
    // From here to ZombieDeath the texts are single words without a folder, so a search of content
    // for SFX/Zombie does not lead to them.
    static constexpr std::string_view ZombieIdle = "Idle";
    static constexpr std::string_view ZombieAlert = "Alert";
    static constexpr std::string_view ZombieAttack = "Attack";
    static constexpr std::string_view ZombieDeath = "Death";

    // Weapons
    static constexpr std::string_view GrenadeThrow = "SFX/Weapon/GrenadeThrow";
    static constexpr std::string_view WeaponImpact = "SFX/Weapon/Impact";
    static constexpr std::string_view WeaponImpactCritical = "SFX/Weapon/ImpactCritical";
    static constexpr std::string_view WeaponSwap = "SFX/Weapon/WeaponSwap";
    static constexpr std::string_view NoAmmoTryFire = "SFX/Weapon/NoAmmoTryFire";
    // Audio::PlayWeaponSelect fills in the weapon's name: a weapon named Rifle asks for
    // SFX/WeaponSelect/Rifle. Renaming a weapon therefore changes which event is asked for.
    static constexpr std::string_view WeaponSelectFormat = "SFX/WeaponSelect/{0}";
    // Filled with the weapon's name by Audio::PlayWeaponSingleShot, which may add an underscore
    // and a skin's id. The text without that ending is the fallback, so it is needed even for
    // weapons whose skins have their own sounds.
    static constexpr std::string_view WeaponAudioPrefabPathFormat = "SFX/WeaponShot/{0}";

    // Companions
    static constexpr std::string_view CompanionMaul = "SFX/Companion{0}/Maul";
    // The place is in the folder, not at the end: 2 gives SFX/Companion2/Pant. The sounds of one
    // companion thus share a folder and differ in the last part.
    static constexpr std::string_view CompanionPant = "SFX/Companion{0}/Pant";
    static constexpr std::string_view CompanionWhimper = "SFX/Companion{0}/Whimper";
    static constexpr std::string_view CompanionWeaponCrateAlert = "SFX/Companion{0}/WeaponCrate";
    static constexpr std::string_view CompanionStart = "SFX/Companion{0}/Start";
    static constexpr std::string_view CompanionJump = "SFX/Companion{0}/Jump";
    static constexpr std::string_view CompanionSpecial = "SFX/Companion{0}/Special";
    static constexpr std::string_view CompanionSpecialKill = "SFX/Companion{0}/SpecialKill";
    static constexpr std::string_view CompanionSpecialKillHit = "SFX/Companion{0}/SpecialKillHit";
    // Another notation than D2 above: in .NET it means a width of two and at least two digits, so
    // 3 gives SFX/Soldier/Soldier03/Save. For 0 to 99 both notations yield the same digits.
    static constexpr std::string_view SoldierSave = "SFX/Soldier/Soldier{0,2:00}/Save";
    static constexpr std::string_view SoldierAttack = "SFX/Soldier/Soldier{0,2:00}/Attack";

    // Boss fights
    static constexpr std::string_view BossEntrance = "SFX/Boss/Entrance";
    // The text says DamageLoop, so look for that in content and not for the constant's name.
    static constexpr std::string_view BossWrithe = "SFX/Boss/DamageLoop";
    static constexpr std::string_view BossTaunt = "SFX/Boss/Taunt";
    // Filed under SFX/Boss, so a test for the prefix Music/ does not recognise it as music.
    static constexpr std::string_view BossMusic = "SFX/Boss/Music";
    // A separate event: playing it through Audio posts nothing for BossMusic, which is stopped by
    // its own name.
    static constexpr std::string_view BossMusicEnd = "SFX/Boss/MusicEnd";

    // Music
    static constexpr std::string_view MusicInMenuPrefix = "Music/";
    // Two numbers without padding: 2 and 1 give Music/RunIntensity2Track1. The text starts with
    // MusicInMenuPrefix as well, so that prefix alone does not tell menu music from run music.
    static constexpr std::string_view RunMusicFormat = "Music/RunIntensity{0}Track{1}";
    static constexpr std::string_view MusicStab = "Music/MusicStab";
    static constexpr std::string_view LoadMenuMusic = "Music/MenuLoadLoop";

    // Buttons and menu controls
    static constexpr std::string_view ButtonDefault = "SFX/Button/Press";
    // The other buttons in this group are under SFX/Button, this one under SoundFX/Menu, so its
    // path cannot be derived from theirs.
    static constexpr std::string_view ButtonPlay = "SoundFX/Menu/PressPlay";
    static constexpr std::string_view ButtonCTA = "SFX/Button/PressCTA";
    static constexpr std::string_view ButtonBack = "SFX/Button/PressBack";
    static constexpr std::string_view ButtonLootbagContinue = "SFX/Button/PressLootbagContinue";
    static constexpr std::string_view ButtonChapterSelect = "SFX/Button/ChapterSelect";
    static constexpr std::string_view ButtonLootbagDone = "SFX/Button/PressLootbagDone";
    static constexpr std::string_view ButtonNext = "SFX/Button/PressNext";
    static constexpr std::string_view ButtonSCPurchase = "SFX/Button/SCPurchase";
    static constexpr std::string_view ButtonPCPurchaseSmall = "SFX/Button/PCPurchaseSmall";
    static constexpr std::string_view ButtonPCPurchaseLarge = "SFX/Button/PCPurchaseLarge";
    static constexpr std::string_view ButtonStore = "SFX/Button/PressStore";
    static constexpr std::string_view ButtonArmoury = "SFX/Button/PressArmoury";
    static constexpr std::string_view ButtonStory = "SFX/Button/PressStory";
    static constexpr std::string_view ButtonDaily = "SFX/Button/PressDaily";
    static constexpr std::string_view ButtonBuy = "SFX/Button/PressBuy";
    static constexpr std::string_view HUBModeUnlock = "SFX/Button/ButtonUnlock";
    static constexpr std::string_view ButtonFrame = "SFX/Button/PressFrame";
    // The music slider's text below begins with all of this one; only a comparison of whole names
    // tells them apart.
    static constexpr std::string_view SFXVolumeSlider = "SoundFX/Menu/SettingsVolumeSlider";
    static constexpr std::string_view MusicVolumeSlider = "SoundFX/Menu/SettingsVolumeSliderMusic";
    static constexpr std::string_view MenuTransition = "SFX/Screen/Transition";

    // Menu feedback
    static constexpr std::string_view OfferIntroSlam = "SFX/Offer/IntroSlam";
    static constexpr std::string_view GameChallengeComplete = "SFX/UI/ChallengeComplete";
    static constexpr std::string_view NUFPrompt = "SFX/NUF/Prompt";
    static constexpr std::string_view WeaponBuildButtonPush = "SFX/WeaponBuild/ButtonPush";
    static constexpr std::string_view WeaponBuildImpact = "SFX/WeaponBuild/Impact";
    static constexpr std::string_view WeaponBuildSpin = "SFX/WeaponBuild/Spin";
    static constexpr std::string_view LifesaverTimer = "SFX/UI/LifesaverTimer";

    // Prize crates and loot bags
    static constexpr std::string_view GachaBoxOpen = "SFX/Gacha/LockboxOpen{0}";
    // Only the lockbox above has a place to fill; from here on the names of this group are
    // complete.
    static constexpr std::string_view GachaPartsGeneric = "SFX/Gacha/PartsGeneric";
    static constexpr std::string_view GachaPrizeGeneric = "SFX/Gacha/PrizeGeneric";
    static constexpr std::string_view GachaSoftCurrency = "SFX/Gacha/SoftCurrency";
    static constexpr std::string_view GachaPremiumCurrency = "SFX/Gacha/PremiumCurrency";
    static constexpr std::string_view GachaDogFood = "SFX/Gacha/DogFood";
    static constexpr std::string_view GachaGrenade = "SFX/Gacha/Grenade";
    static constexpr std::string_view GachaShank = "SFX/Gacha/Shank";
    static constexpr std::string_view LootBagOpen = "SFX/LootBag/Open";
    static constexpr std::string_view LootBagEnterSweep = "SFX/LootBag/EnterSweep";

    // Results and story map
    static constexpr std::string_view ResultsScreenSlam = "SFX/Results/ShowResultSlam";
    // Audio::GetStarImpact appends a number from 1 to 5: the first star after a reset gives
    // SFX/Results/StarImpact1, and the fifth and later ones give SFX/Results/StarImpact5. Content
    // has to answer to those five, not to this text alone.
    static constexpr std::string_view ResultsScreenStarImpact = "SFX/Results/StarImpact";
    static constexpr std::string_view ResultsScreenKillCount = "SFX/Results/ResultsKillCounterUp";
    static constexpr std::string_view MapNodeStar = "SFX/Map/NodeStar";
    static constexpr std::string_view MapNodeStarSweep = "SFX/Map/NodeStarSweep";
    static constexpr std::string_view MapNodeUnlock = "SFX/Map/NodeUnlock";
    // The text speaks of kills where the constant speaks of a goal, so a search for one does not
    // find the other.
    static constexpr std::string_view MapNodeGoalIncrement = "SFX/Map/ZombieKillNumber";

    // Daily rewards
    static constexpr std::string_view DailyRewardGoalAchieved = "SFX/DailyReward/GoalAchieved";
    static constexpr std::string_view DailyRewardGoalAchievedFinal = "SFX/DailyReward/GoalAchievedFinal";
    static constexpr std::string_view DailyRewardBannerDrop = "SFX/DailyReward/BannerDrop";
    static constexpr std::string_view DailyRewardSwishPremium = "SFX/DailyReward/SwishPremium";
    static constexpr std::string_view DailyRewardSwishRegular = "SFX/DailyReward/SwishRegular";
    // The small i is part of the text, and string_view compares by case, so it has to stay in step
    // with content.
    static constexpr std::string_view DailyRewardImpact = "SFX/DailyReward/impact";
    static constexpr std::string_view DailyRewardKillCount = "SFX/DailyReward/KillCountUp";
    static constexpr std::string_view DailyRewardKillCountUpEnd = "SFX/DailyReward/EndOfCountUp";
    // At one step per interval this makes twenty steps a second; a count of 40 takes about 2
    // seconds.
    static constexpr float DailyRewardCountIncrementInterval = 0.05f; // seconds

    // Chapter unlock and armory
    static constexpr std::string_view ChapterUnlockedBluePrint = "SFX/ChapterUnlock/Blueprint";
    static constexpr std::string_view ChapterUnlockedPerks = "SFX/ChapterUnlock/Perks";
    static constexpr std::string_view ChapterUnlockedTitle = "SFX/ChapterUnlock/Title";
    static constexpr std::string_view ArmoryWeaponDetailsBuildUpgrade = "SFX/ArmoryWeaponDetails/BuildUpgrade";
    static constexpr std::string_view ArmoryWeaponDetailsStatReveal = "SFX/ArmoryWeaponDetails/StatReveal";
    static constexpr std::string_view ArmoryWeaponDetailsStatIncrement = "SFX/ArmoryWeaponDetails/StatIncrement";
    // Here the place is at the end, after a word that also names the folder: 2 gives
    // SFX/ArmoryCompanionDetails/Purchase/Purchase2. The next two patterns are built the same way.
    static constexpr std::string_view ArmoryCompanionDetailsPurchase =
        "SFX/ArmoryCompanionDetails/Purchase/Purchase{0}";
    static constexpr std::string_view ArmoryCompanionDetailsPanting = "SFX/ArmoryCompanionDetails/Panting/Panting{0}";
    static constexpr std::string_view ArmoryCompanionDetailsWhine = "SFX/ArmoryCompanionDetails/Whine/Whine{0}";
    // The 2 is a fixed part of the text and not a filled place, so no formatting is needed. It is
    // also a different event from ButtonChapterSelect, despite the similar path.
    static constexpr std::string_view ArmoryCompanionDetailsPhoto =
        "SoundFX/MenuSFX/Button/ChapterSelect/UIChapterSelect2";
    // Ten steps a second, half the pace of DailyRewardCountIncrementInterval.
    static constexpr float ArmoryWeaponDetailsStatIncrementInterval = 0.1f; // seconds

    // Live events
    static constexpr std::string_view EventEndTopSurvivors = "SFX/EventEnd/TopSurvivors";
    static constexpr std::string_view EventEndPrizes = "SFX/EventEnd/Prizes";
    static constexpr std::string_view EventEndYourRanked = "SFX/EventEnd/YouRanked";
    static constexpr std::string_view EventStageResultsKillTallySlam = "SFX/EventStageResults/KillTallySlam";
    static constexpr std::string_view EventStageResultsPointFinishedEffect =
        "SFX/EventStageResults/PointFinishedEffect";
    static constexpr std::string_view EventStageResultsPointTrail = "SFX/EventStageResults/PointTrail";
    static constexpr std::string_view EventStageResultsPointTrailFill = "SFX/EventStageResults/PointTrailFill";
    static constexpr std::string_view EventStageResultsTitleSlam = "SFX/EventStageResults/TitleSlam";
    // The texts of this and the next three differ only in their number: 1 for points, 2 for
    // placement, 3 for a new best, 4 for the exit. Swapping two of them still compiles and just
    // plays the wrong sound.
    static constexpr std::string_view EventCelebrationPoints = "SFX/EventCelebration/EventCelebration1";
    static constexpr std::string_view EventCelebrationPlacement = "SFX/EventCelebration/EventCelebration2";
    static constexpr std::string_view EventCelebrationNewBest = "SFX/EventCelebration/EventCelebration3";
    static constexpr std::string_view EventCelebrationExit = "SFX/EventCelebration/EventCelebration4";
    static constexpr std::string_view VIPEnter = "SFX/VIP/VIPEnter";

    // Companion reveal
    static constexpr std::string_view CompanionRevealAtmos = "SFX/DogReveal/PurchaseAtmos";
    static constexpr std::string_view CompanionRevealCameraShot = "SFX/DogReveal/CameraShot";
    // Only this name of the group has a place to fill: 2 gives SFX/DogReveal/DogChat/Chat2.
    static constexpr std::string_view CompanionRevealChat = "SFX/DogReveal/DogChat/Chat{0}";

    // Cutscenes
    static constexpr std::string_view IntroCutscene00 = "SFX/IntroCutscene/01";
    // The constants count from 00 and the events from 01, so the text is one higher than the name:
    // IntroCutscene01 asks for SFX/IntroCutscene/02.
    static constexpr std::string_view IntroCutscene01 = "SFX/IntroCutscene/02";
    static constexpr std::string_view IntroCutscene02 = "SFX/IntroCutscene/03";
    // Begins with CutsceneAudioPrefab, so appending NamePopup to that prefix would ask for this
    // same event.
    static constexpr std::string_view DogCutSceneNameEntryPopup = "SFX/Cutscene/NamePopup";
    static constexpr std::string_view SideStoryUnlockPopup = "SFX/NUF/SideStoryUnlockPopup";
    // Ends in a slash and is only a beginning: the rest is appended directly, without another
    // slash, as with MusicInMenuPrefix.
    static constexpr std::string_view CutsceneAudioPrefab = "SFX/Cutscene/";

    // Vehicles and props
    static constexpr std::string_view APCMetalScrape = "SFX/Vehicle/APC/MetalScrape";
    static constexpr std::string_view APCStartupAndRunning = "SFX/Vehicle/APC/Running";
    // Playing this through Audio posts no stop for APCStartupAndRunning, which is a separate event
    // with its own name.
    static constexpr std::string_view APCShutdown = "SFX/Vehicle/APC/Shutdown";
    static constexpr std::string_view ShotImpactDirt = "SFX/Props/ShotImpact/Dirt";
    static constexpr std::string_view ShotImpactMetal = "SFX/Props/ShotImpact/Metal";
    static constexpr std::string_view JeepRunning = "SoundFX/Jeep/Run";

    // Environment beds
    static constexpr std::string_view Environment = "SoundFX/Environment";
    // Audio::PauseSoundEvent can take the plain Environment name above for a mixer group. The
    // names from here on have a further part and are meant as single events.
    static constexpr std::string_view DayAtmos = "SFX/Environment/DayAtmos";
    static constexpr std::string_view NightAtmos = "SFX/Environment/NightAtmos";
    static constexpr std::string_view ZombieAtmos = "SFX/Environment/ZombieAtmos";
    static constexpr std::string_view CowAtmos = "SFX/Environment/CowAtmos";
    static constexpr std::string_view HeavySnowAtmos = "SFX/Environment/HeavySnowAtmos";
    static constexpr std::string_view LightRainAtmos = "SFX/Environment/LightRainAtmos";
    static constexpr std::string_view MediumSnowAtmos = "SFX/Environment/MediumSnowAtmos";
    // From here to the end of the group the root is SoundFX, while the beds above use SFX. Both
    // roots are in use, so a new constant has to copy the root that its event really has.
    static constexpr std::string_view SwampDayAtmos = "SoundFX/Environment/SwampDayAtmos";
    static constexpr std::string_view SwampNightAtmos = "SoundFX/Environment/SwampNightAtmos";
    static constexpr std::string_view SwampRainAtmos = "SoundFX/Environment/SwampRainAtmos";
    static constexpr std::string_view ForestStormLoomingAtmos = "SoundFX/Environment/ForestStormLoomingAtmos";
    static constexpr std::string_view ForestFireMediumAtmos = "SoundFX/Environment/ForestFireMediumAtmos";
    static constexpr std::string_view ForestFireHeavyAtmos = "SoundFX/Environment/ForestFireHeavyAtmos";
    static constexpr std::string_view NetherworldAtmos = "SoundFX/Environment/NetherworldAtmos";
    static constexpr std::string_view JunkyardAtmos = "SoundFX/Environment/JunkyardAtmos";
    static constexpr std::string_view CanoeStormHeavy = "SoundFX/Environment/CanoeStormHeavy";
    static constexpr std::string_view RiverLight = "SoundFX/Environment/RiverLight";
    // The text ends in StreamAtmos, but the constant of that name further down is another event,
    // SFX/Environment/Stream. Check the text, not the name, when choosing between them.
    static constexpr std::string_view Stream2DAtmos = "SoundFX/Environment/StreamAtmos";
    static constexpr std::string_view SirenAtmos = "SoundFX/Environment/SirenAtmos";
    static constexpr std::string_view IceCavernAtmos = "SoundFX/Environment/IceCavernAtmos";
    // Its counterpart LightRainAtmos is under SFX, so replacing Light by Heavy in that text does
    // not lead here.
    static constexpr std::string_view HeavyRainAtmos = "SoundFX/Environment/HeavyRainAtmos";
    static constexpr std::string_view DistantBattleAtmos = "SoundFX/Environment/DistantBattleAtmos";
    static constexpr std::string_view MineAtmos = "SoundFX/Environment/MineAtmos";
    static constexpr std::string_view ZQ1Atmos = "SoundFX/Environment/ZQ1Atmos";
    static constexpr std::string_view BittenAtmos = "SoundFX/Environment/BittenAtmos";
    static constexpr std::string_view BittenWithHeartbeatAtmos = "SoundFX/Environment/BittenWithHeartbeatAtmos";

    // Atmosphere one-shots and loops
    static constexpr std::string_view BirdsFlyingAwayAtmos = "SFX/Environment/BirdsFlyingAway";
    // The constants of this group end in Atmos while their texts do not, SewerAtmos being the one
    // exception. A text can therefore not be built from a constant's name.
    static constexpr std::string_view BuildingAlarmLoopAtmos = "SFX/Environment/BuildingAlarmLoop";
    static constexpr std::string_view BuildingAlarmMilitaryAtmos = "SFX/Environment/BuildingAlarmMilitary";
    static constexpr std::string_view CarAlarmLoopAtmos = "SFX/Environment/CarAlarmLoop";
    static constexpr std::string_view CarRadioAtmos = "SFX/Environment/CarRadio";
    static constexpr std::string_view DistantChurchbellAtmos = "SFX/Environment/DistantChurchbell";
    static constexpr std::string_view DistantFightAtmos = "SFX/Environment/DistantFight";
    static constexpr std::string_view DistantSirenAtmos = "SFX/Environment/DistantSiren";
    static constexpr std::string_view CarHornHeldAtmos = "SFX/Environment/CarHornHeld";
    static constexpr std::string_view ElectricalHumAtmos = "SFX/Environment/ElectricalHum";
    static constexpr std::string_view FireBurningAtmos = "SFX/Environment/FireBurning";
    static constexpr std::string_view StreamAtmos = "SFX/Environment/Stream";
    static constexpr std::string_view WindMillAtmos = "SFX/Environment/WindMill";
    static constexpr std::string_view OilPumpJackAtmos = "SFX/Environment/OilPumpJack";
    static constexpr std::string_view FireCracklingAtmos = "SFX/Environment/FireCrackling";
    static constexpr std::string_view DistantSingleEnginePlaneAtmos = "SFX/Environment/DistantSingleEnginePlane";
    static constexpr std::string_view DistantHelicopterAtmos = "SFX/Environment/DistantHelicopter";
    static constexpr std::string_view PoliceRadioAtmos = "SFX/Environment/PoliceRadio";
    static constexpr std::string_view HercFlyoverAtmos = "SFX/Environment/HercFlyover";
    static constexpr std::string_view JeepEscapeAtmos = "SFX/Environment/JeepEscape";
    // Not to be confused with CowAtmos in the group above, which is SFX/Environment/CowAtmos. This
    // event and the next two are the only ones of the group under SoundFX.
    static constexpr std::string_view CowMooAtmos = "SoundFX/Environment/CowMoos";
    static constexpr std::string_view SewerAtmos = "SoundFX/Environment/SewerAtmos";
    static constexpr std::string_view FlareAtmos = "SoundFX/Environment/Flare";
    static constexpr std::string_view LightFlickAtmos = "SFX/Environment/LightFlick";
    static constexpr std::string_view LightRainOnMetalAtmos = "SFX/Environment/LightRainOnMetal";
    static constexpr std::string_view HeavyRainOnMetalAtmos = "SFX/Environment/HeavyRainOnMetal";
    static constexpr std::string_view BarnDoorOpensAtmos = "SFX/Environment/BarnDoorOpens";
    // The jeep's sounds are spread out: firing and escape are here, running is SoundFX/Jeep/Run
    // among the vehicles. A change to all of them has to visit both groups.
    static constexpr std::string_view JeepFiringAtmos = "SFX/Environment/JeepFiring";
};
