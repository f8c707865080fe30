// What the player gets out of a crate.

#include "engine/physics/Collider.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "presentation/sound/CrateAudioManager.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/crates/WeaponCrate.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "weapons/projectiles/GrenadeAttack.h"

#include <algorithm>
#include <cmath>

// Called as a crate becomes active. An empty result means that the contents are drawn on
// collection; any other text sends CollectWeaponCrate to AwardWeapon.
std::string WeaponCrateManager::GetCrateContents(WeaponCrate& weaponCrate)
{
    if (CompetitiveEndgameModeManager::IsEnabled())
    {
        auto& endgame = *CompetitiveEndgameModeManager::Instance();
        weaponCrate.SetCrateType(endgame.GetNextCrateType());
        const bool isCompanion = weaponCrate.CrateType() == WeaponCrate::CrateTypeEnum::Companion;
        // Passing null matters as well: it removes the companion of an earlier life and brings the
        // crate's own model back.
        weaponCrate.ShowCompanion(isCompanion ? endgame.m_companionCrateVisualsPrefab.get() : nullptr);
        return "Random"; // the mode chooses once it is collected
    }
    const auto& choices = weaponCrate.WeaponChoices();
    if (m_spawningCrate || choices.empty() || m_handPlacedCrateContents.empty())
        return {};
    if (choices.size() == 1)
        return choices.front().m_weaponResourcePath;
    // Takes the first weapon of the plan, in road order, that this crate offers. With a plan of
    // "", "A", "B", a crate that offers B and C gets B. The plan was made in Init, so the weapon's
    // model is already in the cache.
    const auto chosen = std::ranges::find_if(m_handPlacedCrateContents, [&choices](const std::string& weapon) {
        return std::ranges::find(choices, weapon, &WeaponCrate::WeaponChoice::m_weaponResourcePath) != choices.end();
    });
    return chosen != m_handPlacedCrateContents.end() ? *chosen : std::string();
}

void WeaponCrateManager::CollectWeaponCrate(engine::Collider& weaponCrateCollider)
{
    // Raised before the crate is looked up, so listeners also hear of a collider that has none
    // above it.
    OnWeaponCrateCollected.Raise();
    WeaponCrateCollected.Raise();
    auto* crate = weaponCrateCollider.GetComponentInParents<WeaponCrate>();
    if (!crate)
        return;
    // Forced contents come first. If they cannot be awarded, the crate falls back to its weapon or
    // to a draw, as if it had no override.
    if (!crate->ContentsOverride().m_overrideContents || !AwardForcedContents(*crate))
    {
        if (crate->WeaponResourcePath().empty())
            AwardDrawnContents(*crate);
        else
            AwardWeapon(*crate);
    }
    // Last, because the awards still read the crate and play their sound at its object.
    GameContext::Instance()->WorldManager->RemoveProp(*crate->GetObject());
}

void WeaponCrateManager::AwardWeapon(const WeaponCrate& crate)
{
    if (!CompetitiveEndgameModeManager::IsEnabled())
    {
        m_playerAttack->CratePickedUp(nullptr, crate.WeaponResourcePath(), true);
        return;
    }
    // The mode decides what the player gets, so only the sound is left to do here, and it is the
    // same for whatever comes out.
    CompetitiveEndgameModeManager::Instance()->CollectCrate(crate);
    if (m_audio)
        m_audio->PlayAudio(CrateItem::AmmoLarge, *crate.GetObject());
}

/// Nothing from a bag that is empty, or not there.
std::optional<WeaponCrateManager::WeaponCrateContentsItem> WeaponCrateManager::DrawItem()
{
    return m_weaponCrateContentsShuffleBag ? m_weaponCrateContentsShuffleBag->GetNextItem() : std::nullopt;
}

/// False when the bag names no weapon for them. What it gave is used up then.
bool WeaponCrateManager::AwardForcedContents(WeaponCrate& crate)
{
    const CrateContentsOverride& forced = crate.ContentsOverride();
    const auto item = DrawItem();
    // The value of the drawn item doubles as the index of the weapon, so the order of
    // WeaponCrateContentsItem has to match m_weaponCrateOptions. The fallback only keeps the
    // conversion defined when nothing was drawn; the next check turns that case away.
    const auto option = static_cast<size_t>(item.value_or(WeaponCrateContentsItem::Grenade));
    if (!item || option >= m_weaponCrateOptions.size() || (!forced.IsAmmoItem() && forced.m_nonAmmoQuantity < 1))
        return false;
    SuccessfulCratePickup({forced.m_contentsType, forced.m_nonAmmoQuantity}, crate.GetObject(), option);
    return true;
}

void WeaponCrateManager::AwardDrawnContents(WeaponCrate& crate)
{
    using enum WeaponCrateContentsItem;
    if (!m_weaponCrateContentsShuffleBag)
        return;
    // The first crates can be reserved for a new weapon. They bypass the bag, since
    // PrepareContentsBag has already taken them off its count: with 2 reserved, the third crate is
    // the first to draw.
    std::optional item = m_primaryWeapon.isNew ? PrimaryWeaponAmmo : SecondaryWeaponAmmo;
    if (m_numCratesToOverrideForNewWeapon >= 1)
        --m_numCratesToOverrideForNewWeapon;
    else
        item = DrawItem();
    if (!item)
        return;

    const bool chooseAmmo = item != Grenade;
    // The section of the foremost pending crate may bring its own lists, which then replace those
    // of the game mode. Its pointer is set in every pending crate, as none is planned without a
    // section.
    const bool hasOwnContents =
        !m_pendingCrates.empty() && !m_pendingCrates.front().m_spawnSection->m_crateContents.empty();
    const auto contents =
        hasOwnContents
            ? CrateContentChances::ChooseCrateContents(m_pendingCrates.front().m_spawnSection->m_crateContents,
                                                       chooseAmmo, m_smallAmmoChanceMultiplier)
            : m_currentCrateContents->ChooseCrateContents(chooseAmmo, m_smallAmmoChanceMultiplier);
    // A grenade gets index 1 too, which does no harm: the index is read for ammunition only.
    if (contents)
        SuccessfulCratePickup(*contents, crate.GetObject(), item == PrimaryWeaponAmmo ? 0 : 1);
}

void WeaponCrateManager::AwardCrateContents(const CrateContents& contents, size_t weaponOptionIndex)
{
    SuccessfulCratePickup(contents, nullptr, weaponOptionIndex);
}

void WeaponCrateManager::SuccessfulCratePickup(const CrateContents& contents, const engine::SceneObject* crate,
                                               size_t weaponOptionIndex)
{
    // Checked before the sound, so that nothing is heard for a crate that gives nothing. Contents
    // awarded without a crate stay silent as well.
    if (contents.IsAmmoCrate() && weaponOptionIndex >= m_weaponCrateOptions.size())
        return; // there is no weapon for it
    if (crate && m_audio)
        m_audio->PlayAudio(contents.m_crateItem, *crate);
    if (contents.IsAmmoCrate())
        m_playerAttack->CratePickedUp(&contents, m_weaponCrateOptions[weaponOptionIndex], true);
    else if (contents.m_crateItem == CrateItem::Knife)
        GameContext::Instance()->PlayerLastChance->GiveNewShank();
    else
        AwardGrenades(contents);
}

void WeaponCrateManager::AwardOnlyGrenadeFromContents(const CrateContents& contents)
{
    m_grenadeAttack->IncrementGrenadeCount(contents.m_quantity, false);
    GrenadeCollected.Raise(contents.m_quantity);
}

/// Some rounds come along, for both weapons or for one.
void WeaponCrateManager::AwardGrenades(const CrateContents& contents)
{
    AwardOnlyGrenadeFromContents(contents);
    // One draw decides on both weapons, the other picks one of them. With a chance of 0.2, each
    // weapon has its turn in 0.2 + 0.8 × 0.5 = 0.6 of the pickups. If the pick falls on an empty
    // slot, the other weapon does not step in.
    const bool both = RNGUtils::RandomValue() < m_currentCrateContents->m_extraAmmoOnGrenadePickupBothWeapons;
    const bool first = RNGUtils::RandomValue() < 0.5f;
    const WeaponBehaviour* primary = m_playerAttack->PrimaryWeapon();
    const WeaponBehaviour* secondary = m_playerAttack->SecondaryWeapon();
    if (primary && (both || first))
        AwardSmallCrate(*primary, m_currentCrateContents->m_extraAmmoOnGrenadePickupWeaponOne);
    if (secondary && (both || !first))
        AwardSmallCrate(*secondary, m_currentCrateContents->m_extraAmmoOnGrenadePickupWeaponTwo);
}

/// The share only decides whether there is one.
void WeaponCrateManager::AwardSmallCrate(const WeaponBehaviour& weapon, float share)
{
    // Rounding up lets any share above 0 of a positive amount through: 0.01 of 30 rounds is 0.3
    // and counts as 1. A share of 0 gives none.
    const int rounds = weapon.LevelDefinition().m_componentLoader.m_ammoData.m_crateAmountSmall;
    if (std::ceil(share * static_cast<float>(rounds)) < 1.0f)
        return;
    const CrateContents small(CrateItem::AmmoSmall, 1);
    m_playerAttack->CratePickedUp(&small, weapon.Definition().Name(), false);
}
