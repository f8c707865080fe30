/*
 * Three tips for companions share one course: the end of the intro cutscene checks whether the
 * companion is in play, then a sequence picks an ability of the level's squad and polls it until
 * it can be explained. The player must be free at that moment and is invincible while the panel is
 * up. They differ in when the ability counts as ready and in what closes the panel; the last one
 * can also trigger the ability by itself.
 */
#include "tutorial/tips/NUFContextualSquadTips.h"

#include "companions/CompanionQueries.h"
#include "companions/Squad.h"
#include "companions/abilities/SquadAbilityAdjustZombieSpawns.h"
#include "companions/abilities/SquadAbilityHaywire.h"
#include "core/text/StringUtils.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/StaticGameEventHub.h"
#include "game/WorldManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "ui/hud/UIHudNufNodes.h"

#include <algorithm>
#include <typeinfo>

void NUFContextualSquadTip::Describe(engine::TypeBuilder<NUFContextualSquadTip>& type)
{
    type.Field("m_autoActivationTime", &NUFContextualSquadTip::m_autoActivationTime);
}

void NUFContextualSquadTip::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFContextualRunTip::Init(nufManager, playerProfile);
    // Registered here rather than in Begin, because this event is what leads to Begin. Cleanup
    // takes it back, which also happens when the step is done.
    StaticGameEventHub::OnIntroCutsceneFinished.Add(this, &NUFContextualSquadTip::OnIntroCutsceneFinished);
}

void NUFContextualSquadTip::Cleanup()
{
    NUFContextualRunTip::Cleanup();
    StaticGameEventHub::OnIntroCutsceneFinished.Remove(this, &NUFContextualSquadTip::OnIntroCutsceneFinished);
}

bool NUFContextualSquadTip::IsCompanionThere(int companionID)
{
    return std::ranges::any_of(Utils::GetAllCompanionsForLevel(),
                               [&](const auto& companion) { return companion->m_companionIndex == companionID; });
}

SquadAbility* NUFContextualSquadTip::FirstAbility(std::string_view name,
                                                  const std::function<bool(const SquadAbility&)>& fits)
{
    const auto& squad = GameContext::Instance()->WorldManager->m_levelSquad;
    // Callers end their sequence on null without finishing, so the tip stays open. A missing or
    // empty squad is logged; a squad in which nothing fits gives null silently.
    if (!squad || squad->Abilities.empty())
    {
        engine::Log::Error(
            StringUtils::Format("No Level Squad Data found, {0} contextual NUF step interrupted!", name));
        return nullptr;
    }
    const auto ability =
        std::ranges::find_if(squad->Abilities, [&](const auto& candidate) { return fits(*candidate); });
    return ability != squad->Abilities.end() ? ability->get() : nullptr;
}

// The whippet

void NUFContextualGloomer::OnIntroCutsceneFinished()
{
    if (IsCompanionThere(CompanionID))
        Begin(Explain());
}

engine::Routine NUFContextualGloomer::Explain()
{
    co_await engine::NextFrame();
    // The cast gives a pointer that serves as the answer, so classes derived from this ability fit
    // as well.
    const engine::Ref<SquadAbility> haywire = FirstAbility(
        "Gloomer", [](const SquadAbility& ability) { return dynamic_cast<const SquadAbilityHaywire*>(&ability); });
    if (!haywire)
        co_return;
    // Both have to hold in the same frame: an ability that gets ready while the player is being
    // grabbed has to wait.
    co_await engine::Until([haywire] { return haywire->IsReady() && IsPlayerFree(); });
    MakeInvincible(true);
    ShowPanel(Nodes().Gloomer(), Nodes().EmptyTapToContinueButton());
    // Using the ability makes it unready and answers the tip. Otherwise the player can close the
    // panel after about a second, or it closes when the activation time is up.
    co_await WaitForAnswer({.continueAfter = 1.0f, .closeAfter = m_autoActivationTime},
                           [haywire] { return !haywire->IsReady(); });
    Finish();
    // Comes last, so that the protection lasts until the game runs at its normal pace. If the run
    // ends earlier, Abandon lifts it instead.
    MakeInvincible(false);
}

// The hound

void NUFContextualDreadhounds::Describe(engine::TypeBuilder<NUFContextualDreadhounds>& type)
{
    type.Field("m_abilityCooldownValue", &NUFContextualDreadhounds::m_abilityCooldownValue);
}

void NUFContextualDreadhounds::OnIntroCutsceneFinished()
{
    if (IsCompanionThere(CompanionID))
        Begin(Explain());
}

engine::Routine NUFContextualDreadhounds::Explain()
{
    co_await engine::NextFrame();
    // Only this very kind: the one that derives from it is another dog's.
    const engine::Ref<SquadAbility> howl = FirstAbility("Dreadhounds", [](const SquadAbility& ability) {
        return typeid(ability) == typeid(SquadAbilityAdjustZombieSpawns);
    });
    if (!howl)
        co_return;
    // Shows before the ability is ready: at a share of 0.75, a cooldown of 40 seconds has 30
    // behind it.
    co_await engine::Until(
        [howl, share = m_abilityCooldownValue] { return howl->CooldownPortionDone() >= share && IsPlayerFree(); });
    MakeInvincible(true);
    ShowPanel(Nodes().Dreadhounds(), Nodes().EmptyTapToContinueButton());
    // No further condition here, so a change in the ability doesn't close the panel.
    co_await WaitForAnswer({.continueAfter = 1.0f, .closeAfter = m_autoActivationTime});
    Finish();
    MakeInvincible(false);
}

// The team

void NUFContextualWolfPack::Describe(engine::TypeBuilder<NUFContextualWolfPack>& type)
{
    type.Field("m_postInvincibilityLength", &NUFContextualWolfPack::m_postInvincibilityLength)
        .Field("m_popupDelay", &NUFContextualWolfPack::m_popupDelay);
}

void NUFContextualWolfPack::OnIntroCutsceneFinished()
{
    if (m_playerProfile->GetCurrentGameMode() != GameMode::Event)
        return;
    const EventStageDefinition* stage = GameContext::Instance()->SurvivalEventManager->EventProgress().EventStageDef();
    // Without a stage, or with another companion in its slot, no sequence starts and the tip stays
    // open.
    if (stage && stage->m_companionSlot == WolfCompanionIndex)
        Begin(Explain());
}

engine::Routine NUFContextualWolfPack::Explain()
{
    // Accepts whatever stands first in the squad's list, so the order of abilities matters here.
    const engine::Ref<SquadAbility> call = FirstAbility("WolfPack", [](const SquadAbility&) { return true; });
    if (!call)
        co_return;
    co_await engine::Until([call] { return call->IsReady() && IsPlayerFree(); });
    co_await engine::Seconds(m_popupDelay);
    // The delay gives things time to change, so both conditions are asked again. A player who was
    // caught meanwhile gets the tip in another run.
    if (!IsPlayerFree())
        co_return;
    if (!call->IsReady())
    {
        Finish(); // the player knows it already
        co_return;
    }
    MakeInvincible(true);
    // There is no control to continue with, and no time for one is passed below: the panel waits
    // for the ability to be used or for the time to run out.
    ShowPanel(Nodes().WolfPack(), nullptr);
    co_await WaitForAnswer({.closeAfter = m_autoActivationTime}, [call] { return !call->IsReady(); });
    // Still ready means that time ran out, so the tip triggers it. After the player's own call
    // this is skipped, which avoids a second one.
    if (call->IsReady())
        call->Trigger();
    Finish();
    // The panel is already gone and the pace restored; the protection goes on for these seconds, 3
    // by default.
    co_await engine::Seconds(m_postInvincibilityLength);
    MakeInvincible(false);
}
