/*
 * Decides what each crate of an endgame run holds and hands it over when the crate is collected.
 * GetNextCrateType picks the kind; CollectCrate later goes by the kind of the crate, and the
 * method for that kind draws a name from its bag and equips the weapon or adds the companion. An
 * empty bag is refilled from the run's selection, so that selection has to be made first; without
 * one the name is empty and the crate changes nothing. The last kind is written both when a kind
 * is picked and when a name is drawn.
 */
#include "liveops/daily/CompetitiveEndgameModeManager.h"

#include "companions/CompanionQueries.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "liveops/daily/GravestoneBonus.h"
#include "player/attacking/PlayerAttack.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/hud/SquadAbilityHUDButtons.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/weapons/AlternativeFireUIIcons.h"
#include "utils/collections/ListUtils.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/crates/WeaponCrate.h"

void CompetitiveEndgameModeManager::Describe(engine::TypeBuilder<CompetitiveEndgameModeManager>& type)
{
    using Manager = CompetitiveEndgameModeManager;
    type.Field("m_companionDefaultResource", &Manager::m_companionDefaultResource)
        .Field("m_weaponRunMinFilledSlots", &Manager::m_weaponRunMinFilledSlots)
        .Field("m_weaponRunSlots", &Manager::m_weaponRunSlots)
        .Field("m_companionRunMinFilledSlots", &Manager::m_companionRunMinFilledSlots)
        .Field("m_companionRunSlots", &Manager::m_companionRunSlots)
        .Field("m_weaponLevelOverrides", &Manager::m_weaponLevelOverrides)
        .Field("m_selectedCompanions", &Manager::m_selectedCompanions)
        .Field("m_allowSkins", &Manager::m_allowSkins)
        .Field("m_companionsAsFractionOfWeapons", &Manager::m_companionsAsFractionOfWeapons)
        .Field("m_maxSimultaneousCompanions", &Manager::m_maxSimultaneousCompanions)
        .Field("m_maxConsecutiveWeapons", &Manager::m_maxConsecutiveWeapons)
        .Field("m_maxConsecutiveCompanions", &Manager::m_maxConsecutiveCompanions)
        .Field("m_forceFirstCrateToWeapon", &Manager::m_forceFirstCrateToWeapon)
        .Field("m_companionCrateVisualsPrefab", &Manager::m_companionCrateVisualsPrefab)
        .Field("m_weaponSelectMode", &Manager::m_weaponSelectMode)
        .Field("m_weaponLevelMode", &Manager::m_weaponLevelMode)
        .Field("m_gravestonePrefab", &Manager::m_gravestonePrefab);
}

bool CompetitiveEndgameModeManager::IsEnabled()
{
    // Answers false as long as there is no game context or profile, so it can be asked early.
    const auto game = GameContext::Instance();
    return game && game->PlayerProfile && game->PlayerProfile->GetValue(ProfileKeys::ZQ1EDaily).ToBoolean();
}

bool CompetitiveEndgameModeManager::SkinsHaveEffects()
{
    // The order matters: Instance() is only reached in a daily run for which the variant is
    // enabled.
    return GameContext::Instance()->PlayerProfile->GetCurrentGameMode() != GameMode::Daily ||
           (IsEnabled() && Instance()->m_allowSkins);
}

CompetitiveEndgameModeManager::CrateType CompetitiveEndgameModeManager::GetNextCrateType()
{
    using enum CrateType;
    CrateType next = Weapon;
    // Without chosen companions every crate is a weapon, and m_maxConsecutiveWeapons does not
    // apply. The first crate skips the draw only if it is forced to be a weapon.
    if ((m_lastCrateType || !m_forceFirstCrateToWeapon) && !m_selectedCompanions.empty())
    {
        const auto isLongEnough = [this](CrateType type, int most) {
            return m_lastCrateType == type && m_currentConsecutiveOfSameType >= most;
        };
        // The limits override the draw. With a fraction of 0, the default limit of 4 weapons and
        // companions to choose from, four weapons are followed by one companion, then weapons
        // again.
        if (RNGUtils::RandomValue() < m_companionsAsFractionOfWeapons)
            next = isLongEnough(Companion, m_maxConsecutiveCompanions) ? Weapon : Companion;
        else
            next = isLongEnough(Weapon, m_maxConsecutiveWeapons) ? Companion : Weapon;
    }
    // A change of kind starts the count at 1, as does the first crate, because an empty optional
    // equals no kind.
    m_currentConsecutiveOfSameType = m_lastCrateType == next ? m_currentConsecutiveOfSameType + 1 : 1;
    m_lastCrateType = next;
    return next;
}

void CompetitiveEndgameModeManager::CollectCrate(const WeaponCrate& crate)
{
    // A Boost crate matches neither branch and does nothing here.
    if (crate.CrateType() == CrateType::Weapon)
        CollectWeaponCrate();
    else if (crate.CrateType() == CrateType::Companion)
        CollectCompanionCrate();
}

void CompetitiveEndgameModeManager::CollectWeaponCrate()
{
    // Drawn before anything is touched, so that the player keeps the old weapon if there is no new
    // one.
    const std::string name = GetNextRandomWeaponPath();
    if (name.empty())
        return;
    const auto game = GameContext::Instance();
    PlayerAttack& player = *game->PlayerAttack;
    if (WeaponBehaviour* before = player.PrimaryWeapon())
        before->OnWeaponRemoved();
    // Clears the controls of the old weapon before EquipWeapon, so that whatever that call
    // switches on for the new one stays on.
    game->HUD->AltFireIcons()->SetEnabled(false);
    for (const UIHUD::FireModeSwitchUI& button : game->HUD->WeaponAbilityButtons())
        button.Holder()->SetActive(false);
    player.EquipWeapon(name, false);
    player.RemoveHolsteredWeapon();
    OnWeaponCollected.Raise();
}

void CompetitiveEndgameModeManager::CollectCompanionCrate()
{
    // Also keeps the loop below from running forever: with a limit of 0, even an empty squad would
    // count as full.
    if (m_maxSimultaneousCompanions <= 0)
        return;
    const std::string name = GetNextRandomCompanionPath();
    if (name.empty())
        return;
    const auto game = GameContext::Instance();
    WorldManager& world = *game->WorldManager;
    // Makes room for one. With a limit of 1 and one companion present, that one leaves before the
    // new one joins.
    while (ListUtils::CountOf(world.m_levelCompanions) >= m_maxSimultaneousCompanions)
        world.RemoveFirstEntryFromSquad();
    // One record serves all companions; only its definition changes between them.
    m_companionDefaultResource.m_companionDefinition = Utils::GetCompanionDefinitionByName(name);
    world.AddEntryToSquad(m_companionDefaultResource);
    game->HUD->SquadAbilityHUDButtons()->InitSquadUI();
}

void CompetitiveEndgameModeManager::RecordCrate(CrateType type, std::string name)
{
    m_lastCrateType = type;
    // Weapons and companions share this name, so a refill leaves out the last weapon only if no
    // companion was drawn since.
    m_lastCratePath = std::move(name);
}

std::string CompetitiveEndgameModeManager::GetNextRandomWeaponPath()
{
    if (m_nextWeaponsBag.empty())
        RepopulateWeaponsBag();
    const std::string name = ListUtils::RandomAndRemove(m_nextWeaponsBag);
    RecordCrate(CrateType::Weapon, name);
    return name;
}

std::string CompetitiveEndgameModeManager::GetNextRandomCompanionPath()
{
    if (m_nextCompanionsBag.empty())
        RepopulateCompanionsBag();
    const std::string name = ListUtils::RandomAndRemove(m_nextCompanionsBag);
    RecordCrate(CrateType::Companion, name);
    return name;
}

namespace
{

/// Without the one that came last, unless it is the only one.
template <typename Definition>
std::vector<std::string> NamesBut(const std::vector<engine::Ref<Definition>>& chosen, const std::string& last)
{
    std::vector<std::string> names;
    // With A, B and C chosen and B drawn last, the next bag holds A and C; B returns with the
    // refill after that.
    for (const auto& definition : chosen)
        if (definition->Name() != last)
            names.push_back(definition->Name());
    // Everything chosen bears the last name, so repeating it is the only way to hand out anything.
    if (names.empty() && !chosen.empty())
        names.push_back(last);
    return names;
}

} // namespace

void CompetitiveEndgameModeManager::RepopulateWeaponsBag()
{
    m_nextWeaponsBag = NamesBut(m_selectedWeapons, m_lastCratePath);
}

void CompetitiveEndgameModeManager::RepopulateCompanionsBag()
{
    m_nextCompanionsBag = NamesBut(m_selectedCompanions, m_lastCratePath);
}
