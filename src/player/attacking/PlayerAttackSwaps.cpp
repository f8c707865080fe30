/*
 * Puts weapons into the player's hand and takes them out, either at once or over several frames.
 * EquipWeapon and EquipTempWeapon act at once: they clear the hand with UnequipWeapon, choose the
 * weapon and let InitEquippedWeapon attach its model. SwapWeapons and SwapToTempWeapon start
 * routines that run Holster before the next weapon comes. m_equippedWeaponListIndex holds the
 * choice and m_weaponInHand what is really attached, so the two can differ while the hand is
 * empty. StoreWeaponState and RestoreStoredWeaponState carry the choice across sections without
 * weapons.
 */
#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerAnimation.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/InGameAudio.h"
#include "ui/hud/UIHUD.h"
#include "utils/Constants.h"
#include "utils/scene/AnimatorExtensions.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponQueries.h"
#include "weapons/abilities/AttachedGrenadeLauncherComponent.h"
#include "weapons/abilities/LastChanceSaveComponent.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/models/WeaponAnimations.h"
#include "weapons/models/WeaponModelCache.h"

#include <algorithm>
#include <cmath>
#include <utility>

// How weapons come into the player's hands, and out of them.

namespace
{

constexpr std::string_view WeaponSwapSound = "SFX/Weapon/WeaponSwap";
constexpr std::string_view HolsterClip = "holster";
constexpr std::string_view DrawClip = "draw";

bool IsStruggling()
{
    const auto& lastChance = GameContext::Instance()->PlayerLastChance;
    return lastChance && lastChance->IsShanking();
}

// Where no death object exists, the player counts as alive.
bool IsAlive()
{
    const auto& death = GameContext::Instance()->PlayerDeath;
    return !death || death->IsAlive();
}

/// Seconds; 0 without such a clip.
float ClipLength(const WeaponBehaviour& weapon, std::string_view ending)
{
    const engine::AnimationClip* clip =
        weapon.WeaponAnimator ? ExtensionMethods::GetClipEndsIn(*weapon.WeaponAnimator, ending) : nullptr;
    return clip ? clip->Length() : 0.0f;
}

/// Whether there is anything left to do with the weapon.
bool CanBeUsed(const WeaponBehaviour& weapon)
{
    auto* ammo = weapon.GetComponent<AmmoComponent>();
    auto* launcher = weapon.GetComponent<AttachedGrenadeLauncherComponent>();
    const auto* save = weapon.GetComponent<LastChanceSaveComponent>();
    // One reason is enough. A weapon without any of these components counts as used up unless it
    // has the unlimited ammo bonus.
    return weapon.UnlimitedAmmoBonus() || (ammo && !ammo->FinishedWithWeapon()) ||
           (launcher && !launcher->FinishedWithWeapon()) || (save && save->CanEquip());
}

} // namespace

// Into the hand

bool PlayerAttack::HasFreeHands() const
{
    const auto& cutscenes = GameContext::Instance()->CutsceneManager;
    return Enabled() && IsAlive() && !(cutscenes && cutscenes->IsPlayingCutscene());
}

// Expects the index, and for a lent weapon m_tempWeapon, to be set already, because EquippedWeapon
// is asked first. The model is attached before the equip event goes out, and m_weaponInHand is
// what lets UnequipWeapon undo all this later.
void PlayerAttack::InitEquippedWeapon()
{
    WeaponBehaviour& weapon = *EquippedWeapon();
    engine::SceneObject& model = *m_weaponModelCache->GetFromCache(weapon.Definition());
    weapon.WeaponModel = &model;
    model.SetParent(m_equippedWeaponParent.get(), engine::Keep::Local);
    model.Transform().SetLocalPosition({0.0f, 0.0f, 0.0f});
    model.Transform().SetLocalRotation(engine::Quaternion::Identity());
    m_weaponInHand = &weapon;

    InitAmmo(weapon);
    m_playerAnimation->Init(weapon);
    ListenToAnimations(weapon, true);
    m_followObject = nullptr;
    m_weaponPutAwayTimer = Utils::NoTimerRunning;
    OnWeaponEquipEvent.Raise(&weapon, &model);
    RefreshHUDWeaponSwap();
    weapon.OnEquip();
}

// Repeats the ammunition, animation and display steps for a weapon whose model is already
// attached. The model and the animation listeners are left alone.
void PlayerAttack::RefreshWeapon(WeaponBehaviour& weapon)
{
    InitAmmo(weapon);
    m_playerAnimation->Init(weapon);
    RefreshHUDWeaponSwap();
    weapon.OnEquip();
}

void PlayerAttack::SwapToSelectedWeapon(int listIndex)
{
    RememberStartingWeapon();
    m_equippedWeaponListIndex = listIndex;
    InitEquippedWeapon();
}

void PlayerAttack::EquipWeapon(int listIndex, bool playStartAnimation)
{
    if (m_weapons.empty())
        return; // the run has not begun
    UIHUD* display = HUD();
    if (display && listIndex == UnarmedWeaponListIndex)
        display->ShowMeleeWeapon(false);
    UnequipWeapon();
    // UnequipWeapon leaves the index as it was, so RememberStartingWeapon can still read the old
    // one in here. An index beyond the list falls back to the last entry: with two entries, 2
    // becomes 1.
    SwapToSelectedWeapon(std::clamp(listIndex, 0, WeaponCount() - 1));
    if (display)
        display->SetEquippedWeaponIndex(m_equippedWeaponListIndex);

    const WorldManager& world = *GameContext::Instance()->WorldManager;
    if (playStartAnimation)
    {
        const std::string& ownStart = world.m_levelDefinition->m_uniqueWeaponStartAnim;
        m_playerAnimation->SetTriggers(ownStart.empty() ? PlayerAnimation::TRIGGER_START_WEAPON
                                                        : engine::NameHash(ownStart));
        // At once: nobody may see the weapon lie in the hand before it is drawn.
        if (engine::Animator* animator = m_playerAnimation->WeaponAnimator())
            animator->Advance(0.0f);
    }
    if (display && WeaponCount() > PrimaryWeaponListIndex && !world.m_levelDefinitionHeader->m_disableWeapons)
        display->ShowEquippedWeapons(true);
    ListenForMissingAmmo(*EquippedWeapon());
}

void PlayerAttack::EquipWeapon(std::string_view weaponName, bool playStartingAnimation)
{
    if (weaponName == Constants::UnarmedWeaponName)
    {
        EquipWeapon(UnarmedWeaponListIndex, false);
        return;
    }
    EquipTempWeapon(weaponName, 0.0f, playStartingAnimation);
}

// Makes a new weapon for each call. A fraction above 0 scales the rounds in its clip and rounds
// up, so 30 rounds at 0.25 give 7.5 and then 8; a fraction of 0 changes nothing. If the weapon
// cannot be made, the player ends up with bare hands.
void PlayerAttack::EquipTempWeapon(std::string_view weaponName, float ammoFraction, bool playStartingAnimation)
{
    UnequipWeapon();
    WeaponBehaviour* weapon =
        m_weapons.empty() ? nullptr : CreateWeapon(weaponName, IsEndgame() ? 0 : WeaponBehaviour::NoSlot);
    if (!weapon)
    {
        EquipWeapon(UnarmedWeaponListIndex, false);
        return;
    }
    auto* ammo = weapon->GetComponent<AmmoComponent>();
    if (ammo && ammoFraction > 0.0f)
        ammo->SetAmmoCount(static_cast<int>(std::ceil(static_cast<float>(ammo->AmmoCount()) * ammoFraction)));
    TakeTempWeapon(*weapon, playStartingAnimation);
}

// The hand must have been cleared before this, since UnequipWeapon resets m_tempWeapon and would
// wipe out the new value. Outside the endgame the weapon stays out of m_weapons and is reached
// through m_tempWeapon.
void PlayerAttack::TakeTempWeapon(WeaponBehaviour& weapon, bool playStartingAnimation)
{
    RememberStartingWeapon();
    m_equippedWeaponListIndex = TemporaryWeapon;
    m_tempWeapon = &weapon;
    if (const auto& audio = GameContext::Instance()->InGameAudio)
        audio->AddWeaponSFX(weapon);
    UIHUD* display = HUD();
    if (IsEndgame())
    {
        // The insert moves the former primary weapon and those after it up by one place.
        // KeepTempWeapon then points the index at the new entry.
        m_weapons.insert(m_weapons.begin() + PrimaryWeaponListIndex, &weapon);
        if (display)
            display->SetEquippedWeapons(&weapon.Definition(), &weapon.LevelDefinition(), nullptr, nullptr);
    }
    InitEquippedWeapon();
    m_playerAnimation->SetTriggers(playStartingAnimation ? PlayerAnimation::TRIGGER_START_WEAPON
                                                         : PlayerAnimation::TRIGGER_RELOAD);
    if (IsEndgame())
        KeepTempWeapon(weapon);
    else if (display)
        display->ShowPickedUpWeaponUI(weapon);
}

/// It becomes the primary weapon.
void PlayerAttack::KeepTempWeapon(WeaponBehaviour& weapon)
{
    GiveStartingAmmo(weapon);
    if (UIHUD* display = HUD())
        display->ShowEquippedWeapons(true);
    if (auto* ammo = weapon.GetComponent<AmmoComponent>())
        ammo->RefreshAmmoUI();
    weapon.OnSetAmmo();
    m_equippedWeaponListIndex = PrimaryWeaponListIndex;
}

// Has to run before the index is overwritten. Bare hands or a lent weapon do not replace the
// remembered index unless IsStartingWeapon accepts them, so EquipNextWeapon knows where to return
// to.
void PlayerAttack::RememberStartingWeapon()
{
    if (IsStartingWeapon(m_equippedWeaponListIndex))
        m_lastEquippedStartingWeaponIndex = m_equippedWeaponListIndex;
}

// Out of it

void PlayerAttack::UnequipWeapon()
{
    m_attackingActive = false;
    // Emptying the pointer first makes a repeated call harmless: it stops at the check below and
    // raises no second event.
    WeaponBehaviour* weapon = std::exchange(m_weaponInHand, nullptr);
    if (!weapon)
        return;
    m_playerAnimation->RemoveWeapon();
    weapon->OnNoAmmoTryFire.Remove(this, &PlayerAttack::OnWeaponNoAmmoTryFire);
    ListenToAnimations(*weapon, false);
    weapon->OnUnequip();
    m_weaponModelCache->ReturnToCache(weapon->Definition());
    // Only the pointer goes. The weapon object stays in m_runWeapons, which is why a lender or a
    // stored weapon can be taken up again with the rounds it had.
    m_tempWeapon = nullptr;
    OnWeaponUnequipEvent.Raise(weapon);
}

void PlayerAttack::ListenToAnimations(const WeaponBehaviour& weapon, bool listen)
{
    auto* animations = weapon.GetComponent<WeaponAnimations>();
    if (!animations)
        return;
    for (engine::Event<>* event : {&animations->FireAutomatic, &animations->FireEvent})
    {
        // Removed before it is added, so that listening twice does not count one shot twice.
        event->Remove(this, &PlayerAttack::OnShotFiredAnimKey);
        if (listen)
            event->Add(this, &PlayerAttack::OnShotFiredAnimKey);
    }
}

void PlayerAttack::ListenForMissingAmmo(WeaponBehaviour& weapon)
{
    weapon.OnNoAmmoTryFire.Remove(this, &PlayerAttack::OnWeaponNoAmmoTryFire);
    weapon.OnNoAmmoTryFire.Add(this, &PlayerAttack::OnWeaponNoAmmoTryFire);
}

// A swap takes precedence over putting the weapon away. The timer gets the length of the holster
// clip, or 0 when the hand is empty or the weapon has no such clip.
void PlayerAttack::OnPutAwayWeapon()
{
    if (SwapWeapons())
        return;
    OnPutAwayWeaponEvent.Raise();
    m_weaponPutAwayTimer = m_weaponInHand ? ClipLength(*m_weaponInHand, HolsterClip) : 0.0f;
}

// The lender is forgotten even if it turns out to be used up, so it gets one chance. UnequipWeapon
// comes before TakeTempWeapon because it clears m_tempWeapon.
bool PlayerAttack::TakeLenderBack()
{
    WeaponBehaviour* lender = std::exchange(m_lender, nullptr);
    if (!lender || !CanBeUsed(*lender))
        return false;
    UnequipWeapon();
    TakeTempWeapon(*lender, true);
    return true;
}

// Tries the lender first. After a lent weapon come the starting weapon used last and then the
// other one, so a last index of secondary tries secondary before primary. Otherwise the first
// usable entry in the list wins, and bare hands are what remains.
void PlayerAttack::EquipNextWeapon()
{
    if (TakeLenderBack())
        return;
    const int last = m_lastEquippedStartingWeaponIndex;
    const int other = last == PrimaryWeaponListIndex ? SecondaryWeaponListIndex : PrimaryWeaponListIndex;
    if (m_equippedWeaponListIndex == TemporaryWeapon && (TryEquip(last) || TryEquip(other)))
        return;
    if (!TryEquipAny())
        EquipWeapon(UnarmedWeaponListIndex, false);
}

// Refuses the index that is already chosen, even when the hand is empty. Callers that want the
// same weapon back must change the index first.
bool PlayerAttack::TryEquip(int listIndex)
{
    const WeaponBehaviour* weapon = WeaponAt(listIndex);
    if (!weapon || listIndex == m_equippedWeaponListIndex || !CanBeUsed(*weapon))
        return false;
    EquipWeapon(listIndex, true);
    return true;
}

bool PlayerAttack::TryEquipAny()
{
    for (int i = PrimaryWeaponListIndex; i < WeaponCount(); ++i)
        if (TryEquip(i))
            return true;
    return false;
}

void PlayerAttack::RemoveHolsteredWeapon()
{
    if (WeaponCount() <= SecondaryWeaponListIndex)
        return;
    // Told before the erase, after which SecondaryWeapon no longer finds it. m_runWeapons still
    // owns the object.
    SecondaryWeapon()->OnWeaponRemoved();
    m_weapons.erase(m_weapons.begin() + SecondaryWeaponListIndex);
}

// Swaps, which take their time

bool PlayerAttack::SwapWeapons()
{
    if (!m_swappingEnabled)
    {
        OnSwapWeaponStarted.Raise(-1);
        return false;
    }
    if (!IsStartingWeapon(m_equippedWeaponListIndex) || WeaponCount() <= SecondaryWeaponListIndex)
        return false;
    const int target = PrimaryWeaponIsEquipped() ? SecondaryWeaponListIndex : PrimaryWeaponListIndex;
    if (!WeaponAt(target)->CanSwapToWeapon())
        return false;

    OnSwapWeaponStarted.Raise(target);
    m_weaponSwapCooldown = m_weaponSwapCooldownLength;
    m_weaponPutAwayTimer = Utils::NoTimerRunning;
    StartRoutine(Swap(target));
    WeaponSwapped.Raise();
    // Draw goes through SwapToSelectedWeapon, which does not listen for missing ammo as
    // EquipWeapon does. Without this line the new weapon would not report an empty trigger pull.
    ListenForMissingAmmo(*WeaponAt(target));
    return true;
}

engine::Routine PlayerAttack::Swap(int target)
{
    Audio::PlaySoundEvent(WeaponSwapSound, GetObject());
    co_await Holster();
    if (!IsAlive())
        co_return;
    if (Enabled())
    {
        co_await Draw(target);
        co_return;
    }
    // A struggle or a climb first stores what was in hand, and frees the hands. The target is what comes back after it.
    co_await engine::Until([this] { return IsUnarmed(); });
    // Written after the hands are free, because StoreWeaponState sets the same index and would
    // overwrite an earlier value. RestoreStoredWeaponState then equips the target.
    m_oldWeaponListIndex = target;
}

void PlayerAttack::HolsterCurrentWeapon()
{
    StartRoutine(Holster());
}

// Takes the weapon out of the hand once the clip has run. Death or a struggle ends the wait early
// and leaves the weapon attached, and a duration of 0 removes it without waiting a frame.
engine::Routine PlayerAttack::Holster()
{
    if (!m_weaponInHand)
        co_return;
    m_swapState = SwapState::Holstering;
    EndAttack(); // whatever would keep the trigger down: a ray or a jet would shine up from below the picture
    const int listIndex = m_equippedWeaponListIndex;
    const float duration = FitToSwap(*m_weaponInHand, HolsterClip);
    m_playerAnimation->SetTriggers(PlayerAnimation::TRIGGER_HOLSTER, true);
    bool disturbed = false;
    for (float passed = 0.0f; passed < duration && !disturbed; passed += engine::Time::Delta())
    {
        co_await engine::NextFrame();
        disturbed = !IsAlive() || IsStruggling();
    }
    // If another weapon was chosen during the wait, the index differs and that newcomer must stay
    // in hand.
    if (!disturbed && listIndex == m_equippedWeaponListIndex)
        UnequipWeapon();
    m_swapState = SwapState::None;
}

// Gives way to a lent weapon that arrived in the meantime. The target is attached before the clip
// plays, so an early end of the wait only closes the swap state and does not take the weapon away
// again.
engine::Routine PlayerAttack::Draw(int target)
{
    if (m_tempWeapon)
        co_return;
    m_swapState = SwapState::Equipping;
    UnequipWeapon(); // whatever came to hand while the last one went down
    SwapToSelectedWeapon(target);
    const WeaponBehaviour& weapon = *EquippedWeapon();
    const float duration = FitToSwap(weapon, DrawClip);
    m_playerAnimation->SetTriggers(PlayerAnimation::TRIGGER_DRAW, !weapon.Reloading());
    for (float passed = 0.0f; passed < duration; passed += engine::Time::Delta())
    {
        co_await engine::NextFrame();
        if (!IsAlive() || IsStruggling() || m_tempWeapon)
            break;
    }
    m_swapState = SwapState::None;
}

// Holstering and drawing each get half of the swap cooldown. With a cooldown of 1 second and a
// clip of 0.75 seconds, the clip plays at 0.75 / 0.5 = 1.5 times its speed and the result is 0.5.
// A missing clip or a cooldown of 0 gives normal speed and no wait.
float PlayerAttack::FitToSwap(const WeaponBehaviour& weapon, std::string_view clipEnding)
{
    const float duration = m_weaponSwapCooldownLength / 2.0f;
    const float length = ClipLength(weapon, clipEnding);
    const bool fits = length > 0.0f && duration > 0.0f;
    m_playerAnimation->SetParameter(PlayerAnimation::PARAM_SWITCH_SPEED, fits ? length / duration : 1.0f);
    return fits ? duration : 0.0f;
}

// To a weapon that is only lent

void PlayerAttack::SwapToTempWeapon(int weaponIndex, float ammoFraction)
{
    const WeaponDefinition* weapon = Utils::GetWeaponDefinition(weaponIndex);
    if (!weapon)
        return;
    // Noted before the routine starts, because Holster clears m_tempWeapon on the way. It is null
    // when no lent weapon is in hand.
    m_lender = m_tempWeapon;
    StartRoutine(SwapToTemp(weapon->Name(), ammoFraction));
}

// The name is taken by value because the routine outlives the call that started it. If the same
// weapon is already lent, its clip is refilled in place and no swap is played.
engine::Routine PlayerAttack::SwapToTemp(std::string weaponName, float ammoFraction)
{
    if (m_tempWeapon && m_tempWeapon->Definition().Name() == weaponName)
    {
        RefillTempWeapon();
        co_return;
    }
    // A swap that is still running would compete for the hand and for m_swapState.
    co_await engine::Until([this] { return m_swapState == SwapState::None; });
    if (!IsUnarmed()) // bare hands stay until the weapon is there: a struggle needs them
        co_await Holster();

    if (!IsAlive())
        co_return;
    if (Enabled())
        EquipTempWeapon(weaponName, ammoFraction, true);
    else
        m_pendingweapon = weaponName;
}

void PlayerAttack::RefillTempWeapon()
{
    auto* ammo = m_tempWeapon->GetComponent<AmmoComponent>();
    if (!ammo)
        return;
    if (ammo->AmmoCount() < 1)
        m_playerAnimation->SetTriggers(PlayerAnimation::TRIGGER_DRAW, true);
    ammo->SetAmmoCount(ammo->AmmoPerClip());
    ammo->RefreshAmmoUI();
}

// Around sections in which players cannot use their weapons

void PlayerAttack::StoreWeaponState()
{
    WeaponBehaviour* weapon = EquippedWeapon();
    if (!weapon || (weapon->AmmoCount() < 1 && weapon->AmmoStored() < 1 && !weapon->UnlimitedAmmoBonus()))
    {
        m_oldWeaponListIndex = UnarmedWeaponListIndex;
        return;
    }
    m_oldWeaponListIndex = m_equippedWeaponListIndex;
    if (m_oldWeaponListIndex == TemporaryWeapon)
    {
        m_oldWeapon = weapon;
        weapon->OnStoreWeaponState();
    }
}

// A pending weapon goes first, then the stored list entry, then the stored lent weapon. Reading
// the stored values also resets them, so a second call has nothing to bring back. If the hand then
// holds no rounds, the lender and the list are searched for something usable.
void PlayerAttack::RestoreStoredWeaponState(bool preventAnimations)
{
    WeaponBehaviour* lent = std::exchange(m_oldWeapon, nullptr);
    const int listIndex = std::exchange(m_oldWeaponListIndex, TemporaryWeapon);
    if (!m_pendingweapon.empty())
        EquipWeapon(std::exchange(m_pendingweapon, {}), true);
    else if (listIndex != TemporaryWeapon)
        EquipWeapon(listIndex, !preventAnimations);
    else if (lent)
    {
        // The same one: a weapon that is made anew is full, and forgets what was stored.
        UnequipWeapon();
        TakeTempWeapon(*lent, true);
        lent->OnRestoreStoredWeaponState();
    }

    if (AmmoCount() > 0 || AmmoStored() > 0)
        return;
    if (!IsUnarmed())
    {
        UnequipWeapon();
        m_equippedWeaponListIndex = UnarmedWeaponListIndex; // so that what was in hand can be taken again
    }
    // The check of m_weaponInHand keeps bare hands that are already there from being equipped
    // again.
    if (!TakeLenderBack() && !TryEquipAny() && !m_weaponInHand)
        EquipWeapon(UnarmedWeaponListIndex, false);
}
