// What the kills of a run are worth in an event.

#include "companions/Squad.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/weapons/AmmoDefinition.h"
#include "core/log/Log2.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "liveops/events/EventProgress.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"

#include <algorithm>
#include <cmath>

namespace
{

/// Multipliers come from the web.
int ToWhole(float number)
{
    constexpr float Most = 1e9f;
    // A float outside the range of int must not be cast, so it is clamped first; 1e9 fits.
    // Clamping would let NaN through, hence its own check. The cast drops the fraction.
    return std::isnan(number) ? 0 : static_cast<int>(std::clamp(number, -Most, Most));
}

int Multiply(float multiplier, int points)
{
    // Rounded up, so a fraction favours the player: 1.5 times 25 is 37.5 and gives 38.
    return ToWhole(std::ceil(multiplier * static_cast<float>(points)));
}

// Each call counts one kill, even when it is worth 0 points.
void Score(std::string_view pointsKey, std::string_view killsKey, int points)
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    profile.IncrementValue(pointsKey, points, IncrementContext::NotRelevant);
    profile.IncrementValue(killsKey, 1, IncrementContext::NotRelevant);
}

void ScorePlainKill(int points)
{
    Score(ProfileKeys::EventRunPointsOtherKills, ProfileKeys::EventRunOtherKillsCount, points);
}

/// Side stories have none, and few events have one of each kind.
const EventChallenge* NoChallenge(const std::string& why)
{
    Log2::Log(LogLevel::Verbose, Log2::Core, why);
    return nullptr;
}

} // namespace

void EventProgress::OnLevelLoaded()
{
    const auto game = GameContext::Instance();
    // The handlers are registered under the event manager but capture this, so this object has to
    // live as long as they can be called.
    engine::Object* owner = game->SurvivalEventManager.get();
    const auto scoreAll = [this](const WeaponBehaviour* weapon, const PlayerAttack::Kills& kills) {
        // The kills of an attack can include things that are not zombies, and objects that are
        // gone; neither scores.
        for (const PlayerAttack::ZombieKillData& kill : kills)
            if (kill.IsZombie && kill.m_zombie)
                OnZombieKilled(*kill.m_zombie, weapon);
    };
    PlayerAttack& attack = *game->PlayerAttack;
    attack.OnBulletFiredEvent.Add(owner,
                                  [scoreAll](bool, auto* weapon, const auto& kills, bool) { scoreAll(weapon, kills); });
    attack.OnZombieKilled.Add(owner, scoreAll);
    attack.OnProjectileDetonatedEvent.Add(
        owner, [scoreAll](auto* weapon, const auto& kills, bool) { scoreAll(weapon, kills); });

    ZombieDamage& damage = *game->ZombieDamage;
    damage.OnZombiesExploded.Add(owner, [this](const auto& zombies, auto, const WeaponBehaviour* weapon) {
        for (const auto& zombie : zombies)
            if (zombie)
                OnZombieKilled(*zombie, weapon);
    });
    damage.OnZombieEatenByCompanion.Add(owner,
                                        [this](const engine::SceneObject& zombie, CompanionBehaviour& companion) {
                                            OnZombieKilledByCompanion(zombie, *companion.Definition());
                                        });
    // Not every level has a squad. It is looked up here, so it must exist before this is called.
    if (const auto& squad = game->WorldManager->m_levelSquad)
        squad->OnZombieKilledBySquad.Add(
            owner, [this](const ZombieBehaviour& zombie, CompanionBehaviour&) { OnZombieKilledBySquad(zombie); });
    damage.OnZombieKilledByLastChanceWeapon.Add(
        owner, [this](const auto& zombie, auto* weapon) { OnZombieKilled(zombie, weapon); });

    // No weapon is known here, and the null makes it a plain kill without weapon or ammo bonus.
    damage.OnZombieKilledByOthers.Add(owner,
                                      [this](const engine::SceneObject& zombie) { OnZombieKilled(zombie, nullptr); });

    // The run counts as died from the first moment of the struggle; OnShankUsed takes that back.
    game->PlayerLastChance->OnLastChanceStruggleBegin.Add(owner, [this] { PlayerDied(); });
    game->PlayerLastChance->OnShankUsed.Add(owner, [this](const engine::SceneObject* zombie) { OnShankUsed(*zombie); });
}

int EventProgress::BasePoints(const ZombieBehaviour& zombie) const
{
    const EventStageDefinition* stage = EventStageDef();
    // Without a stage a kill is still counted by the callers, but brings no points. A stage is
    // only found through m_eventDef, so that pointer is set below.
    if (!stage)
        return 0;
    // The stage's multiplier is applied and rounded up first, and challenge bonuses then work on
    // the rounded number: 10 points at 1.25 become 13, and a bonus of 2 makes 26.
    return Multiply(GameContext::Instance()->SurvivalEventManager->GetKillPointsMultiplier(*stage),
                    m_eventDef->GetZombiePointValue(zombie.ZombieProxy));
}

void EventProgress::OnZombieKilled(const engine::SceneObject& zombie, const WeaponBehaviour* weapon)
{
    const auto* behaviour = zombie.GetComponent<ZombieBehaviour>();
    if (!behaviour)
        return;
    const int points = BasePoints(*behaviour);
    if (!weapon)
        return ScorePlainKill(points);

    // Scored apart from the weapon, not multiplied with it: 10 base points with a weapon bonus of
    // 2 and an ammo bonus of 1.5 give 20 and 15, together 35.
    ScoreAmmo(*weapon, points);
    const Bonus bonus = GetMultiplierForWeapon(weapon->Definition());
    // There are counters for two weapon challenges. Index 0 goes to the first, any higher one to
    // the second, and −1 means that no challenge fits.
    if (bonus.challengeIndex < 0)
        ScorePlainKill(points);
    else if (bonus.challengeIndex == 0)
        Score(ProfileKeys::EventRunPointsWeapon01, ProfileKeys::EventRunWeapon01Kills,
              Multiply(bonus.multiplier, points));
    else
        Score(ProfileKeys::EventRunPointsWeapon02, ProfileKeys::EventRunWeapon02Kills,
              Multiply(bonus.multiplier, points));
}

/// On top of the kill's own points, for the best of the three kinds that a weapon can be loaded with.
void EventProgress::ScoreAmmo(const WeaponBehaviour& weapon, int basePoints)
{
    if (!weapon.Ammo)
        return;
    // An empty ammo slot counts as standard ammo.
    const auto typeOf = [](const AmmoDefinition* ammo) { return ammo ? ammo->m_type : AmmoType::STANDARD; };
    // The boost is taken first, even if it is standard, so a challenge for standard ammo can only
    // pay through this slot; the loop passes over standard ammo in the other two.
    Bonus best = GetMultiplierForAmmo(typeOf(weapon.Ammo->WeaponBoostAmmo()));
    for (const AmmoType type : {typeOf(weapon.Ammo->WeaponPermanentAmmo()), typeOf(weapon.Ammo->WeaponSkinAmmo())})
    {
        const Bonus bonus = GetMultiplierForAmmo(type);
        // Compared by the rounded points, and a tie keeps the earlier one. With 10 base points, no
        // boost, 1.5 for the permanent ammo and 1.4 for the skin's, 10 gives way to 15, and 14 is
        // too low.
        if (type != AmmoType::STANDARD &&
            Multiply(bonus.multiplier, basePoints) > Multiply(best.multiplier, basePoints))
            best = bonus;
    }
    // The default bonus has multiplier 1 but index −1. Without this check every shot would be paid
    // for twice.
    if (best.challengeIndex >= 0)
        Score(ProfileKeys::EventRunPointsAmmo, ProfileKeys::EventRunAmmoKills, Multiply(best.multiplier, basePoints));
}

void EventProgress::OnZombieKilledByCompanion(const engine::SceneObject& zombie, const CompanionDefinition& companion)
{
    const auto* behaviour = zombie.GetComponent<ZombieBehaviour>();
    if (!behaviour)
        return;
    const int points = BasePoints(*behaviour);
    // Only whether a challenge was found matters here; its position is not used.
    if (const Bonus bonus = GetMultiplierForCompanion(companion); bonus.challengeIndex >= 0)
        Score(ProfileKeys::EventRunPointsCompanion, ProfileKeys::EventRunCompanionKills,
              Multiply(bonus.multiplier, points));
    else
        ScorePlainKill(points);
}

void EventProgress::OnZombieKilledBySquad(const ZombieBehaviour& zombie)
{
    // Squad kills get no companion bonus, whatever the challenges are.
    ScorePlainKill(BasePoints(zombie));
}

void EventProgress::OnShankUsed(const engine::SceneObject& zombie)
{
    // Getting out of the struggle undoes the Died that its beginning stored. The run is still
    // going on, so it isn't Lived yet; FinishedRun sets that.
    SetLastRunResult(RunState::HasntRun);
    OnZombieKilled(zombie, nullptr);
}

// Challenges

std::vector<const std::vector<EventChallenge>*> EventProgress::ChallengeLists() const
{
    // The order decides who wins: the searches below stop at the first fit, so an event's
    // challenge hides one of the stage. The pointers lead into the definitions and must not
    // outlive them.
    std::vector<const std::vector<EventChallenge>*> lists;
    if (m_eventDef)
        lists.push_back(&m_eventDef->m_challenges);
    if (const EventStageDefinition* stage = EventStageDef())
        lists.push_back(&stage->m_challenges);
    return lists;
}

template <typename Fits>
EventProgress::Bonus EventProgress::FindBonus(Fits fits) const
{
    // The index is the place among all challenges of that list, whatever their kind, unlike in
    // GetMultiplierForWeapon. With no fit the result is multiplier 1 and index −1.
    for (const auto* list : ChallengeLists())
        if (const auto found = std::ranges::find_if(*list, fits); found != list->end())
            return {found->m_bonusMultiplier, static_cast<int>(found - list->begin())};
    return {};
}

EventProgress::Bonus EventProgress::GetMultiplierForAmmo(AmmoType ammo) const
{
    return FindBonus([ammo](const EventChallenge& challenge) { return challenge.IsBonusAmmo(ammo); });
}

EventProgress::Bonus EventProgress::GetMultiplierForCompanion(const CompanionDefinition& companion) const
{
    return FindBonus([&](const EventChallenge& challenge) { return challenge.IsBonusCompanion(companion); });
}

/// Its index counts only the challenges about weapons, anew in each list.
EventProgress::Bonus EventProgress::GetMultiplierForWeapon(const WeaponDefinition& weapon) const
{
    for (const auto* list : ChallengeLists())
    {
        // In a list of ammo, weapon A, companion, weapon B, the index is 0 for A and 1 for B.
        // OnZombieKilled picks its counters by it.
        int index = 0;
        for (const EventChallenge& challenge : *list)
        {
            if (challenge.IsAboutWeapons() && challenge.IsBonusWeapon(weapon))
                return {challenge.m_bonusMultiplier, index};
            index += challenge.IsAboutWeapons();
        }
    }
    return {};
}

std::map<int, int> EventProgress::GetWeaponMultiplierDictionary(std::span<const WeaponDefinition* const> weapons) const
{
    std::map<int, int> multipliers;
    // Fractions are cut off, so 2.5 is given as 2, and a weapon without a challenge gets 1. If two
    // weapons share an index, the later one stays.
    for (const WeaponDefinition* weapon : weapons)
        multipliers[weapon->m_weaponIndex] = ToWhole(GetMultiplierForWeapon(*weapon).multiplier);
    return multipliers;
}

const EventChallenge* EventProgress::GetWeaponChallenge(int number) const
{
    if (!m_eventDef)
        return NoChallenge("Failed to find weapon challenges: event definition has null value ");
    // Runs on from the event's list into the stage's, unlike the index of GetMultiplierForWeapon.
    // With one weapon challenge in each, number 1 is the stage's, while its bonus index is 0.
    int index = 0;
    for (const auto* list : ChallengeLists())
        for (const EventChallenge& challenge : *list)
            if (challenge.IsAboutWeapons() && index++ == number)
                return &challenge;
    return NoChallenge("Failed to find weapon challenge with index " + std::to_string(number));
}

const EventChallenge* EventProgress::FindChallenge(EventChallenge::EventChallengeType type) const
{
    // The first challenge of the type is taken, the event's before the stage's. The pointer leads
    // into the definition that holds it.
    for (const auto* list : ChallengeLists())
        if (const auto found = std::ranges::find(*list, type, &EventChallenge::m_challengeType); found != list->end())
            return &*found;
    return nullptr;
}

const EventChallenge* EventProgress::GetCompanionChallenge() const
{
    const EventStageDefinition* stage = EventStageDef();
    // Where companions are not allowed there is no challenge to offer, unless the stage itself
    // equips one. This is an ordinary case and is not logged.
    if (m_eventDef && !m_eventDef->m_companionsAllowed && !(stage && stage->HasForceEquippedCompanion()))
        return nullptr;
    const EventChallenge* challenge = FindChallenge(EventChallenge::EventChallengeType::Companion);
    return challenge ? challenge : NoChallenge("Failed to find a companion challenge in event definition");
}

const EventChallenge* EventProgress::GetAmmoChallenge() const
{
    const EventChallenge* challenge = FindChallenge(EventChallenge::EventChallengeType::Ammo);
    return challenge ? challenge : NoChallenge("Failed to find an ammo challenge in event definition");
}
