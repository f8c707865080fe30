// How the levels play: a scripted beginner and one who knows the game try each several times, with what most players
// have by then. Tells how often they arrive, and how many of the dead the beginner sees ahead in each fifth of the way.
// For whoever tunes spawn sections, weapons and crates.
//
// With "weapons", one who knows them tries each weapon alone, as it is when they get it: on the stage that they have
// reached by then, and on the last, where all can be compared. What is only lent has the pistol behind it, whose
// kills count too. "Dry" is the time without a round.
//
// With "journeys", each stage of the side stories and of the events that run this week, with each tier's power. Tiers
// and stages count from 1.
//
// With "stars", whether each stage has what its challenges ask for, with what the story has given by then.
//
//     bench_Pace [tries [elite] [level]]
//     bench_Pace tries weapons [weapon...]
//     bench_Pace tries journeys [event [tier [stage]]]
//     bench_Pace tries stars [level]
#include "Arms.h"
#include "Crowd.h"
#include "Stages.h"
#include "content/GameBalancingManager.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "game/GameModeManager.h"
#include "liveops/EventTracks.h"
#include "liveops/challenges/Challenge.h"
#include "liveops/challenges/ChallengeManager.h"
#include "liveops/events/EventTrackUnlock.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/PlayerDeath.h"
#include "player/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/RecommendedWeaponLevelDefinitions.h"
#include "support/PractisedPlayer.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <map>

using namespace engine;

namespace
{

constexpr float Sight = 45.0f;     // metres, before the fog has them
constexpr float HalfOfView = 0.8f; // metres aside for each one ahead
constexpr int LongestRun = 9000;   // frames
constexpr int FrameOfMountedGun = 600;
constexpr int StarsOfAStage = 4;  // of five, as most players leave it
constexpr int StagesOfAGrade = 3; // for what is won beside the story

struct Tally
{
    struct Stretch
    {
        double frames = 0.0;
        double seen = 0.0;
    };
    int arrivals = 0;
    int kills = 0;
    double way = 0.0; // shares of the level's length
    double frames = 0.0;
    double emptyHanded = 0.0;          // frames
    std::map<std::string, int> deaths; // how often of what
    std::array<Stretch, 5> stretches;
};

double CountSeen(const Vector3& player)
{
    const auto isSeen = [&](const GameObjectPoolReference& zombie) {
        const Vector3 offset = zombie.Instance()->Transform().Position() - player;
        return offset.z < Sight && std::abs(offset.x) < offset.z * HalfOfView;
    };
    return static_cast<double>(std::ranges::count_if(GameContext::Instance()->ZombieManager->Zombies(), isSeen));
}

/// No one event tells of all ways to die.
int StepAndCountKills(SteppedGame& game)
{
    std::vector<Ref<ZombieBehaviour>> living;
    for (const GameObjectPoolReference& zombie : GameContext::Instance()->ZombieManager->Zombies())
        living.emplace_back(zombie.Instance()->GetComponent<ZombieBehaviour>());
    std::erase_if(living, [](const auto& zombie) { return zombie->IsDead(); });
    game.Step();
    return static_cast<int>(
        std::ranges::count_if(living, [](const auto& zombie) { return zombie && zombie->IsDead(); }));
}

void PrintDeaths(const char* whose, const Tally& tally)
{
    if (!tally.deaths.empty())
        std::printf("; %s die of", whose);
    for (const auto& [cause, times] : tally.deaths)
        std::printf(" %s %d", cause.c_str(), times);
}

/// On a run that has begun; `weapon` if it is that which is tried.
void Play(SteppedGame& game, const WeaponDefinition* weapon, ScriptedPlayer&& player, Tally& tally)
{
    const auto context = GameContext::Instance();
    const Ref<WorldManager> world = SteppedGame::World();
    const float length = static_cast<float>(context->GameModeManager->TargetDistance());
    world->m_playerMovement->SetDisableFlatWallDeath(weapon != nullptr); // no weapon helps against a wall

    float share = 0.0f;
    for (int frame = 0; frame < LongestRun && world && context->PlayerDeath->IsAlive(); ++frame)
    {
        const Vector3 place = world->m_playerPhysics->Transform().Position();
        share = std::clamp(place.z / length, 0.0f, 1.0f);
        if (share < 1.0f)
        {
            Tally::Stretch& stretch = tally.stretches[static_cast<size_t>(share * 5)];
            tally.frames += 1.0;
            tally.emptyHanded += context->PlayerAttack->IsUnarmed();
            stretch.frames += 1.0;
            stretch.seen += CountSeen(place);
        }
        if (frame == FrameOfMountedGun && weapon && weapon->IsMounted())
            PlaceMountedGun();
        player.Play();
        tally.kills += StepAndCountKills(game);
    }
    tally.arrivals += !world;
    if (world)
        ++tally.deaths[CauseOfDeath()];
    tally.way += static_cast<double>(share);
    player.LetGo();
    game.LeaveRun();
}

/// Counted from 0. It may lie beyond the story's end.
int StageWhereWon(const WeaponDefinition& weapon)
{
    using Progress = ProgressionConditionData::ProgressType;
    const int target = weapon.GetWeaponLevel(0).m_unlockData.ProgressionTarget;
    if (weapon.m_initialOwnState != WeaponInitialOwnState::LOCKED)
        return weapon.m_initialOwnState == WeaponInitialOwnState::OWNED ? 0 : 1;
    if (weapon.UnlockCondition() == Progress::StoryChallenges)
        return target / StarsOfAStage;
    if (weapon.UnlockCondition() == Progress::DailyGoals)
        return target; // a goal and a stage a day
    return weapon.m_weaponPowerLevelOffset * StagesOfAGrade;
}

/// The latest that the story has given to most by then, and how far it is trained: as the stage advises.
std::pair<const WeaponDefinition*, int> WeaponFor(int stageInStory, int advisedPower)
{
    using Progress = ProgressionConditionData::ProgressType;
    const WeaponDefinition* latest = nullptr;
    for (const auto& weapon : WeaponsToTry())
        if (weapon->m_equippable && StageWhereWon(*weapon) <= stageInStory &&
            (weapon->m_initialOwnState == WeaponInitialOwnState::OWNED ||
             weapon->UnlockCondition() == Progress::StoryChallenges) &&
            (!latest || StageWhereWon(*latest) < StageWhereWon(*weapon)))
            latest = weapon.get();
    return {latest, std::clamp(advisedPower - latest->m_weaponPowerLevelOffset, 0, latest->NumWeaponLevels() - 1)};
}

std::pair<const WeaponDefinition*, int> WeaponForStage(const StoryStage& stage, bool elite)
{
    return WeaponFor(stage.IndexInStory(), GameContext::Instance()
                                               ->BalancingManager->RecommendedWeaponLevelDefinitions()
                                               ->GetRecommendedWeaponLevelForStage(stage.chapter, stage.stage, elite));
}

void TakeWeapon(const WeaponDefinition& weapon, int trainedTo)
{
    PlayerProfile& profile = SteppedGame::Profile();
    profile.SetValue(ProfileKeys::AdaptiveDifficultyLosses, 0); // every try is a first one
    profile.SetValue(ProfileKeys::WeaponLevel(weapon.m_weaponIndex), trainedTo);
    profile.SetValue(ProfileKeys::RunWeaponSlotContents(0), weapon.Name());
    profile.SetValue(ProfileKeys::RunWeaponSlotContents(1),
                     std::string(weapon.Name() == "Pistol01" ? "None" : "Pistol01"));
}

void EnterStage(SteppedGame& game, const std::string& level, bool elite, const std::function<void()>& prepare = {})
{
    const StoryStage stage = *StoryStage::OfLevel(level);
    const auto [weapon, trainedTo] = WeaponForStage(stage, elite);
    game.EnterRun(level, [&, weapon = weapon, trainedTo = trainedTo] {
        PlayerProfile& profile = SteppedGame::Profile();
        TakeWeapon(*weapon, trainedTo);
        profile.SetValue(ProfileKeys::RunChapterIndex, stage.chapter);
        profile.SetValue(ProfileKeys::RunStageChapterIndex, stage.stage);
        profile.SetValue(ProfileKeys::RunStageIndex, stage.IndexInStory());
        profile.SetValue(ProfileKeys::RunPlayingEliteMode, elite);
        if (prepare)
            prepare();
    });
}

void Report(const std::string& what, const std::string& weapon, int tries, const Tally& beginner, const Tally& expert)
{
    std::printf("%s with %s: of %d, %d beginners arrive (%.0f %% of the way, %d kills), %d experts (%d kills); in "
                "sight:",
                what.c_str(), weapon.c_str(), tries, beginner.arrivals, 100 * beginner.way / tries,
                beginner.kills / tries, expert.arrivals, expert.kills / tries);
    for (const Tally::Stretch& stretch : beginner.stretches)
        std::printf(" %.1f", stretch.seen / std::max(stretch.frames, 1.0));
    PrintDeaths("beginners", beginner);
    PrintDeaths("experts", expert);
    std::printf("\n");
    std::fflush(stdout);
}

/// Each try by both players, with the same chances.
void Try(SteppedGame& game, const std::string& what, const std::string& weapon, int tries,
         const std::function<void()>& enter)
{
    Tally beginner, expert;
    for (int run = 0; run < tries; ++run)
    {
        Random::Seed(run);
        enter();
        Play(game, nullptr, ScriptedPlayer(), beginner);
        Random::Seed(run);
        enter();
        Play(game, nullptr, PractisedPlayer(), expert);
    }
    Report(what, weapon, tries, beginner, expert);
}

std::string TrainedName(const std::pair<const WeaponDefinition*, int>& weapon)
{
    return NameOf(*weapon.first) + ' ' + std::to_string(weapon.second + 1);
}

void TryLevel(SteppedGame& game, const std::string& level, int tries, bool elite)
{
    Try(game, level + (elite ? " elite" : ""), TrainedName(WeaponForStage(*StoryStage::OfLevel(level), elite)), tries,
        [&] { EnterStage(game, level, elite); });
}

/// What the stage lends, or else what most have when the event opens to them.
std::pair<const WeaponDefinition*, int> WeaponForJourney(const EventDefinition& event,
                                                         const EventStageDefinition& stage,
                                                         const EventDifficultyData& tier)
{
    for (const int index : stage.m_weaponSlots)
        if (const WeaponDefinition* lent = index >= 0 ? Utils::GetWeaponDefinition(index) : nullptr)
            return {lent, std::clamp(tier.ForceEquipWeaponLevel - 1, 0, lent->NumWeaponLevels() - 1)};
    const auto& events = *GameContext::Instance()->SurvivalEventManager;
    const ProgressionCondition* opens = events.m_eventTrackUnlock->GetTrackUnlockCondition(event.TrackType);
    return WeaponFor(opens ? opens->Target : event.m_campaignLevelUnlockCriteria, tier.GetRecommendedWeaponLevel());
}

/// Which journeys to try; 0 and no name stand for all.
struct Wanted
{
    std::string event;
    int tier = 0;
    int stage = 0;
};

void TryJourney(SteppedGame& game, const std::shared_ptr<EventDefinition>& event, int tries, const Wanted& wanted)
{
    SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    for (int tier = 0; event->GetDifficulty(tier); ++tier)
        for (int index = 0; index < event->GetNumStages(); ++index)
        {
            if ((wanted.tier && wanted.tier != tier + 1) || (wanted.stage && wanted.stage != index + 1))
                continue;
            const EventStageDefinition& stage = *event->GetStage(index);
            const auto weapon = WeaponForJourney(*event, stage, *event->GetDifficulty(tier));
            const auto enter = [&] {
                events.SwitchEventTrack(event->TrackType);
                events.SetCurrentEvent(event);
                events.EventProgress().StartEvent(event);
                events.EnterEventOnDifficulty(tier);
                events.EventProgress().StartJourney();
                game.EnterRun(stage.m_stageName, [&] {
                    PlayerProfile& profile = SteppedGame::Profile();
                    TakeWeapon(*weapon.first, weapon.second);
                    profile.SetValue(ExtensionMethods::EventCurrentLevelIndexKey(event->TrackType), index);
                    profile.SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
                    profile.SetValue(ProfileKeys::RunLevelHeaderSelected, stage.m_stageHeaderName);
                    profile.SetValue(ProfileKeys::RunLevelZombieSpawnDefOverride, stage.m_zombieSpawnDefinition);
                    profile.SetValue(ProfileKeys::RunLevelLightingOverride, stage.m_lightingDef);
                    profile.SetValue(ProfileKeys::RunLevelWeaponSpawnDefOverride, stage.m_weaponSpawnDefinition);
                    profile.SetValue(ProfileKeys::RunLevelZombieProxyOverride,
                                     events.GetNextProxyZombieResource(stage));
                });
            };
            Try(game, stage.m_stageName + " tier " + std::to_string(tier + 1), TrainedName(weapon), tries, enter);
        }
}

void TryJourneys(SteppedGame& game, int tries, const Wanted& wanted)
{
    const SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    game.StepUntil([&] { return events.GetEvent(EventTrackType::Hard).EventDefinition != nullptr; });
    auto all = events.m_sideStoryEventDefinitions;
    for (const auto track :
         {EventTrackType::Easy, EventTrackType::EasyMedium, EventTrackType::Medium, EventTrackType::Hard})
        all.push_back(events.GetEvent(track).EventDefinition);
    for (const auto& event : all)
        if (wanted.event.empty() || event->m_eventUIPrefabName == wanted.event)
            TryJourney(game, event, tries, wanted);
}

void TryWeapon(SteppedGame& game, const WeaponDefinition& weapon, int tries)
{
    const std::vector<std::string> story = LevelsToPlay("");
    std::vector<std::string> levels = {story.back()};
    if (const auto stage = static_cast<size_t>(StageWhereWon(weapon)); stage + 1 < story.size())
        levels.push_back(story[stage]);
    std::printf("%-14s grade %d", NameOf(weapon).c_str(), weapon.m_weaponPowerLevelOffset);
    for (const std::string& level : levels)
    {
        Tally tally;
        for (int run = 0; run < tries; ++run)
        {
            Random::Seed(run); // a weapon fares alike whichever was tried before it
            GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::AdaptiveDifficultyLosses, 0);
            EnterRunWith(game, level, weapon.IsMounted() ? *WeaponsToTry().front() : weapon);
            Play(game, &weapon, PractisedPlayer(), tally);
        }
        std::printf(" | %s: %2d of %d win, %3.0f %% of the way, %3d kills, %2.0f %% dry", level.c_str(), tally.arrivals,
                    tries, 100 * tally.way / tries, tally.kills / tries, 100 * tally.emptyHanded / tally.frames);
    }
    std::printf("\n");
    std::fflush(stdout);
}

// Stars

/// The expert, who also throws what they have where grenades are asked for.
class StarHunter final : public PractisedPlayer
{
public:
    explicit StarHunter(bool throws) : m_throws(throws) {}

protected:
    void Shoot(const Vector3& me, float ahead, float aside) override
    {
        PractisedPlayer::Shoot(me, ahead, aside);
        const auto isInReach = [&](const GameObjectPoolReference& zombie) {
            const Vector3 offset = zombie.Instance()->Transform().Position() - me;
            return offset.z > 8.0f && offset.z < 18.0f && std::abs(offset.x) < 3.0f;
        };
        const bool isWorthIt =
            m_throws && std::ranges::count_if(GameContext::Instance()->ZombieManager->Zombies(), isInReach) >= 3;
        m_keys.Drum(Key::G, isWorthIt);
    }

private:
    bool m_throws;
};

/// Of what the story has given for so many stars; none if nothing fits yet. What lies on the road is found there.
const WeaponDefinition* WeaponForChallenge(const ChallengeDefinition& challenge, int stars)
{
    using Source = ChallengeDefinition::ChallengeDamageSource;
    const WeaponClass wanted =
        challenge.m_damageSource == Source::ATTACHED_GRENADE ? WeaponClass::ASSAULT_RIFLE : challenge.m_weaponClass;
    const bool isFound = wanted == WeaponClass::NONE || wanted == WeaponClass::MOUNTED;
    const WeaponDefinition* latest = nullptr;
    int latestStars = -1;
    for (const auto& weapon : WeaponsToTry())
    {
        const ProgressionConditionData& unlock = weapon->GetWeaponLevel(0).m_unlockData;
        const bool isLocked = weapon->m_initialOwnState == WeaponInitialOwnState::LOCKED;
        const int needed = isLocked ? unlock.ProgressionTarget : 0;
        const bool isWon =
            weapon->m_equippable && needed <= stars &&
            (!isLocked || weapon->UnlockCondition() == ProgressionConditionData::ProgressType::StoryChallenges);
        const bool fits = (isFound || weapon->m_class == wanted) && (challenge.m_weaponWeight == WeaponWeight::NONE ||
                                                                     weapon->m_weight == challenge.m_weaponWeight);
        if (isWon && fits && needed > latestStars)
        {
            latest = weapon.get();
            latestStars = needed;
        }
    }
    return latest;
}

/// The most that was counted in one run; all that is asked for once it was met.
int TryStar(SteppedGame& game, const std::string& level, bool elite, size_t slot, const ChallengeDefinition& challenge,
            const WeaponDefinition& weapon)
{
    using Source = ChallengeDefinition::ChallengeDamageSource;
    EnterStage(game, level, elite, [&] {
        TakeWeapon(weapon, 1);
        SteppedGame::Profile().SetValue(ProfileKeys::RunCompanion,
                                        challenge.m_damageSource == Source::COMPANION ? 0 : -1);
    });
    if (challenge.m_damageSource != Source::SHANK) // which is for those whom the dead have got hold of
        MakeInvincible();
    const Ref<WorldManager> world = SteppedGame::World();
    StarHunter player(challenge.m_damageSource == Source::GRENADE);
    const ChallengeManager::Challenges& counting = world->m_challengeManager->CurrentChallenges();
    int most = 0;
    for (int frame = 0; frame < LongestRun && world && !counting.empty() && most < challenge.m_repetitions; ++frame)
    {
        const Challenge& counted = *counting[slot];
        most = counted.Completions() > 0 ? challenge.m_repetitions : std::max(most, counted.Progress());
        player.Play();
        game.Step();
    }
    player.LetGo();
    game.LeaveRun();
    return most;
}

void TryStars(SteppedGame& game, const std::string& level, int tries, bool elite)
{
    using Action = ChallengeDefinition::ChallengeAction;
    const StoryStage stage = *StoryStage::OfLevel(level);
    const int stars = Constants::ChallengesPerStage * stage.IndexInStory();
    const auto& header =
        *Assets::Load<LevelDefinitionHeader>("definitions", "LevelDefinitions/Headers/" + level + "Header");
    const auto& challenges =
        *Assets::Load<ChallengeDefinitions>("definitions", "Challenges/ChapterChallengeDefinitions");
    const auto& asked = elite ? header.m_challengesElite : header.m_challenges;
    for (size_t slot = 0; slot < asked.size(); ++slot)
    {
        const ChallengeDefinition* challenge = challenges.GetChallenge(asked[slot]);
        if (!challenge || challenge->m_action == Action::SURVIVE || challenge->m_action == Action::GLANCE)
            continue;
        const WeaponDefinition* weapon = WeaponForChallenge(*challenge, stars);
        int most = 0;
        for (int run = 0; weapon && run < tries && most < challenge->m_repetitions; ++run)
        {
            Random::Seed(run);
            most = std::max(most, TryStar(game, level, elite, slot, *challenge, *weapon));
        }
        std::printf("%s %s%s: %s with %s: %d of %d\n", most < challenge->m_repetitions ? "MISSED" : "had",
                    level.c_str(), elite ? " elite" : "", challenge->GetTranslatedDescription().c_str(),
                    weapon ? NameOf(*weapon).c_str() : "nothing that the story has given yet", most,
                    challenge->m_repetitions);
        std::fflush(stdout);
    }
}

} // namespace

int main(int count, char** arguments)
{
    const std::string_view what = count > 2 ? arguments[2] : "";
    const auto numberAt = [&](int place) { return count > place ? std::atoi(arguments[place]) : 0; };
    SteppedGame game({.frame = PhoneFrame, .online = what == "journeys"});
    game.StartMenus();
    const int tries = count > 1 ? std::max(std::atoi(arguments[1]), 1) : 10;
    if (what == "journeys")
        TryJourneys(game, tries, {count > 3 ? arguments[3] : "", numberAt(4), numberAt(5)});
    else if (what == "weapons")
        for (const auto& weapon : WeaponsToTry({arguments + 3, arguments + count}))
            TryWeapon(game, *weapon, tries);
    else if (what == "stars")
        for (const std::string& level : LevelsToPlay(arguments[count - 1]))
            for (const bool elite : {false, true})
                TryStars(game, level, tries, elite);
    else
        for (const std::string& level : LevelsToPlay(arguments[count - 1]))
            TryLevel(game, level, tries, what == "elite");
}
