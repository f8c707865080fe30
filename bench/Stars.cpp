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
#include "game/props/Waypoint.h"
#include "liveops/challenges/Challenge.h"
#include "liveops/challenges/ChallengeManager.h"
#include "player/dying/PlayerDeath.h"
#include "support/PractisedPlayer.h"
#include "utils/Constants.h"
#include "weapons/WeaponLevelDefinition.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <iterator>
#include <map>
#include <ranges>
#include <vector>

using namespace engine;
using Action = ChallengeDefinition::ChallengeAction;
using Source = ChallengeDefinition::ChallengeDamageSource;

namespace
{

/// The expert, who does more often what is asked for: launches, goes from lamp to lamp, or holds their fire.
class StarHunter final : public PractisedPlayer
{
public:
    // Three habits follow from the challenge: launching for attached grenades, never firing where
    // one has to survive and misses reset, and looking 30 metres ahead for waypoints if these are
    // the target.
    explicit StarHunter(const ChallengeDefinition& challenge)
        : m_launches(challenge.m_damageSource == Source::ATTACHED_GRENADE),
          m_holdsFire(challenge.m_action == Action::SURVIVE && challenge.m_missingResets),
          m_reachOfLamps(challenge.m_target == ChallengeDefinition::ChallengeTarget::WAYPOINT ? 30.0f : 0.0f)
    {}

protected:
    void Shoot(const Vector3& me, float ahead, float aside) override
    {
        if (!m_holdsFire)
            PractisedPlayer::Shoot(me, ahead, aside);
    }

    bool IsWorthIt(const SecondaryFireComponent& ability, const Vector3& me) const override
    {
        // For launches, three counted within this range are reason enough; the usual judgement of
        // the practised player is not asked.
        return m_launches ? CountWithin(me, 25.0f, 3.0f) >= 3 : PractisedPlayer::IsWorthIt(ability, me);
    }

    // Picks the nearest waypoint ahead within reach and tells how far aside it lies. Of lamps 12
    // and 20 metres ahead, the first counts; at x = -1.8 the answer is -1.8, at 0.4 it is 0, which
    // still overrides the usual detour. Without a lamp, PractisedPlayer decides.
    std::optional<float> Detour(const Vector3& me) const override
    {
        std::optional<Vector3> next;
        if (m_reachOfLamps > 0.0f)
            for (const Waypoint* lamp : FindComponents<Waypoint>())
            {
                const Vector3 offset = lamp->Transform().Position() - me;
                if (offset.z > 0.0f && offset.z < m_reachOfLamps && (!next || offset.z < next->z))
                    next = offset;
            }
        if (!next)
            return PractisedPlayer::Detour(me);
        return std::abs(next->x) > 0.5f ? next->x : 0.0f;
    }

private:
    bool m_launches;
    bool m_holdsFire;
    // 0 switches the search for lamps off.
    float m_reachOfLamps; // metres
};

// Unlocks of another type than story challenges never count as won. The target is inclusive: 12
// stars open what asks for 12.
bool IsWon(const ProgressionConditionData& unlock, int stars)
{
    return unlock.ProgressionType == ProgressionConditionData::ProgressType::StoryChallenges &&
           unlock.ProgressionTarget <= stars;
}

// Standard ammunition needs no prize. Another kind needs one for this very class and type that the
// stars have already opened.
bool HasAmmo(WeaponClass weaponClass, AmmoType ammo, int stars)
{
    const auto& prizes = GameContext::Instance()->BalancingManager->GachaDefinitions()->m_AmmoDefinitions;
    return ammo == AmmoType::STANDARD || std::ranges::any_of(prizes, [&](const GachaAmmoDefinition& prize) {
               return prize.m_weaponClass == weaponClass && prize.m_ammoType == ammo &&
                      IsWon(prize.m_unlockData, stars);
           });
}

// A challenge for mounted guns restricts the class no more than NONE does. Where misses reset,
// only single fire will do, and attached grenades need a projectile fired by hand at the weapon's
// level 0.
bool Suits(const WeaponDefinition& weapon, const ChallengeDefinition& challenge)
{
    const WeaponClass wanted = challenge.m_weaponClass;
    if (wanted != WeaponClass::NONE && wanted != WeaponClass::MOUNTED && weapon.m_class != wanted)
        return false;
    if (challenge.m_weaponWeight != WeaponWeight::NONE && weapon.m_weight != challenge.m_weaponWeight)
        return false;
    if (challenge.m_missingResets && weapon.m_firingType != WeaponFireType::SINGLE)
        return false;
    return challenge.m_damageSource != Source::ATTACHED_GRENADE ||
           weapon.GetWeaponLevel(0).m_componentLoader.m_ExplosiveProjectiletData.m_manualFiring;
}

/// Of what the story has given for so many stars, the latest three first, or for critical hits the luckiest. None if
/// nothing suits yet. What lies on the road is found there.
std::vector<const WeaponDefinition*> WeaponsForChallenge(const ChallengeDefinition& challenge, int stars)
{
    // Sorted from the highest rank down; a multimap, because weapons of equal rank must all stay,
    // in the order of WeaponsToTry. Unlocks at 30, 12, 45 and 20 stars yield 45, 30 and 20.
    // Weapons that are not locked rank 0 and come last.
    std::multimap<float, const WeaponDefinition*, std::greater<>> ranked;
    for (const auto& weapon : WeaponsToTry())
    {
        const auto& level = weapon->GetWeaponLevel(0);
        const bool isLocked = weapon->m_initialOwnState == WeaponInitialOwnState::LOCKED;
        if (!weapon->m_equippable || (isLocked && !IsWon(level.m_unlockData, stars)) || !Suits(*weapon, challenge) ||
            !HasAmmo(weapon->m_class, challenge.m_ammoType, stars))
            continue;
        ranked.emplace(challenge.m_criticalHit ? level.m_componentLoader.m_critHitData.m_critChance
                       : isLocked              ? static_cast<float>(level.m_unlockData.ProgressionTarget)
                                               : 0.0f,
                       weapon.get());
    }
    std::vector<const WeaponDefinition*> best;
    std::ranges::copy(std::views::values(ranked) | std::views::take(3), std::back_inserter(best));
    return best;
}

/// A challenge of the stage, and how far anybody came with it.
struct Star
{
    // Null for a slot that is not tried: IsHad then says yes, and nothing is run or printed for
    // it.
    const ChallengeDefinition* challenge = nullptr;
    std::vector<const WeaponDefinition*> weapons;
    int most = 0;

    // A challenge with no repetitions given still has to be done once.
    int Needed() const { return std::max(challenge->m_repetitions, 1); }
    bool IsHad() const { return !challenge || most >= Needed(); }
    // Progress of these is not read during the run; the profile tells afterwards whether they were
    // met. It needs a challenge, so callers ask IsHad first.
    bool IsJudgedAtTheEnd() const
    {
        return challenge->m_action == Action::SURVIVE || challenge->m_action == Action::GLANCE;
    }
};
using Stars = std::array<Star, Constants::ChallengesPerStage>;

/// One run for one of them. Whatever else it brings counts as well.
void TryFor(const Star& wanted, const WeaponDefinition& weapon, Stars& stars, SteppedGame& game,
            const std::string& level, bool elite)
{
    const ChallengeDefinition& challenge = *wanted.challenge;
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
    if (!wanted.IsJudgedAtTheEnd() && challenge.m_damageSource != Source::SHANK) // for those whom the dead have got
        MakeInvincible();

    const Ref<WorldManager> world = SteppedGame::World();
    const ChallengeManager::Challenges& counting = world->m_challengeManager->CurrentChallenges();
    StarHunter player(challenge);
    // Ends after 9000 frames (five minutes of play), when the world is gone, when the player dies,
    // or when no star is left to win. A star judged at the end keeps the run going unless an
    // earlier run has won it.
    for (int frame = 0; frame < LongestStage && world && GameContext::Instance()->PlayerDeath->IsAlive() &&
                        !std::ranges::all_of(stars, &Star::IsHad);
         ++frame)
    {
        // Slots here and in stars correspond. A completion counts as the full number whatever the
        // progress says; otherwise the highest progress of all runs stays.
        for (size_t slot = 0; slot < counting.size(); ++slot)
            if (Star& star = stars[slot]; !star.IsHad() && !star.IsJudgedAtTheEnd())
                star.most =
                    counting[slot]->Completions() > 0 ? star.Needed() : std::max(star.most, counting[slot]->Progress());
        player.Play();
        game.Step();
    }
    player.LetGo();
    game.LeaveRun();
    // Read after the run is left, as this is the one place where stars judged at the end are won.
    // The chapter's progress was replaced on entering, and what earlier runs won is kept in most.
    for (size_t slot = 0; slot < stars.size(); ++slot)
        if (stars[slot].challenge && chapter.IsChallengeComplete(stage.stage, static_cast<int>(slot), elite))
            stars[slot].most = stars[slot].Needed();
}

void TryStars(SteppedGame& game, const std::string& level, int tries, bool elite)
{
    // Supposes that the stages before this one gave all their stars; for an elite stage, those of
    // the challenges alone.
    const int starsBefore =
        StagesDoneBefore(*StoryStage::OfLevel(level), elite) * (elite ? Constants::ChallengesPerStage : StarsOfAStage);
    const auto& header =
        *Assets::Load<LevelDefinitionHeader>("definitions", "LevelDefinitions/Headers/" + level + "Header");
    const auto& challenges =
        *Assets::Load<ChallengeDefinitions>("definitions", "Challenges/ChapterChallengeDefinitions");
    const auto& asked = elite ? header.m_challengesElite : header.m_challenges;
    Stars stars;
    for (size_t slot = 0; slot < stars.size(); ++slot)
    {
        const ChallengeDefinition* challenge = challenges.GetChallenge(asked[slot]);
        // Plain survival, which misses do not reset, is left out, as is a slot for which no
        // challenge is found: both stay empty.
        if (challenge && (challenge->m_action != Action::SURVIVE || challenge->m_missingResets))
            stars[slot] = {challenge, WeaponsForChallenge(*challenge, starsBefore)};
    }
    for (const Star& star : stars)
    {
        const WeaponDefinition* weapon = star.weapons.empty() ? nullptr : star.weapons.front();
        // Runs for an earlier star may already have won this one. Then none is made, and the
        // weapon printed is simply the first of its list.
        for (int run = 0; weapon && run < tries && !star.IsHad(); ++run)
        {
            Random::Seed(run);
            // Takes the weapons in turn: with three of them, run 3 has the first again, under
            // another seed.
            weapon = star.weapons[static_cast<size_t>(run) % star.weapons.size()];
            TryFor(star, *weapon, stars, game, level, elite);
        }
        if (!star.challenge)
            continue;
        std::printf("%s %s%s: %s with %s: %d of %d\n", star.IsHad() ? "had" : "MISSED", level.c_str(),
                    elite ? " elite" : "", star.challenge->GetTranslatedDescription().c_str(),
                    weapon ? NameOf(*weapon).c_str() : "nothing that the story has given yet", star.most,
                    star.Needed());
        std::fflush(stdout);
    }
}

} // namespace

int main(int count, char** arguments)
{
    SteppedGame game({.frame = PhoneFrame});
    game.StartMenus();
    // Text that is not a number reads as 0 and so becomes one try.
    const int tries = count > 1 ? std::max(std::atoi(arguments[1]), 1) : 10;
    // The last argument is taken for the level. Without arguments that is the program's name, and
    // with one it may be the number of tries; as neither is a level of the story, all of it is
    // played.
    for (const std::string& level : LevelsToPlay(arguments[count - 1]))
        for (const bool elite : {false, true})
            TryStars(game, level, tries, elite);
}
