/*
 * Builds the player's weapons at the start of a run and keeps their ammunition and the display in
 * step. Init makes sure the model cache exists, resets the ammo type and lets
 * CreateStartingWeapons fill m_weapons, bare hands first and then one entry for each slot that
 * yields a weapon. m_runWeapons owns the objects, while m_weapons holds plain pointers to those in
 * the list. InitAmmo runs again whenever a weapon comes to hand, and the display methods do
 * nothing without a HUD.
 */
#include "base/Format.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/weapons/AmmoDefinition.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "ui/hud/UIHUD.h"
#include "utils/Constants.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/models/WeaponModelCache.h"
#include "weapons/projectiles/GrenadeAttack.h"

#include <algorithm>
#include <array>
#include <cmath>

// The weapons that players bring into a run, and what they are loaded with.

namespace
{

/// Bare hands with and without the radio, two weapons, and one on a crate with what that may bring out.
constexpr int MostWeaponsCached = 6;
constexpr int MostWeaponsCachedInEndgame = 7;

const LevelDefinitionHeader& Level()
{
    return *GameContext::Instance()->WorldManager->m_levelDefinitionHeader;
}

} // namespace

void PlayerAttack::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->PlayerAttack = this;
}

void PlayerAttack::OnDestroy()
{
    if (m_weaponModelCache)
        m_weaponModelCache->Destroy();
    // The game context may be gone before this object, and the skins are then left as they are.
    if (!GameContext::Exists())
        return;
    for (const WeaponBehaviour* weapon : m_weapons)
        if (const WeaponSkinData* skin = weapon->Definition().CurrentSkin())
            weapon->Definition().m_skinsDefinition->GetSkinById(skin->m_id)->UnloadMods();
}

// Gathers the caller's names, bare hands, the radio for a chapter index of 0 or more, and the
// filled slots. Callers that need other models pass their names before Init, which otherwise
// builds the cache from an empty list.
void PlayerAttack::InitialiseWeaponModelCache(std::vector<std::string> weaponNames)
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    weaponNames.emplace_back(Constants::UnarmedWeaponName);
    if (profile.GetValue(ProfileKeys::RunChapterIndex).ToInt32() >= 0)
        weaponNames.emplace_back(Constants::RadioWeaponName);
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
        if (const std::string name = profile.GetValue(ProfileKeys::RunWeaponSlotContents(slot));
            !Utils::IsEmptyWeaponSlot(name))
            weaponNames.push_back(name);
    int most = IsEndgame() ? MostWeaponsCachedInEndgame : MostWeaponsCached;
    if (profile.GetValue(ProfileKeys::RunShowIntroCutscene))
    {
        weaponNames.insert(weaponNames.end(), {"UnarmedTruckInterior", "UnarmedTruckExterior"});
        most += 2; // they are gone with the truck
    }

    std::vector<WeaponDefinition*> weapons;
    for (const std::string& name : weaponNames)
        if (WeaponDefinition* weapon = Utils::GetWeaponDefinitionFromName(name))
            if (std::ranges::find(weapons, weapon) == weapons.end())
                weapons.push_back(weapon);
    m_weaponModelCache = std::make_unique<::WeaponModelCache>();
    m_weaponModelCache->Initialise(weapons);

    // The limit is advice: going over it is logged, but the models remain cached. With the intro
    // cutscene a limit of 6 becomes 8.
    if (const int count = m_weaponModelCache->NumEntries(); count > most)
        engine::Log::Error(base::Format("{0} weapons cached for this level! Recommended max of {1}", count, most));
}

void PlayerAttack::Init()
{
    m_playerAnimation = GameContext::Instance()->PlayerAnimation;
    if (!m_weaponModelCache)
        InitialiseWeaponModelCache({});
    // Reset before the weapons are created, because each of them then selects its own ammunition
    // on the same component.
    m_ammoComponent->SetAmmoType(AmmoType::STANDARD, WeaponClass::NONE, -1);
    CreateStartingWeapons();
    m_zombieHitThisBullet = false;
    m_weaponSwapCooldown = Utils::NoTimerRunning;
    m_weaponPutAwayTimer = Utils::NoTimerRunning;
    if (const auto& grenades = GameContext::Instance()->GrenadeAttack)
    {
        grenades->OnStartGrenadeThrowEvent.Add(this, &PlayerAttack::OnStartGrenadeThrow);
        grenades->OnGrenadeReleased.Add(this, &PlayerAttack::OnGrenadeReleased);
    }
    CallLater(&PlayerAttack::EndInitialAttackingDelay, m_initialFiringDelay);
}

void PlayerAttack::CreateStartingWeapons()
{
    m_weapons.clear();
    // Bare hands must come first, since loops over real weapons start at PrimaryWeaponListIndex to
    // skip them. An empty slot leaves no gap: if only the second slot is filled, its weapon takes
    // the primary place in the list.
    AddToList(CreateWeapon(Constants::UnarmedWeaponName, WeaponBehaviour::NoSlot));
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
        InitPlayerSelectedWeapon(slot);
    OnWeaponsInitialised.Raise();

    const bool hasWeapons = WeaponCount() > PrimaryWeaponListIndex;
    if (UIHUD* display = HUD(); display && hasWeapons && !Level().m_disableWeapons)
    {
        const WeaponBehaviour* secondary = SecondaryWeapon();
        display->SetEquippedWeapons(&PrimaryWeapon()->Definition(), &PrimaryWeapon()->LevelDefinition(),
                                    secondary ? &secondary->Definition() : nullptr,
                                    secondary ? &secondary->LevelDefinition() : nullptr);
    }
    // The count alone is not enough. With weapons disabled, WeaponInSlot names bare hands for a
    // slot, so the list can be long and still hold nothing to shoot with.
    if (hasWeapons && !Level().m_disableWeapons)
        EquipWeapon(PrimaryWeaponListIndex, !IsEndgame());
    else
        EquipWeapon(UnarmedWeaponListIndex, false);
    if (WeaponBehaviour* weapon = EquippedWeapon())
        weapon->OnInitialEquip();
    if (IsEndgame() && hasWeapons)
        SwapToSelectedWeapon(PrimaryWeaponListIndex);
}

/// The name of the weapon that the player has in the slot, whoever chose it; empty for none.
std::string PlayerAttack::WeaponInSlot(int slot)
{
    const LevelDefinitionHeader& level = Level();
    // For a slot that the level decides, a placeholder in the profile means no weapon at all. The
    // endgame accepts this silently; elsewhere it is logged.
    if (!level.m_weaponSlotsPlayersChoice[static_cast<size_t>(slot)])
    {
        // Menus write the level's weapon into the slot. Where they did not, nobody agreed to it.
        const std::string name = Game::Profile().GetValue(ProfileKeys::RunWeaponSlotContents(slot));
        if (name == Constants::WeaponSlotNone || name == Constants::WeaponSlotAny || name == Constants::WeaponSlotEmpty)
        {
            if (!IsEndgame())
                engine::Log::Error(level.Name() + " is trying to force a weapon that is not explicitly set");
            return {};
        }
    }
    return level.m_disableWeapons ? std::string(Constants::UnarmedWeaponName) : Utils::GetWeaponNameInSlot(level, slot);
}

// The ammunition is chosen and loaded before the rounds are counted, because the multiplier and
// the capacity depend on it. A slot without a usable weapon adds nothing.
void PlayerAttack::InitPlayerSelectedWeapon(int slot)
{
    const std::string name = WeaponInSlot(slot);
    WeaponBehaviour* weapon = name.empty() ? nullptr : CreateWeapon(name, slot);
    if (!weapon)
        return;
    AddToList(weapon);
    const WeaponDefinition& definition = weapon->Definition();
    const AmmoType selected = m_ammoComponent->EquipWeaponSpecificAmmo(definition.m_class, definition.m_weaponIndex);
    LoadOwnAmmo(*weapon);
    ShowAmmoType(*weapon, slot, selected);
    weapon->OnSetAmmo();
    GiveStartingAmmo(*weapon); // as many as fit with that ammunition
}

// Makes a new object on each call, owned by m_runWeapons, so the returned pointer must not be
// deleted. Null means that the name has no definition or the cache has no model for it.
WeaponBehaviour* PlayerAttack::CreateWeapon(std::string_view name, int slot)
{
    const WeaponDefinition* definition = Utils::GetWeaponDefinitionFromName(name);
    engine::SceneObject* model = definition ? m_weaponModelCache->GetFromCache(*definition) : nullptr;
    if (!model)
        return nullptr; // said by whoever looked for it
    return m_runWeapons.emplace_back(std::make_unique<WeaponBehaviour>(*definition, *model, m_ammoComponent, slot))
        .get();
}

void PlayerAttack::AddToList(WeaponBehaviour* weapon)
{
    if (!weapon)
        return;
    m_weapons.push_back(weapon);
    // The model was fetched to build the weapon and goes back until InitEquippedWeapon asks for it
    // again.
    m_weaponModelCache->ReturnToCache(weapon->Definition());
}

// Fills the clip first and stores the rest, up to the weapon's limit. For example, 25 rounds with
// a multiplier of 1.5 give 37.5 and then 38; a clip of 30 leaves 8 to store. Daily mode replaces
// the starting amount before the multiplier is applied.
void PlayerAttack::GiveStartingAmmo(const WeaponBehaviour& weapon) const
{
    auto* ammo = weapon.GetComponent<AmmoComponent>();
    if (!ammo)
        return;
    int rounds = ammo->StartsWithOneClip() ? ammo->AmmoPerClip() : weapon.LevelDefinition().StartingAmmo();
    if (GameContext::Instance()->PlayerProfile->GetCurrentGameMode() == GameMode::Daily)
        rounds = IsEndgame() ? weapon.LevelDefinition().m_componentLoader.m_ammoData.m_crateAmountLarge
                             : ammo->AmmoPerClip();

    const WeaponDefinition& definition = weapon.Definition();
    const AmmoType selected = SpecialAmmoHelpers::GetSelectedAmmo(definition.m_weaponIndex, true);
    if (const AmmoDefinition* special =
            m_ammoComponent->GetAmmoDefinition(selected, definition.m_class, definition.m_weaponIndex))
        rounds = static_cast<int>(std::ceil(static_cast<float>(rounds) * special->m_startingAmmoMultiplier));

    const int clip = std::min(rounds, ammo->AmmoPerClip());
    ammo->SetAmmoCount(clip);
    ammo->SetAmmoStored(std::min(std::max(rounds - clip, 0), ammo->ModifiedMaxStoredAmmo()));
}

// What weapons are loaded with

void PlayerAttack::LoadOwnAmmo(const WeaponBehaviour& weapon) const
{
    const WeaponDefinition& definition = weapon.Definition();
    m_ammoComponent->SetPermanentAmmoType(weapon.PermanentSpecialAmmo(), definition.m_class);
    m_ammoComponent->SetSkinAmmoType(definition.GetSkinAmmoBoost(), definition.m_class);
}

// An override wins over the ammunition chosen for the weapon, and since this runs on each equip it
// also reaches weapons taken up later. The weapon's permanent and skin ammunition is loaded in
// both cases. OnInitAmmo comes last, so listeners find the component set up.
void PlayerAttack::InitAmmo(WeaponBehaviour& weapon)
{
    const WeaponDefinition& definition = weapon.Definition();
    if (m_ammoTypeOverride != AmmoType::STANDARD)
    {
        m_ammoComponent->SetAmmoType(m_ammoTypeOverride, definition.m_class, definition.m_weaponIndex);
        ShowAmmoType(weapon, 0, m_ammoTypeOverride);
    }
    else
    {
        if (IsEndgame())
            ShowAmmoType(weapon, 0, AmmoType::STANDARD);
        m_ammoComponent->EquipWeaponSpecificAmmo(definition.m_class, definition.m_weaponIndex);
    }
    LoadOwnAmmo(weapon);

    if (UIHUD* display = HUD(); display && definition.IsMounted())
        display->SetAmmo(-1, 0, 0, WeaponBehaviour::NoSlot, false);
    RefreshHUDSecondaryAmmo();
    OnInitAmmo.Raise(&weapon, m_ammoComponent.get());
}

// Needs a chosen weapon. m_ammoTypeOverride is not touched, so the next InitAmmo sets the type
// afresh. The display gets the type read back from the component, not the one passed in.
void PlayerAttack::ForceEquipAmmoType(AmmoType ammoType)
{
    WeaponBehaviour& weapon = *EquippedWeapon();
    m_ammoComponent->SetAmmoType(ammoType, weapon.Definition().m_class, weapon.Definition().m_weaponIndex);
    ShowAmmoType(weapon, 0, m_ammoComponent->PrimaryAmmoType());
    weapon.OnSetAmmo();
}

void PlayerAttack::RefreshHUBAmmo(WeaponBehaviour& weapon)
{
    const AmmoType selected =
        m_ammoComponent->EquipWeaponSpecificAmmo(weapon.Definition().m_class, weapon.Definition().m_weaponIndex);
    // Bare hands and what is lent have no place on the display.
    if (&weapon == PrimaryWeapon() || &weapon == SecondaryWeapon())
        ShowAmmoType(weapon, &weapon == PrimaryWeapon() ? 0 : 1, selected);
}

// Packs the special types to the front and leaves STANDARD in unused places. A permanent type A,
// no skin type and a selected B give A, B, STANDARD; if A is also the selected one, it is not
// repeated. At most two places are taken before the last write, so the index stays within the
// array.
void PlayerAttack::ShowAmmoType(const WeaponBehaviour& weapon, int slot, AmmoType selected) const
{
    UIHUD* display = HUD();
    if (!display)
        return;
    std::array<AmmoType, 3> shown{}; // STANDARD is none
    size_t count = 0;
    const AmmoType permanent = weapon.PermanentSpecialAmmo();
    const AmmoType skin = weapon.Definition().GetSkinAmmoBoost();
    if (permanent != AmmoType::STANDARD)
        shown[count++] = permanent;
    if (skin != AmmoType::STANDARD)
        shown[count++] = skin;
    if (selected != permanent && selected != skin)
        shown[count] = selected;
    display->SetAmmoType(weapon.Definition().m_class, shown[0], shown[1], shown[2], slot);
}

void PlayerAttack::RefreshHUDSecondaryAmmo()
{
    if (WeaponCount() <= SecondaryWeaponListIndex)
        return;
    // Shows the weapon that is not in hand. When the primary is not equipped, as with bare hands,
    // this is the primary.
    const WeaponBehaviour& other = PrimaryWeaponIsEquipped() ? *SecondaryWeapon() : *PrimaryWeapon();
    if (UIHUD* display = HUD())
    {
        const auto* ammo = other.GetComponent<AmmoComponent>();
        display->SetAmmo(other.AmmoCount(), other.AmmoStored(), ammo ? ammo->MaxAmmo() : 0, other.WeaponSlotIndex(),
                         ammo && ammo->IsLow());
    }
    RefreshHUDWeaponSwap();
}

void PlayerAttack::RefreshHUDWeaponSwap()
{
    UIHUD* display = HUD();
    if (!display)
        return;
    const auto& lastChance = GameContext::Instance()->PlayerLastChance;
    // The button needs a second weapon, a valid index, no last chance blocking the display,
    // weapons allowed in the level and another entry that agrees to a swap. The call below is made
    // for false too, which hides a button shown earlier.
    const bool canSwap = WeaponCount() > SecondaryWeaponListIndex && m_equippedWeaponListIndex >= 0 &&
                         !(lastChance && lastChance->BlockingHudUI()) && !Level().m_disableWeapons &&
                         std::ranges::any_of(m_weapons, [this](WeaponBehaviour* weapon) {
                             return weapon != EquippedWeapon() && weapon->CanSwapToWeapon();
                         });
    display->ShowWeaponSwapButton(canSwap);
}

// May be null, so callers test it before use. The pointer is borrowed, and the game context keeps
// ownership.
UIHUD* PlayerAttack::HUD() const
{
    return GameContext::Instance()->HUD.get();
}
