#include "tutorial/tips/NUFContextualWeaponTips.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/StaticGameEventHub.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/hud/UIHudNufNodes.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/abilities/WhipAbilityComponent.h"
#include "weapons/firing/WindUpComponent.h"

namespace
{

constexpr float FadeIn = 1.0f; // seconds; runs without an opening scene begin in the dark
// Real seconds of a held trigger: slowed down, most of them pass before the first shot
constexpr float LongEnoughToSeeItFire = 5.0f;

bool WindsUp(const WeaponBehaviour* weapon)
{
    return weapon && weapon->GetComponent<WindUpComponent>();
}

bool Strikes(const WeaponBehaviour* weapon)
{
    const auto* blade = weapon ? weapon->GetComponent<WhipAbilityComponent>() : nullptr;
    return blade && blade->IsWhipping();
}

} // namespace

void NUFContextualWeaponTip::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFContextualRunTip::Init(nufManager, playerProfile);
    StaticGameEventHub::OnIntroCutsceneFinished.Add(this, &NUFContextualWeaponTip::OnWeaponsReady);
    CompetitiveEndgameModeManager::OnWeaponCollected.Add(this, &NUFContextualWeaponTip::OnWeaponsReady);
}

void NUFContextualWeaponTip::Cleanup()
{
    NUFContextualRunTip::Cleanup();
    StaticGameEventHub::OnIntroCutsceneFinished.Remove(this, &NUFContextualWeaponTip::OnWeaponsReady);
    CompetitiveEndgameModeManager::OnWeaponCollected.Remove(this, &NUFContextualWeaponTip::OnWeaponsReady);
}

bool NUFContextualWeaponTip::IsInSlot(int slot, std::string_view weaponName) const
{
    return m_playerProfile->GetValue(ProfileKeys::RunWeaponSlotContents(slot)).ToString() == weaponName;
}

// The selector

void NUFContextualARC11::Describe(engine::TypeBuilder<NUFContextualARC11>& type)
{
    type.Field("m_popupDelay", &NUFContextualARC11::m_popupDelay)
        .Field("m_continueButtonDelay", &NUFContextualARC11::m_continueButtonDelay)
        .Field("m_autoSkipTime", &NUFContextualARC11::m_autoSkipTime);
}

void NUFContextualARC11::OnWeaponsReady()
{
    if (IsInSlot(0, m_weaponName))
        Begin(Explain());
    else if (IsInSlot(1, m_weaponName))
        Begin(ExplainOnceEquipped());
}

engine::Routine NUFContextualARC11::ExplainOnceEquipped()
{
    co_await engine::Until([] {
        const WeaponBehaviour* weapon = Attack().EquippedWeapon();
        return weapon && weapon->Definition().Name() == m_weaponName;
    });
    co_await Explain();
}

engine::Routine NUFContextualARC11::Explain()
{
    EnableSwapping(false);
    co_await engine::NextFrame();
    co_await engine::Seconds(m_popupDelay);
    MakeInvincible(true);
    const UIHudNufNodes::NUFNodeElementsHolder& prompt = Nodes().SwitchFireMode();
    prompt.ShowForHand(*m_playerProfile);
    ShowPanel(prompt.Holder.get(), Nodes().EmptyTapToContinueButton());
    const WeaponLevelDefinition* before = &Attack().EquippedWeapon()->LevelDefinition();
    co_await WaitForAnswer({.continueAfter = m_continueButtonDelay, .closeAfter = m_autoSkipTime}, [before] {
        const WeaponBehaviour* weapon = Attack().EquippedWeapon();
        return weapon && &weapon->LevelDefinition() != before;
    });
    Finish();
    EnableSwapping(true);
    MakeInvincible(false);
}

// The bayonet

void NUFContextualBayonet::Describe(engine::TypeBuilder<NUFContextualBayonet>& type)
{
    type.Field("m_postInvincibilityLength", &NUFContextualBayonet::m_postInvincibilityLength)
        .Field("m_continueButtonDelay", &NUFContextualBayonet::m_continueButtonDelay)
        .Field("m_autoSkipTime", &NUFContextualBayonet::m_autoSkipTime)
        .Field("m_popupDelay", &NUFContextualBayonet::m_popupDelay);
}

void NUFContextualBayonet::OnWeaponsReady()
{
    if (m_playerProfile->GetCurrentGameMode() == GameMode::Event && IsInSlot(0, CarbineWeaponName))
        Begin(Explain());
}

engine::Routine NUFContextualBayonet::Explain()
{
    EnableSwapping(false);
    co_await engine::NextFrame();
    co_await engine::Seconds(m_popupDelay);
    MakeInvincible(true);
    ShowPanel(Nodes().Bayonet(), Nodes().EmptyTapToContinueButton());
    co_await WaitForAnswer({.continueAfter = m_continueButtonDelay, .closeAfter = m_autoSkipTime},
                           [] { return Strikes(Attack().EquippedWeapon()); });
    Finish();
    EnableSwapping(true);
    co_await engine::Seconds(m_postInvincibilityLength);
    MakeInvincible(false);
}

// Winding up

void NUFContextualHoldToFire::Describe(engine::TypeBuilder<NUFContextualHoldToFire>& type)
{
    type.Field("m_autoSkipTime", &NUFContextualHoldToFire::m_autoSkipTime);
}

void NUFContextualHoldToFire::OnWeaponsReady()
{
    if (WindsUp(Attack().EquippedWeapon()))
        Begin(Explain());
    else if (WindsUp(Attack().SecondaryWeapon()))
        Begin(ExplainOnceEquipped());
}

engine::Routine NUFContextualHoldToFire::ExplainOnceEquipped()
{
    co_await engine::Until([] { return Attack().EquippedWeapon() == Attack().SecondaryWeapon(); });
    co_await Explain();
}

engine::Routine NUFContextualHoldToFire::Explain()
{
    co_await engine::Seconds(FadeIn);
    MakeInvincible(true);
    ShowPanel(Nodes().HoldButtonNUF(), Nodes().EmptyTapToContinueButton());
    co_await WaitForAnswer({.continueAfter = 1.0f, .closeAfter = m_autoSkipTime}, [this, held = 0.0f]() mutable {
        const PlayerInput& input = *GameContext::Instance()->PlayerMovement->CurrentInput();
        held = input.Attacking ? held + engine::Time::UnscaledDelta() : 0.0f;
        return held >= LongEnoughToSeeItFire || (CanContinue() && input.TappedAny);
    });
    Finish();
    MakeInvincible(false);
}
