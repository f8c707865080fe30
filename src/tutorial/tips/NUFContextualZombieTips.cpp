#include "tutorial/tips/NUFContextualZombieTips.h"

#include "content/levels/LevelDefinitionHeader.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/RunState.h"
#include "game/WorldManager.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "tutorial/steps/NUFStepPlayFirstLevel.h"
#include "ui/ScreenNames.h"
#include "ui/hud/UIHudNufNodes.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

void NUFContextualZombieTip::Describe(engine::TypeBuilder<NUFContextualZombieTip>& type)
{
    type.Field("m_stageBlock", &NUFContextualZombieTip::m_stageBlock);
}

void NUFContextualZombieTip::OnPhaseChangeEnd(std::string_view phase, bool isBooting, std::string_view newScene)
{
    NUFContextualRunTip::OnPhaseChangeEnd(phase, isBooting, newScene);
    if (phase == Constants::GamePhaseName)
        OnChangedToGamePhase();
}

std::optional<bool> NUFContextualZombieTip::IsExperienced() const
{
    if (!m_playerProfile || m_playerProfile->ChapterProgress().empty())
        return std::nullopt;
    return m_playerProfile->ChapterProgress().front().HighestStageCompleted() > m_stageBlock;
}

void NUFContextualZombieTip::OnZombieTouched()
{
    if (CanContinue())
        FinishNow();
}

PlayerCollisionHandler& NUFContextualZombieTip::Contacts()
{
    return *GameContext::Instance()->PlayerMovement->GetComponent<PlayerCollisionHandler>();
}

// The knife

void NUFContextualKnife::Describe(engine::TypeBuilder<NUFContextualKnife>& type)
{
    type.Field("m_delayStart", &NUFContextualKnife::m_delayStart);
}

void NUFContextualKnife::OnChangedToGamePhase()
{
    const std::optional<bool> isExperienced = IsExperienced();
    if (!isExperienced)
        return;
    if (*isExperienced && m_playerProfile->GetValue(ProfileKeys::StatShanksUsed).ToInt32() > 0)
    {
        SetNUFDone();
        return;
    }
    GameContext::Instance()->PlayerLastChance->OnZombieShankEscape.Add(this, &NUFContextualKnife::OnEscape);
    Contacts().OnZombieCollisionEvent.Add(this, &NUFContextualKnife::OnZombieTouched);
}

void NUFContextualKnife::Cleanup()
{
    NUFContextualZombieTip::Cleanup();
    if (const auto lastChance = GameContext::Instance()->PlayerLastChance)
    {
        lastChance->OnZombieShankEscape.Remove(this, &NUFContextualKnife::OnEscape);
        Contacts().OnZombieCollisionEvent.Remove(this, &NUFContextualKnife::OnZombieTouched);
    }
}

engine::Routine NUFContextualKnife::Explain()
{
    co_await engine::Seconds(m_delayStart);
    co_await engine::Until(&NUFContextualKnife::IsPlayerFree); // with their hands on the controls again
    ShowPanel(Nodes().Knife(), Nodes().ContinueButton());
    co_await WaitForAnswer({.continueAfter = 1.0f});
    Finish();
}

// More than one hit

void NUFContextualMultipleHitZombie::Describe(engine::TypeBuilder<NUFContextualMultipleHitZombie>& type)
{
    type.Field("m_postInvincibilityLength", &NUFContextualMultipleHitZombie::m_postInvincibilityLength)
        .Field("m_continueButtonDelay", &NUFContextualMultipleHitZombie::m_continueButtonDelay)
        .Field("m_popupDelay", &NUFContextualMultipleHitZombie::m_popupDelay);
}

void NUFContextualMultipleHitZombie::OnChangedToGamePhase()
{
    const std::optional<bool> isExperienced = IsExperienced();
    if (!isExperienced)
        return;
    if (*isExperienced)
    {
        SetNUFDone();
        return;
    }
    GameContext::Instance()->ZombieManager->OnZombieDamaged.Add(this, &NUFContextualMultipleHitZombie::OnZombieDamaged);
    Contacts().OnZombieCollisionEvent.Add(this, &NUFContextualMultipleHitZombie::OnZombieTouched);
}

void NUFContextualMultipleHitZombie::Cleanup()
{
    NUFContextualZombieTip::Cleanup();
    if (const auto zombies = GameContext::Instance()->ZombieManager)
        zombies->OnZombieDamaged.Remove(this, &NUFContextualMultipleHitZombie::OnZombieDamaged);
}

void NUFContextualMultipleHitZombie::OnZombieDamaged(ZombieBehaviour&, bool killed)
{
    if (!killed && !IsRunning() && Utils::IsPlayerActive())
        Begin(Explain());
}

engine::Routine NUFContextualMultipleHitZombie::Explain()
{
    MakeInvincible(true);
    co_await engine::Seconds(m_popupDelay);
    ShowPanel(Nodes().ZombieMultipleHit(), Nodes().ContinueButton());
    co_await WaitForAnswer({.continueAfter = m_continueButtonDelay});
    Finish();
    co_await engine::Seconds(m_postInvincibilityLength);
    MakeInvincible(false);
}

// The first touch

void NUFContextualZombieHit::Describe(engine::TypeBuilder<NUFContextualZombieHit>& type)
{
    type.Field("m_postInvincibility", &NUFContextualZombieHit::m_postInvincibility)
        .Field("m_delayStart", &NUFContextualZombieHit::m_delayStart);
}

void NUFContextualZombieHit::OnChangedToGamePhase()
{
    // What an earlier run has left would keep the player from every grab in this one.
    PlayerCollisionHandler::SetFirstHitInvincibleNuf(false);
    WorldManager::WorldManagerLoaded.Remove(this, &NUFContextualZombieHit::OnLevelShown);
    WorldManager::WorldManagerLoaded.Add(this, &NUFContextualZombieHit::OnLevelShown);
}

void NUFContextualZombieHit::OnLevelShown()
{
    WorldManager::WorldManagerLoaded.Remove(this, &NUFContextualZombieHit::OnLevelShown);
    const std::optional<bool> isExperienced = IsExperienced();
    if (!isExperienced)
        return;
    if (m_playerProfile->GetCurrentGameMode() == GameMode::Daily ||
        (*isExperienced && m_playerProfile->GetValue(ProfileKeys::StatZombieGlances).ToInt32() > 0))
    {
        SetNUFDone();
        return;
    }
    const auto game = GameContext::Instance();
    if (game->WorldManager->m_levelDefinitionHeader->m_isFlashlight)
        return;
    game->GameModeManager->OnRunCompleted.Add(this, &NUFContextualZombieHit::OnArrived);
    game->PlayerMovement->OnPlayerStumble.Add(this, &NUFContextualZombieHit::OnStumble);
    PlayerCollisionHandler::SetFirstHitInvincibleNuf(true);
}

void NUFContextualZombieHit::Cleanup()
{
    NUFContextualZombieTip::Cleanup();
    WorldManager::WorldManagerLoaded.Remove(this, &NUFContextualZombieHit::OnLevelShown);
    if (const auto movement = GameContext::Instance()->PlayerMovement)
        movement->OnPlayerStumble.Remove(this, &NUFContextualZombieHit::OnStumble);
    PlayerCollisionHandler::SetFirstHitInvincibleNuf(false);
}

void NUFContextualZombieHit::OnArrived()
{
    PlayerCollisionHandler::SetFirstHitInvincibleNuf(false);
    NUFContextualZombieTip::OnArrived();
}

void NUFContextualZombieHit::OnStumble(float, ZombieBehaviour* zombie, int)
{
    if (!zombie || !Utils::IsPlayerActive())
        return;
    GameContext::Instance()->PlayerMovement->OnPlayerStumble.Remove(this, &NUFContextualZombieHit::OnStumble);
    Begin(Explain());
}

engine::Routine NUFContextualZombieHit::Explain()
{
    co_await engine::Seconds(m_delayStart);
    if (NUFStepPlayFirstLevel::CrateStepWillHappen())
    {
        // One thing at a time: the next stumble will do.
        GameContext::Instance()->PlayerMovement->OnPlayerStumble.Add(this, &NUFContextualZombieHit::OnStumble);
        co_return;
    }
    ShowPanel(Nodes().ZombieHit(), Nodes().ContinueButton());
    co_await WaitForAnswer({.continueAfter = 1.0f});
    Finish();
    Contacts().StartPostMeleeInvincibility(m_postInvincibility);
}
