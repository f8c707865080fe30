/*
 * Collects values from the profile, the stored counters, the run statistics and the live managers,
 * and appends them to events that the caller creates and sends. It keeps no state and writes
 * nothing to the save, so each value is as it stands at the moment of the call. AppendLevelParams
 * leads the level events: it reads the mode once, passes it to the file's local helpers, and adds
 * the outcome only at a level's end. The run keys of the profile must therefore still describe
 * that run when it is called.
 */
#include "telemetry/TrackingHelper.h"

#include "base/Format.h"
#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/device/Parameters.h"
#include "core/log/Log2.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "game/RunOutcome.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/dying/PlayerDeath.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "telemetry/AnalyticEvent.h"
#include "telemetry/Tracking.h"
#include "telemetry/TrackingStorage.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <array>

using Brenzo::Core::Storage::KeyValueStorage;

namespace
{

int32_t ProfileNumber(std::string_view key)
{
    return Game::Profile().GetValue(key);
}

// A counter that was never written reads as 0, so a new save sends zeros and not gaps.
int32_t Counter(std::string_view key)
{
    return TrackingStorage::GetValue(key, 0);
}

// Side stories run under GameMode::Event, so the mode alone cannot tell them apart. The event
// manager is asked only in that mode.
bool IsSideStoryRun(GameMode mode)
{
    return mode == GameMode::Event && Game::Events().IsSideStoryEvent();
}

/// What the player takes along, by slot; none for an empty one.
using Loadout = std::array<const WeaponDefinition*, 2>;

Loadout ChosenWeapons()
{
    Loadout weapons{};
    for (size_t slot = 0; slot < weapons.size(); ++slot)
        weapons[slot] = Utils::GetWeaponDefinitionFromName(
            Game::Profile().GetValue(ProfileKeys::RunWeaponSlotContents(static_cast<int>(slot))).ToString());
    return weapons;
}

/// "first,second". Without a first weapon the comma still tells that it is the second.
template <typename Describe>
std::string ListLoadout(const Loadout& weapons, const Describe& describe)
{
    // With weapons A and B this gives "A,B", with only the first "A", with only the second ",B",
    // and with none an empty text.
    std::string list;
    if (weapons[0])
        list = describe(*weapons[0]);
    if (weapons[1])
        list += "," + describe(*weapons[1]);
    return list;
}

// The four lists are built from the same loadout in the same order, so the entry at one position
// in each of them belongs to the same weapon.
void AppendLoadout(AnalyticEvent& event, const Loadout& weapons, GameMode mode)
{
    event.AddString("Weapons", ListLoadout(weapons, [](const WeaponDefinition& weapon) {
                        const int skin = GameContext::Instance()->WeaponSkinsManager->GetEquippedWeaponSkin(weapon);
                        // A negative skin means none is equipped, and the name is then sent
                        // without a suffix. Skin 0 is a real value and gives "Name_0".
                        return skin >= 0 ? base::Format("{0}_{1}", weapon.Name(), skin) : weapon.Name();
                    }));
    // The weapon's own offset is added to its current level: level 3 with an offset of 10 is sent
    // as "13". The daily mode is passed on because the level lookup distinguishes it.
    event.AddString("WeaponLevels", ListLoadout(weapons, [mode](const WeaponDefinition& weapon) {
                        return std::to_string(Utils::GetWeaponCurrentLevel(weapon, mode == GameMode::Daily) +
                                              weapon.m_weaponPowerLevelOffset);
                    }));
    event.AddString("WeaponPerks", ListLoadout(weapons, [](const WeaponDefinition& weapon) {
                        return SpecialAmmoHelpers::GetAmmoTypeName(weapon.m_weaponIndex, true);
                    }));
    event.AddString("OtherAvailableWeaponPerks", ListLoadout(weapons, [](const WeaponDefinition& weapon) {
                        const AmmoType chosen = SpecialAmmoHelpers::GetSelectedAmmo(weapon.m_weaponIndex, true);
                        return std::to_string(Utils::GetNumPerkTypesAvailableExcluding(weapon, chosen, false));
                    }));
}

// Having no companion at all is tested first, so such a player is reported as "None Available" and
// not as someone who chose to go without. An index that has no definition gives an empty text.
std::string ChosenCompanion()
{
    if (Utils::GetNumAdoptedCompanions() == 0)
        return "None Available";
    const int32_t index = ProfileNumber(ProfileKeys::RunCompanion);
    if (index < 0)
        return "None Selected";
    const CompanionDefinition* companion = Utils::GetCompanionDefinition(index);
    return companion ? companion->m_prefabName : "";
}

/// From 1, but for the daily mode, which counts days.
int32_t LevelNumber(GameMode mode)
{
    // Story and event indexes are stored from 0, so index 0 is sent as 1. Side stories keep their
    // index under a different key from other events. A mode that is not listed falls through to
    // -1.
    switch (mode)
    {
    case GameMode::Story:
        return ProfileNumber(ProfileKeys::RunStageChapterIndex) + 1;
    case GameMode::Event:
        return ProfileNumber(IsSideStoryRun(mode) ? ProfileKeys::RunSideStoryStageIndex
                                                  : ProfileKeys::RunEventStageIndex) +
               1;
    case GameMode::Daily:
        return ProfileNumber(ProfileKeys::RunDailyModeIndex);
    }
    return -1;
}

void AppendEvent(AnalyticEvent& event)
{
    event.AddString("LTEID", Utils::ConvertEventNameFormat(Game::Events().GetEventName()));
    // A negative tier means that none is selected, and the parameter is then left out. Tier 0 is
    // valid and is sent.
    if (const int difficulty = Game::Events().SelectedDifficultyTierIndex(); difficulty >= 0)
        event.AddInt("Difficulty", difficulty);
}

void AppendAttempts(AnalyticEvent& event, GameMode mode)
{
    constexpr std::string_view attempts = "ov:AttemptsOnThisLevel";
    if (mode == GameMode::Story)
    {
        // Attempts are sent even when they are 0, but wins only from 1 up: 3 runs without a win
        // send only "ov:AttemptsOnThisLevel" with 3.
        const auto runs = TrackingHelper::GetStoryAttempts();
        if (runs.won > 0)
            event.AddInt("ov:SurvivedAttemptsOnThisLevel", runs.won);
        event.AddInt(attempts, runs.begun);
    }
    else if (mode == GameMode::Daily)
        if (const int32_t runs = ProfileNumber(ProfileKeys::DailyModeNumAttempts); runs != -1)
            event.AddInt(attempts, runs);
}

void AppendRunStatistics(AnalyticEvent& event, const RunTrackingStats& run)
{
    // The total takes in all three tallies while only the first two are also sent on their own.
    // With 5, 3 and 1 the event has 9, 5 and 3, and the third can be worked out as the difference.
    const auto& kills = run.m_zombiesKilledOnRun;
    event.AddFloat("AverageFPS", run.AverageFPS())
        .AddString("Grenades", base::Format("{0},{1},{2}", run.m_grenadesOnStartRun, run.m_grenadesCollectedOnRun,
                                            run.m_grenadesUsedOnRun))
        .AddString("Crates", base::Format("{0},{1}", run.m_cratesAvailableOnRun, run.m_cratesCollectedOnRun))
        .AddInt("Zombies Killed", kills[0] + kills[1] + kills[2])
        .AddInt("weapon1ZombieKilled", kills[0])
        .AddInt("weapon2ZombieKilled", kills[1])
        .AddInt("Moves", run.m_timesWeaponSwappedOnRun);
    // A z of 0 or less is taken as no recorded position, and the parameter is left out. Otherwise
    // both numbers are rounded to two decimals, for example "1.50,12.25".
    if (const auto [x, z] = run.KnifeUsedLocation; z > 0.0f)
        event.AddString("knifeXZ", base::Format("{0:0.00},{1:0.00}", x, z));
}

void AppendScore(AnalyticEvent& event, GameMode mode)
{
    // Stays -1 for modes without a score, such as Story and side stories, and is then not sent. A
    // score of 0 is sent.
    int32_t score = -1;
    // Each completed round of the challenge is worth its full target, and the progress of the
    // current round comes on top. Two rounds of 50 with 30 in the third give 30 + 2 * 50 = 130.
    if (mode == GameMode::Daily)
        score = ProfileNumber(ProfileKeys::RunChallengeProgress(0)) +
                ProfileNumber(ProfileKeys::RunChallengeComplete(0)) * ProfileNumber(ProfileKeys::RunChallengeTarget(0));
    else if (mode == GameMode::Event && !IsSideStoryRun(mode))
    {
        event.AddInt("TotalScore", Game::Events().EventProgress().JourneyPoints());
        score = Game::Events().EventProgress().LastRunPoints();
    }
    if (score != -1)
        event.AddInt("Score", score);
}

void AppendResult(AnalyticEvent& event, GameMode mode)
{
    const int32_t result = ProfileNumber(ProfileKeys::RunResult);
    // GetRunResultParam counts chapters from 1, so the stored index is raised by one here.
    // LevelNumber already counts that way for Story, the one mode in which the function looks at
    // it.
    event.AddInt("Result",
                 TrackingHelper::GetRunResultParam(result, Game::Profile(), mode,
                                                   ProfileNumber(ProfileKeys::RunChapterIndex) + 1, LevelNumber(mode)));
    // The last death is kept outside the run's own data, so after a run that was not lost it would
    // describe some earlier one.
    if (result != RunOutcome::Lost)
        return;
    const PlayerDeath::DeathResult& death = PlayerDeath::LastDeathResult();
    event.AddFloat("DeathX", death.deathX)
        .AddFloat("DeathZ", death.deathZ)
        .AddInt("DeathType", static_cast<int32_t>(death.deathType));
}

/// "1,0,0,1,0"
std::string StageChallenges()
{
    const auto& chapters = Game::Profile().ChapterProgress();
    // The cast turns a negative index into a very large number, so the single comparison below
    // rejects it together with one past the end.
    const auto chapter = static_cast<size_t>(ProfileNumber(ProfileKeys::RunChapterIndex));
    if (chapter >= chapters.size())
        return "";
    const int32_t stage = ProfileNumber(ProfileKeys::RunStageChapterIndex);
    // Elite and ordinary runs of a stage have separate challenge results, and this picks which of
    // them is listed.
    const bool elite = Game::Profile().GetValue(ProfileKeys::RunPlayingEliteMode);
    std::string list;
    for (int challenge = 0; challenge < Constants::ChallengesPerStage; ++challenge)
        list += std::string(challenge > 0 ? "," : "") +
                (chapters[chapter].IsChallengeComplete(stage, challenge, elite) ? "1" : "0");
    return list;
}

/// Weapons that the player left at home.
void AppendOtherWeapons(AnalyticEvent& event, const Loadout& loadout)
{
    // Without a header it cannot be decided which weapons the level allows, so the parameter is
    // left out instead of being sent as 0.
    const auto* level = Utils::GetLevelHeader(Game::Profile().GetValue(ProfileKeys::RunLevelHeaderSelected).ToString());
    if (!level)
        return;
    // Weapons are matched by address, so the list and the loadout must refer to the same
    // definition objects. An empty loadout slot is null and excludes nothing.
    event.AddInt("OtherAvailableWeapons",
                 static_cast<int32_t>(std::ranges::count_if(Utils::GetWeaponList(), [&](const auto& weapon) {
                     return std::ranges::find(loadout, weapon.get()) == loadout.end() &&
                            Utils::IsWeaponAllowedInLevel(*weapon, Game::Profile(), *level);
                 })));
}

} // namespace

TrackingHelper::StoryAttempts TrackingHelper::GetStoryAttempts()
{
    return {.begun = Counter(StoryAttemptsKey(TrackingStorage::StoryLevelAttemptsKeyFormat)),
            .won = Counter(StoryAttemptsKey(TrackingStorage::StoryLevelSuccessfulAttemptsKeyFormat))};
}

// Fills the format with chapter, stage and elite flag, in that order. Chapter index 0 and stage
// index 2 in elite mode give 1, 3 and 1. The result names a counter in the save, so a change to
// the order or to the counting from 1 would cut existing saves off from their numbers.
std::string TrackingHelper::StoryAttemptsKey(std::string_view format)
{
    return base::Format(format, ProfileNumber(ProfileKeys::RunChapterIndex) + 1,
                        ProfileNumber(ProfileKeys::RunStageChapterIndex) + 1,
                        Game::Profile().GetValue(ProfileKeys::RunPlayingEliteMode).ToBoolean() ? 1 : 0);
}

void TrackingHelper::AppendCommonSegmentationParameters(AnalyticEvent& event)
{
    using Storage = TrackingStorage;
    const PlayerProfile& profile = Game::Profile();
    // The texts with commas are read by position, so their order must not change. "ov:ModesPlayed"
    // lists story, daily, event and side story: "12,3,5,0" means 12 story ends and no side story.
    // The average weapon level is cut to a whole number, so 7.5 is sent as 7.
    event.AddInt("ov:LevelEnds", Counter(Storage::LevelEndsKey))
        .AddInt("ov:LevelStarts", Counter(Storage::LevelStartsKey))
        .AddInt("ov:WorldProgress", profile.GetNumStoryStagesCompleted())
        .AddInt("ov:PlayTime", Counter(Storage::TotalPlayTimeKey))
        .AddInt("ov:Sessions", Counter(Storage::SessionsKey))
        .AddInt("ov:ActiveDays", Counter(Storage::ActiveDaysKey))
        .AddString("ov:ModesPlayed",
                   base::Format("{0},{1},{2},{3}", Counter(Storage::LevelEndsStoryKey),
                                Counter(Storage::LevelEndsDailyKey), Counter(Storage::LevelEndsEventKey),
                                Counter(Storage::LevelEndsEventSideStoryKey)))
        .AddString("ov:ChallengeCount", base::Format("{0},{1}", profile.TotalStoryStageChallengesComplete(),
                                                     ProfileNumber(ProfileKeys::DailyModeGoalsEarned)))
        .AddInt("ov:PlayerProgress", static_cast<int32_t>(Utils::GetAverageOfTopTwoWeaponLevels()));
    AddOrbaltUserID(event);
}

void TrackingHelper::AddOrbaltUserID(AnalyticEvent& event)
{
    // The key appears with the first sign-in that Tracking::OnUserLogin handles. Until then the
    // event has no "OrbaltID" at all, which differs from an ID of 0.
    if (KeyValueStorage::Contains(TrackingStorage::OrbaltIDKey))
    {
        int64_t id = KeyValueStorage::GetValue(TrackingStorage::OrbaltIDKey, 0);
        // A stored 0 falls back to the copy that Tracking::CacheAccount put in the profile. There
        // -1 means that nothing was cached, and 0 is then sent as it is.
        if (id == 0)
        {
            Log2::Log(LogLevel::Exception, Log2::Analytics, "Tried to add OrbaltID but no valid ID was found.");
            if (const int64_t cached = Game::Profile().GetValue(ProfileKeys::CachedOrbaltID); cached != -1)
                id = cached;
        }
        event.Add("OrbaltID", id);
    }
    // Added whether or not there was an ID above, and empty while no profile ID is stored.
    event.AddString("gamerProfileID", TrackingStorage::GetValue(TrackingStorage::GamerProfileIDKey, std::string()));
}

// The first part is the same for start and end, so both events of a run can be matched by mode,
// level and loadout. The profile's run keys must be set before the start event and left unchanged
// until the end event is built.
void TrackingHelper::AppendLevelParams(AnalyticEvent& event, bool isLevelStart)
{
    const GameMode mode = Game::Profile().GetCurrentGameMode();
    event.AddString("Mode", GetModeString());
    if (mode == GameMode::Story)
        event.AddString("WorldIndex", std::to_string(ProfileNumber(ProfileKeys::RunChapterIndex) + 1));
    event.AddString("LevelIndex", std::to_string(LevelNumber(mode)));
    if (mode == GameMode::Event)
        AppendEvent(event);
    AppendAttempts(event, mode);
    // Looked up once and used again for AppendOtherWeapons, so the weapons listed as taken are
    // exactly those left out of the other count.
    const Loadout loadout = ChosenWeapons();
    AppendLoadout(event, loadout, mode);
    event.AddString("Dog", ChosenCompanion())
        .AddString("GraphicsSetting", base::EnumToText(DeviceQualityManager::CurrentQuality()));
    // What follows describes how the run went. At a start those values would still be from an
    // earlier run or not be set.
    if (isLevelStart)
        return;

    // The pointer is set in Tracking::OnCreate. Without it only the run statistics are missing,
    // and the score and result still follow.
    if (const auto& tracking = GameContext::Instance()->Tracking)
        AppendRunStatistics(event, tracking->RunTrackingStats());
    AppendScore(event, mode);
    AppendResult(event, mode);
    if (mode == GameMode::Daily)
        event.AddInt("gameProgress", ProfileNumber(ProfileKeys::DailyModeProgress));
    if (mode == GameMode::Story)
        event.AddString("stageChallenge", StageChallenges());
    if (mode != GameMode::Daily)
        AppendOtherWeapons(event, loadout);
    event.AddString("VO Skipped", CutsceneManager::Skipped ? "true" : "false");
}

void TrackingHelper::AddFormFactor(AnalyticEvent& event)
{
    event.AddString("FormFactor", Brenzo::Core::Parameters::IsTablet() ? "Tablet" : "Phone");
}

void TrackingHelper::AppendEventRank(AnalyticEvent& event)
{
    const auto game = GameContext::Instance();
    // The mode is checked last because it needs only the profile, while the leaderboard below
    // needs both the context and the manager.
    if (!game || !game->SurvivalEventManager || Game::Profile().GetCurrentGameMode() != GameMode::Event)
        return;
    const auto board = game->SurvivalEventManager->Leaderboard();
    // A board that is not there and a player without a score on it are treated alike: no rank is
    // added, so no made-up 0 is sent.
    if (const auto* own = board ? board->PlayersScore() : nullptr)
        event.AddInt("OnlinePlayerRank", static_cast<int32_t>(own->Rank));
}

std::string TrackingHelper::GetModeString()
{
    const GameMode mode = Game::Profile().GetCurrentGameMode();
    // The elite flag counts only in Story, so a flag left set in the profile does not change the
    // name of another mode.
    if (mode == GameMode::Story && Game::Profile().GetValue(ProfileKeys::RunPlayingEliteMode).ToBoolean())
        return "Story_Elite";
    return IsSideStoryRun(mode) ? "Side_Stories" : base::EnumToText(mode);
}

// Starts with the plain mode name and not with GetModeString, so an elite run begins with "Story"
// and a side story with "Event". Only Story adds its place: chapter index 1 and stage index 4 give
// "Story_2.5_" before the level's name.
std::string TrackingHelper::GetLevelKey()
{
    const GameMode mode = Game::Profile().GetCurrentGameMode();
    const std::string place = mode == GameMode::Story
                                  ? base::Format("_{0}.{1}_", ProfileNumber(ProfileKeys::RunChapterIndex) + 1,
                                                 ProfileNumber(ProfileKeys::RunStageChapterIndex) + 1)
                                  : "_";
    return base::EnumToText(mode) + place + Game::Profile().GetValue(ProfileKeys::RunLevelSelected).ToString();
}

int32_t TrackingHelper::GetRunResultParam(int32_t runResult, const PlayerProfile& profile, GameMode mode,
                                          int32_t chapterNumber, int32_t levelNumber)
{
    switch (runResult)
    {
    case RunOutcome::Won:
        // Only the first challenge of the run decides between 1 and 2, and only in Story. A win in
        // another mode is always 1.
        return mode == GameMode::Story && profile.GetValue(ProfileKeys::RunChallengeComplete(0)).ToInt32() >= 1 ? 2 : 1;
    case RunOutcome::Lost:
    {
        if (mode != GameMode::Story)
            return 0;
        // Checked before 1 is subtracted below, so the index cannot become negative.
        if (chapterNumber < 1)
            return -1;
        const auto& chapters = profile.ChapterProgress();
        const auto chapter = static_cast<size_t>(chapterNumber - 1);
        // The highest stage counts from 0 and the level from 1. Losing level 3 compares against 2:
        // a highest stage of 2 gives 4, a highest stage of 1 gives 0. A chapter without progress
        // data also gives 0.
        return chapter < chapters.size() && chapters[chapter].HighestStageCompleted() >= levelNumber - 1 ? 4 : 0;
    }
    case RunOutcome::Left:
        return 3;
    default:
        return -1;
    }
}
