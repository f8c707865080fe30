#include "tutorial/NUFManager.h"

#include "core/log/Log2.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "platform/DeepLinkNotificationsManager.h"
#include "platform/GameReloadHelper.h"
#include "profile/ProfileKeys.h"
#include "telemetry/CrashTracking.h"
#include "tutorial/NUFRemoteOverride.h"
#include "tutorial/tips/NUFContextualStepBase.h"
#include "ui/ScreenNames.h"

#include <utility>

namespace
{

constexpr int LastStep = static_cast<int>(NUFStep::Complete);
constexpr int Shotgun = 13; // the first weapon that players build

template <typename... Arguments>
void Note(std::string_view message, const Arguments&... arguments)
{
    Log2::Log(LogLevel::Info, "NUF", message, arguments...);
}

} // namespace

void NUFManager::Describe(engine::TypeBuilder<NUFManager>& type)
{
    type.Field("m_nufSteps", &NUFManager::m_nufSteps).Field("m_remoteOverrides", &NUFManager::m_remoteOverrides);
}

void NUFManager::OnCreate()
{
    PlayerProfile::OnDefaultsInitialised.Add(this, &NUFManager::AddProfileDefaults);
    DeepLinkNotificationsManager::BeginDeepLink.Add(this, &NUFManager::OnBeginDeepLink);
    for (auto* hint : GetObject()->GetComponentsInChildren<NUFContextualStepBase>())
        m_contextualNUFSteps.emplace_back(hint);
}

void NUFManager::AddProfileDefaults(PlayerProfile::Values& defaults)
{
    if (const auto game = GameContext::Instance())
        m_playerProfile = game->PlayerProfile;
    for (const auto& hint : m_contextualNUFSteps)
        defaults.Set(hint->GetProfileKey(), false);
}

void NUFManager::OnBeginDeepLink(DeepLinkNotificationsManager& links)
{
    if (!m_currentStep)
        return;
    if (m_currentStep->BlockDeepLinkNotifs())
        links.CancelDeepLink();
    else if (IsDeepLinkingReady())
        m_currentStep->EndGuidance(); // or the menus would be closed where the link leads
}

void NUFManager::OnUpdate()
{
    if (m_lessonWatch.FindsPlayerLockedIn())
        LetPlayerOut();
}

/// The tutorial and the menus begin anew, as with the next start of the game: either may keep what the lesson closed.
void NUFManager::LetPlayerOut()
{
    UIManager& ui = *GameContext::Instance()->UIManager;
    const engine::SceneObject* screen = ui.CurrentScreenOrPopup();
    engine::Log::Warning("The tutorial has left the player nothing to press: " + base::EnumToText(CurrentNUFStep()) +
                         ", on " + (screen ? screen->Name() : "no screen"));
    if (!std::exchange(m_onlyPoints, true)) // what took the way on may still be there
        ui.OnPhaseChangeBegin.Add(this, &NUFManager::OnPhaseChangeBegin);
    Restart();
    ui.BackButtonEnabled = true;
    StartRoutine(GameReloadHelper::ReloadScene());
}

/// Nobody has to follow lessons that only point. Whoever begins a run instead is past them, or the next would wait.
void NUFManager::OnPhaseChangeBegin(std::string_view phase, bool, std::string_view)
{
    if (phase == Constants::GamePhaseName)
        FixBrokenNUFState();
}

// The steps

void NUFManager::Restart()
{
    EndHints();
    StopRoutine(m_initRoutine);
    m_initRoutine = StartRoutine(InitCoroutine());
}

void NUFManager::Stop()
{
    StopRoutine(m_initRoutine);
    EndHints();
    if (const auto step = std::exchange(m_currentStep, nullptr))
        step->Cleanup();
}

void NUFManager::EndHints()
{
    for (const auto& hint : m_contextualNUFSteps)
        hint->Cleanup();
    if (!GameContext::Instance()->WorldManager) // a run goes on as it began
    {
        for (const auto& step : m_nufSteps)
            if (step)
                step->EndGuidance();
        for (const auto& hint : m_contextualNUFSteps)
            hint->EndGuidance();
    }
}

bool NUFManager::BeginsWithFirstRun() const
{
    const bool isOfThisTutorial = m_playerProfile->GetValue(ProfileKeys::NUFVersion).ToInt32() == NUFVersion;
    const bool hasBegun = isOfThisTutorial && m_playerProfile->GetValue(ProfileKeys::NUFStep).ToInt32() != 0;
    return !m_nufSteps.empty() && m_nufSteps.front() && !hasBegun && m_playerProfile->GetNumStoryStagesCompleted() == 0;
}

engine::Routine NUFManager::InitCoroutine()
{
    co_await engine::EndOfFrame();
    if (m_playerProfile->GetValue(ProfileKeys::NUFVersion).ToInt32() != NUFVersion)
    {
        SetProfileNUFStep(NUFStep::PlayFirstStage);
        m_playerProfile->SetValue(ProfileKeys::NUFVersion, NUFVersion);
    }
    InitNUFStep(m_playerProfile->GetValue(ProfileKeys::NUFStep));
    for (const auto& hint : m_contextualNUFSteps)
        if (hint->ShouldEnable())
            hint->Init(*this, *m_playerProfile);
    FixBrokenNUFState();
    const UIManager& ui = *GameContext::Instance()->UIManager;
    const engine::Ref<engine::SceneObject> screen = ui.CurrentScreenOrPopup();
    Initialised.Raise();
    co_await engine::NextFrame(); // it may be about to go: most who come here let the menus begin anew, too
    if (screen && m_currentStep && screen == ui.CurrentScreenOrPopup())
        m_currentStep->JoinScreen(screen->Name());
}

NUFStep NUFManager::CurrentNUFStep() const
{
    return m_currentStep ? m_currentStep->GetNUFStep() : NUFStep::Complete;
}

void NUFManager::SetProfileNUFStep(NUFStep step)
{
    m_playerProfile->SetValue(ProfileKeys::NUFStep, static_cast<int>(step));
}

/// Steps may be done, or skipped, while they begin: then this runs within itself.
void NUFManager::InitNUFStep(int number)
{
    if (m_currentStep)
        m_currentStep->Cleanup();
    m_currentStep = nullptr;
    for (; 0 <= number && number < LastStep && !m_currentStep; ++number)
        if (static_cast<size_t>(number) < m_nufSteps.size())
            m_currentStep = m_nufSteps[static_cast<size_t>(number)];
    if (!m_currentStep)
        return;
    if (m_remoteOverrides->IsNufStepDisabled(static_cast<NUFStep>(number - 1)))
        m_currentStep->SkipStep(*this, *m_playerProfile, false);
    else
        m_currentStep->Init(*this, *m_playerProfile);
}

void NUFManager::IncrementNUFStep()
{
    if (CurrentNUFStep() == NUFStep::Complete)
        return;
    InitNUFStep(static_cast<int>(CurrentNUFStep()) + 1);
    OnNUFStepChanged();
}

void NUFManager::OnNUFStepChanged()
{
    const NUFStep step = CurrentNUFStep();
    NUFStepTriggered.Raise(step);
    SetProfileNUFStep(step);
    m_playerProfile->Flush();
    CloudSaveManager::Save();
    Note("New NUF Step: {0}", base::EnumToText(step));
    CrashTracking::LogNUFStep(base::EnumToText(step));
}

/// Saves can lag behind: from before the tutorial existed, from another device, or after the game was ended between
/// two steps.
void NUFManager::FixBrokenNUFState()
{
    PlayerProfile& profile = *m_playerProfile;
    const int saved = profile.GetValue(ProfileKeys::NUFStep);
    int stagesWon = profile.GetNumStoryStagesCompleted();
    Note("Fix NUF - currentStep={0}, numStagesCompleted={1}", base::EnumToText(static_cast<NUFStep>(saved)), stagesWon);
    if (saved > 0 && stagesWon == 0)
    {
        Note("Fix NUF - beyond first stage, bump num stages completed");
        stagesWon = 1;
    }
    if (stagesWon < 1)
        return;

    int target = saved;
    bool hasNewDog = false;
    if (saved <= static_cast<int>(NUFStep::BuildFirstWeapon))
    {
        Note("Fix NUF - num stages > 1, bump nuf to FirstPreRunEquip");
        target = static_cast<int>(NUFStep::FirstPreRunEquip);
    }
    if (const auto shotgun = ProfileKeys::WeaponLevel(Shotgun); profile.GetValue(shotgun).ToInt32() < 0)
    {
        Note("Fix NUF - num stages >= 1, unlock shotgun");
        profile.SetValue(shotgun, 0);
    }
    if (saved <= static_cast<int>(NUFStep::UnlockCompanion) && stagesWon > 1)
    {
        Note("Fix NUF - num stages >= 2, bump nuf to UnlockCompanion");
        target = static_cast<int>(NUFStep::UnlockCompanion);
    }
    if (stagesWon > 2)
    {
        if (profile.GetCompanionLevel(0) < 0)
        {
            Note("Fix NUF - num stages >= 3, unlock cross breed dog");
            profile.SetCompanionLevel(0, 0, false);
            hasNewDog = true;
        }
        profile.UnlockCompanions();
    }
    const bool isDogStepDone = hasNewDog && target == static_cast<int>(NUFStep::UnlockCompanion);
    if (target == saved && !isDogStepDone)
        return;
    Note("Fix NUF - nuf step changed");
    InitNUFStep(target);
    OnNUFStepChanged();
}
