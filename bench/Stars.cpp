// Whether each stage has what its challenges ask for, with what the story has given by then. Somebody who knows the
// game tries each, and cannot die, but where the way is judged at its end.
//
//     bench_Stars [tries [level]]
#include "Crowd.h"
#include "Equipment.h"
#include "Stages.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/economy/GachaDefinitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "liveops/challenges/Challenge.h"
#include "liveops/challenges/ChallengeManager.h"
#include "player/PlayerDeath.h"
#include "support/PractisedPlayer.h"

#include <cstdio>
#include <cstdlib>

using namespace engine;
using Action = ChallengeDefinition::ChallengeAction;
using Source = ChallengeDefinition::ChallengeDamageSource;

namespace
{

/// The expert, who also throws what they have where grenades are asked for, and holds their fire where a miss is held
/// against them.
class StarHunter final : public PractisedPlayer
{
public:
    explicit StarHunter(const ChallengeDefinition& challenge)
        : m_throws(challenge.m_damageSource == Source::GRENADE),
          m_holdsFire(challenge.m_action == Action::SURVIVE && challenge.m_missingResets)
    {}

protected:
    void Shoot(const Vector3& me, float ahead, float aside) override
    {
        if (!m_holdsFire)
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
    bool m_holdsFire;
};

bool IsWon(const ProgressionConditionData& unlock, int stars)
{
    return unlock.ProgressionType == ProgressionConditionData::ProgressType::StoryChallenges &&
           unlock.ProgressionTarget <= stars;
}

bool HasAmmo(WeaponClass weaponClass, AmmoType ammo, int stars)
{
    const auto& prizes = GameContext::Instance()->BalancingManager->GachaDefinitions()->m_AmmoDefinitions;
    return ammo == AmmoType::STANDARD || std::ranges::any_of(prizes, [&](const GachaAmmoDefinition& prize) {
               return prize.m_weaponClass == weaponClass && prize.m_ammoType == ammo &&
                      IsWon(prize.m_unlockData, stars);
           });
}

/// The latest that the story has given for so many stars; none if nothing fits yet. What lies on the road is found
/// there.
const WeaponDefinition* WeaponForChallenge(const ChallengeDefinition& challenge, int stars)
{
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
        const bool fits =
            (isFound || weapon->m_class == wanted) &&
            (challenge.m_weaponWeight == WeaponWeight::NONE || weapon->m_weight == challenge.m_weaponWeight) &&
            HasAmmo(weapon->m_class, challenge.m_ammoType, stars);
        if (weapon->m_equippable && (!isLocked || IsWon(unlock, stars)) && fits && needed > latestStars)
        {
            latest = weapon.get();
            latestStars = needed;
        }
    }
    return latest;
}

/// The most that was counted in one run; all that is asked for once it was met.
int TryStar(SteppedGame& game, const std::string& level, bool elite, int slot, const ChallengeDefinition& challenge,
            const WeaponDefinition& weapon)
{
    const StoryStage stage = *StoryStage::OfLevel(level);
    PlayerProfile& profile = SteppedGame::Profile();
    ChapterProgress& chapter = profile.ChapterProgress()[static_cast<size_t>(stage.chapter)];
    EnterStage(game, level, elite, [&] {
        Take({&weapon, 1});
        profile.SetValue(ProfileKeys::RunSpecialAmmoEquipped(weapon.m_weaponIndex),
                         static_cast<int>(challenge.m_ammoType));
        profile.SetValue(ProfileKeys::RunCompanion, challenge.m_damageSource == Source::COMPANION ? 0 : -1);
        chapter = ChapterProgress(chapter.ChapterDefinition(), stage.chapter); // what is had is not counted again
    });
    const bool isJudgedAtTheEnd = challenge.m_action == Action::SURVIVE || challenge.m_action == Action::GLANCE;
    if (!isJudgedAtTheEnd && challenge.m_damageSource != Source::SHANK) // which is for those whom the dead have got
        MakeInvincible();

    const Ref<WorldManager> world = SteppedGame::World();
    const ChallengeManager::Challenges& counting = world->m_challengeManager->CurrentChallenges();
    StarHunter player(challenge);
    int most = 0;
    for (int frame = 0; frame < LongestStage && world && GameContext::Instance()->PlayerDeath->IsAlive(); ++frame)
    {
        if (!isJudgedAtTheEnd && !counting.empty())
        {
            const Challenge& counted = *counting[static_cast<size_t>(slot)];
            most = counted.Completions() > 0 ? challenge.m_repetitions : std::max(most, counted.Progress());
            if (most >= challenge.m_repetitions)
                break;
        }
        player.Play();
        game.Step();
    }
    player.LetGo();
    game.LeaveRun();
    return chapter.IsChallengeComplete(stage.stage, slot, elite) ? std::max(challenge.m_repetitions, 1) : most;
}

void TryStars(SteppedGame& game, const std::string& level, int tries, bool elite)
{
    const StoryStage stage = *StoryStage::OfLevel(level);
    const auto& chapter = SteppedGame::Profile().ChapterProgress()[static_cast<size_t>(stage.chapter)];
    // The elite opens with the last star of the chapter.
    const int stagesDone = stage.IndexInStory() + (elite ? chapter.ChapterDefinition().NumStages() - stage.stage : 0);
    const int stars = stagesDone * (elite ? Constants::ChallengesPerStage : StarsOfAStage);
    const auto& header =
        *Assets::Load<LevelDefinitionHeader>("definitions", "LevelDefinitions/Headers/" + level + "Header");
    const auto& challenges =
        *Assets::Load<ChallengeDefinitions>("definitions", "Challenges/ChapterChallengeDefinitions");
    const auto& asked = elite ? header.m_challengesElite : header.m_challenges;
    for (int slot = 0; slot < std::ssize(asked); ++slot)
    {
        const ChallengeDefinition* challenge = challenges.GetChallenge(asked[static_cast<size_t>(slot)]);
        if (!challenge || (challenge->m_action == Action::SURVIVE && !challenge->m_missingResets))
            continue;
        const WeaponDefinition* weapon = WeaponForChallenge(*challenge, stars);
        const int needed = std::max(challenge->m_repetitions, 1);
        int most = 0;
        for (int run = 0; weapon && run < tries && most < needed; ++run)
        {
            Random::Seed(run);
            most = std::max(most, TryStar(game, level, elite, slot, *challenge, *weapon));
        }
        std::printf("%s %s%s: %s with %s: %d of %d\n", most < needed ? "MISSED" : "had", level.c_str(),
                    elite ? " elite" : "", challenge->GetTranslatedDescription().c_str(),
                    weapon ? NameOf(*weapon).c_str() : "nothing that the story has given yet", most, needed);
        std::fflush(stdout);
    }
}

} // namespace

int main(int count, char** arguments)
{
    SteppedGame game({.frame = PhoneFrame});
    game.StartMenus();
    const int tries = count > 1 ? std::max(std::atoi(arguments[1]), 1) : 10;
    for (const std::string& level : LevelsToPlay(arguments[count - 1]))
        for (const bool elite : {false, true})
            TryStars(game, level, tries, elite);
}
