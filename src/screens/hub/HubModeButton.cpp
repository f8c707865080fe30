/*
 * Runs one mode card of the hub: its art, texts, badge, lock and click. RefreshUI is the centre;
 * loaded events, expired timers and a finished unlock lead to it, and it works the card out afresh
 * in a fixed order, because later steps use the state text that SetDefinitionData leaves behind. A
 * mode the player has just earned stays locked in the profile until its animation has played.
 * Meanwhile m_unlockPending keeps other states off the animator, and OnUnlockComplete ends this.
 */
#include "screens/hub/HubModeButton.h"

#include "engine/controls/EventSystem.h"
#include "engine/controls/Images.h"
#include "engine/controls/TextField.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "game/GameContext.h"
#include "liveops/events/EventTrackUnlock.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/hub/BadgeNotificationController.h"
#include "screens/hub/HubQueries.h"
#include "screens/hub/HubSpotlightUI.h"
#include "screens/hub/PlayerHubScreen.h"
#include "text/LocaliseTextExtensions.h"
#include "tutorial/NUFManager.h"
#include "ui/UIManager.h"
#include "ui/layout/RectTransformListData.h"
#include "ui/tabbar/FrameScreen.h"
#include "ui/widgets/states/UIStateRules.h"
#include "ui/widgets/texts/TimerTextUpdater.h"
#include "utils/Constants.h"

#include <algorithm>

namespace
{

constexpr engine::NameHash UnlockAnimTrigger = "Unlock";

bool HasInternet()
{
    return engine::Device::Internet() != engine::Reachability::None;
}

bool CanConnectToOrbalt()
{
    const auto online = GameContext::Instance()->OnlineServiceManager;
    return online->Ready() && online->User();
}

const ProgressionCondition* UnlockConditionOf(EventTrackType track)
{
    return GameContext::Instance()->SurvivalEventManager->m_eventTrackUnlock->GetTrackUnlockCondition(track);
}

/// Of the side story that opens first; none while nobody knows them.
const ProgressionCondition* FirstSideStoryCondition()
{
    // The lowest target wins, and the earlier story on a tie: of 20, 12 and 12 it is the first 12.
    const ProgressionCondition* first = nullptr;
    for (const auto& story :
         GameContext::Instance()->SurvivalEventManager->GetAllEventsOnTrack(EventTrackType::SideStory))
        if (const ProgressionCondition& condition = story->SideStoryUnlockCriteria();
            !first || condition.Target < first->Target)
            first = &condition;
    return first;
}

/// The tutorial shows the road of the day long before the mode opens. Whoever turned back on the way may still run it.
bool IsFirstDailyRoadWaiting()
{
    const auto game = GameContext::Instance();
    // Without a manager the tutorial counts as complete, so the answer is no.
    const NUFStep step = game->NUFManager ? game->NUFManager->CurrentNUFStep() : NUFStep::Complete;
    return step >= NUFStep::FirstTimeOffer && step != NUFStep::Complete &&
           game->PlayerProfile->GetValue(ProfileKeys::DailyModeNumAttempts).ToInt32() == 0;
}

bool IsPlayerTyping()
{
    const engine::EventSystem* events = engine::EventSystem::Current();
    return events && events->Selected() && events->Selected()->GetComponent<engine::TextField>();
}

} // namespace

void HubModeButton::Describe(engine::TypeBuilder<HubModeButton>& type)
{
    type.Field("m_buttonType", &HubModeButton::m_buttonType)
        .Field("m_eventTrackType", &HubModeButton::m_eventTrackType)
        .Field("m_backgroundImage", &HubModeButton::m_backgroundImage)
        .Field("m_foregroundImage", &HubModeButton::m_foregroundImage)
        .Field("m_defs", &HubModeButton::m_defs)
        .Field("m_positioningDefs", &HubModeButton::m_positioningDefs)
        .Field("m_stateRules", &HubModeButton::m_stateRules)
        .Field("m_unlockRequirementText", &HubModeButton::m_unlockRequirementText)
        .Field("m_nufStepToUnlock", &HubModeButton::m_nufStepToUnlock)
        .Field("m_animator", &HubModeButton::m_animator)
        .Field("m_button", &HubModeButton::m_button)
        .Field("m_badgeController", &HubModeButton::m_badgeController)
        .Field("m_difficultyText", &HubModeButton::m_difficultyText)
        .Field("m_difficultyIcon", &HubModeButton::m_difficultyIcon)
        .Field("m_eventName", &HubModeButton::m_eventName)
        .Field("m_timeLeft", &HubModeButton::m_timeLeft)
        .Field("m_stageToUnlock", &HubModeButton::m_stageToUnlock)
        .Method("ButtonOnClick", &HubModeButton::ButtonOnClick)
        .Method("PointerDown", &HubModeButton::PointerDown)
        .Method("PointerUp", &HubModeButton::PointerUp)
        .Method("OnUnlockComplete", &HubModeButton::OnUnlockComplete);
}

BadgeNotificationController* HubModeButton::BadgeController() const
{
    return m_badgeController.get();
}

void HubModeButton::OnCreate()
{
    // The card can be created before the game's parts exist; then it does not hear of loaded
    // events.
    if (const auto game = GameContext::Instance(); game && game->SurvivalEventManager)
        game->SurvivalEventManager->OnEventLoaded.Add(this, &HubModeButton::RefreshUI);
    if (m_timeLeft)
        m_timeLeft->OnTimerExpired.Add(this, &HubModeButton::RefreshUI);
}

void HubModeButton::OnUpdate()
{
    if (engine::Input::Down(engine::Key::K) && !IsPlayerTyping()) // for whoever works on the animation
        m_animator->SetTrigger(UnlockAnimTrigger);
    if (m_endTime && Utils::GetServerTime() >= *m_endTime)
    {
        // RefreshUI stores the next end time, so one expiry leads to one refresh.
        m_endTime.reset();
        RefreshUI();
    }
}

void HubModeButton::OnDisable()
{
    // The routine runs on the game's object and would go on without the card. m_unlockPending
    // stays set, so the next RefreshUI starts the unlock again.
    if (const auto unlock = std::exchange(m_unlockCoroutine, std::nullopt); unlock && GameContext::Exists())
        GameContext::Instance()->StopRoutine(*unlock);
}

void HubModeButton::RefreshUI()
{
    m_endTime = PlayerHubScreen::SetupTimer(m_buttonType, m_eventTrackType);
    // An end that has just passed is moved on by a second for the daily mode, from 12:00:00 to
    // 12:00:01, so the card soon asks again for the new day. Other modes drop it and wait for
    // something else to refresh them.
    if (m_endTime && *m_endTime <= Utils::GetServerTime()) // it would be due again in every frame
        m_endTime = m_buttonType == FrameButton::Daily ? std::optional(m_endTime->AddSeconds(1)) : std::nullopt;
    // Goes first, since it renews m_assetID and m_stateRuleString, which the later steps and the
    // click read.
    SetDefinitionData();
    if (m_buttonType == FrameButton::Event)
    {
        ShowDifficulty();
        ShowNameAndTime();
    }
    InitBadgeController();
    ShowUnlockRequirement();
    // This may set m_unlockPending, which CheckForUnlock then acts on, so the two must stay in
    // this order.
    SetInteractableNUF(false, true);
    CheckForUnlock();
}

void HubModeButton::SetDefinitionData()
{
    // Asked for even if the art turns out to be the same, because the call also renews the state
    // text. The images are loaded again just when the template changes.
    HubModeUIDefinitionTemplate* art = GetUIAssetData();
    if (!art || art == m_hubUIData)
        return;
    if (m_hubUIData)
        m_hubUIData->UnloadObjects();
    m_hubUIData = art;
    if (m_backgroundImage)
    {
        // The daily card prefers its own backing and takes the common one if that is not set.
        const bool hasDailyImage = m_buttonType == FrameButton::Daily && art->m_dailyBackingImage.IsValid();
        Utils::LoadImageIfValid(hasDailyImage ? &art->m_dailyBackingImage : &art->m_backingImage, *m_backgroundImage);
    }
    if (!m_foregroundImage)
        return;
    Utils::LoadImageIfValid(&art->m_frontImage, *m_foregroundImage);
    if (const auto* place =
            m_positioningDefs ? m_positioningDefs->GetRectTransformData(art->ForegroundPositioning) : nullptr)
        place->ApplyTo(m_foregroundImage->Transform());
}

HubModeUIDefinitionTemplate* HubModeButton::GetUIAssetData()
{
    // The cast relies on both enums giving the same numbers to the same modes.
    m_assetID = HubSpotlightUI::GetAssetIDForMode(static_cast<SpotlightModes>(m_buttonType), m_eventTrackType);
    if (!m_defs)
        return nullptr;
    // Must be set before GetTemplate, which reads it: a waiting reward gives "Rewards" here, and
    // the event card then takes the "reward" art instead of that of its id.
    m_stateRuleString = m_buttonType == FrameButton::Event ? EventStateTag() : "";
    HubModeUIDefinitionTemplate* art = GetTemplate(m_assetID);
    const bool hasOwnArt = art != nullptr;
    if (!hasOwnArt)
        art = GetTemplate("default");
    // An event state found above is kept. Otherwise own art gives "Normal", while the default art
    // gives "Default" with a connection and "Offline" without one.
    if (m_stateRuleString.empty())
        m_stateRuleString = hasOwnArt ? "Normal" : HasInternet() ? "Default" : "Offline";
    return art;
}

HubModeUIDefinitionTemplate* HubModeButton::GetTemplate(std::string_view id)
{
    switch (m_buttonType)
    {
    case FrameButton::Story:
        return m_defs->GetStoryTemplate(id);
    case FrameButton::Event:
        return m_defs->GetEventTemplate(m_stateRuleString == "Rewards" ? "reward" : id);
    case FrameButton::Daily:
        return m_defs->GetEventTemplate(id);
    case FrameButton::SideStories:
        return m_defs->GetSideStoryTemplate(id.empty() ? "WraithbaneComplete" : id);
    default:
        return nullptr;
    }
}

// The first match wins, so being offline hides a waiting reward, and a reward goes before a needed
// update. An empty answer means that an event is running and can be reached, which ShowNameAndTime
// relies on.
std::string_view HubModeButton::EventStateTag() const
{
    if (Utils::IsOffline())
        return "Offline";
    if (GameContext::Instance()->SurvivalEventManager->EventTrackPendingRewardMessage(m_eventTrackType))
        return "Rewards";
    if (HubQueries::NeedsNewerGame(m_eventTrackType))
        return "Update";
    return IsCurrentEventExipired(m_eventTrackType) || !CanConnectToOrbalt() ? "RollOver1" : "";
}

bool HubModeButton::IsCurrentEventExipired(::EventTrackType track)
{
    if (!HasInternet())
        return true;
    const EventDefinition* event = HubQueries::EventOn(track);
    // An event is over at the very moment of its end time. With no event at all, the track counts
    // as expired once the server's time is reliable; before that, the events may just not have
    // arrived yet.
    return event ? event->EndTime() <= Utils::GetServerTime() : Utils::GetServerTimeReliable();
}

void HubModeButton::ShowDifficulty() const
{
    const SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    const EventDefinition* event = HubQueries::EventOn(m_eventTrackType);
    if (m_difficultyText)
    {
        m_difficultyText->GetObject()->SetActive(event != nullptr);
        if (!event)
            return;
        LocaliseTextExtensions::SetText(m_difficultyText, events.GetDifficultyString(*event));
    }
    if (!m_difficultyIcon)
        return;
    m_difficultyIcon->GetObject()->SetActive(event != nullptr);
    if (event)
        m_difficultyIcon->SetSprite(events.GetDifficultyIcon(*event));
}

void HubModeButton::ShowNameAndTime() const
{
    const EventDefinition* event = HubQueries::EventOn(m_eventTrackType);
    const bool hasName = event && !event->m_eventPrefabName.empty();
    LocaliseTextExtensions::SetText(m_eventName, hasName ? event->m_eventPrefabName : "NAVBAR_EVENT");
    if (!m_timeLeft)
        return;
    // The countdown needs a running event, a fulfilled condition and an unlock that has already
    // been played, so a card that still looks locked shows no time.
    const bool canBePlayed = event && EventStateTag().empty() && IsInteractable() && IsUnlocked();
    m_timeLeft->GetObject()->SetActive(canBePlayed);
    if (canBePlayed)
        m_timeLeft->SetExpiry(event->EndTime());
}

void HubModeButton::InitBadgeController()
{
    // Init adds a listener, so it runs once however often the card is refreshed. The flag is
    // tested second and is therefore not used up while there is no controller.
    if (m_badgeController && !std::exchange(m_badgeControllerInit, true))
        m_badgeController->Init(m_buttonType, m_eventTrackType, IsOpen());
}

void HubModeButton::ShowUnlockRequirement()
{
    if (!m_unlockRequirementText)
        return;
    // The number comes from a constant, from the side story that opens first (0 if none is known),
    // or from the track's condition. In other cases m_stageToUnlock keeps the value it was set up
    // with.
    if (m_buttonType == FrameButton::Daily)
        m_stageToUnlock = Constants::DailyModeUnlockStage;
    else if (m_buttonType == FrameButton::SideStories)
    {
        const ProgressionCondition* condition = FirstSideStoryCondition();
        m_stageToUnlock = condition ? condition->Target : 0;
    }
    else if (const auto* condition = m_buttonType == FrameButton::Event ? UnlockConditionOf(m_eventTrackType) : nullptr)
        m_stageToUnlock = condition->Target;
    LocaliseTextExtensions::SetParameters(m_unlockRequirementText, {m_stageToUnlock});
}

// Tells whether the player has earned the mode, whatever else opens or closes the card. With an
// unlock stage of 10, the daily mode needs stage 9 complete. A missing condition means open for
// side stories but closed for event tracks.
bool HubModeButton::IsInteractable() const
{
    if (m_buttonType == FrameButton::Daily)
        return GameContext::Instance()->PlayerProfile->IsStageComplete(Constants::DailyModeUnlockStage - 1);
    if (m_buttonType == FrameButton::SideStories)
    {
        const ProgressionCondition* condition = FirstSideStoryCondition();
        return !condition || condition->IsComplete();
    }
    if (m_buttonType != FrameButton::Event)
        return true;
    const ProgressionCondition* condition = UnlockConditionOf(m_eventTrackType);
    return condition && condition->IsComplete();
}

// Wider than IsInteractable: a look or the tutorial's first road opens the card too. The unlock
// animation asks IsInteractable instead, so these exceptions do not set it off.
bool HubModeButton::IsOpen() const
{
    return IsInteractable() || m_isOpenForALook || (m_buttonType == FrameButton::Daily && IsFirstDailyRoadWaiting());
}

bool HubModeButton::IsUnlocked() const
{
    // Modes outside LockedGameModes have no unlock to play and count as unlocked; for the others
    // the flag in the profile decides.
    return std::ranges::count(LockedGameModes, HUBModeButtonLockableModeData{m_buttonType, m_eventTrackType}) == 0 ||
           !GameContext::Instance()->PlayerProfile->GetValue(ProfileLockKey()).ToBoolean();
}

std::string HubModeButton::ProfileLockKey() const
{
    // The track is part of the key, so each event track has an unlock of its own.
    return ProfileKeys::HubModeButtonLocked(base::EnumToText(m_buttonType), m_eventTrackType);
}

void HubModeButton::SetInteractableNUF(bool, bool updateDisabledState)
{
    const bool isOpen = IsOpen();
    m_disabledByNUF = !isOpen;
    // m_isKeptClosed outweighs every reason for being open.
    m_button->SetInteractable(isOpen && !m_isKeptClosed);
    // While an unlock is pending the animator is left alone, or a "Normal" trigger would get in
    // the way of the animation. The button itself has been updated above.
    if (!m_animator || !updateDisabledState || m_unlockPending)
        return;
    // Earned, but still locked in the profile: this is where an unlock is noticed. The card keeps
    // its look until StartQuietUnlock takes over.
    if (IsInteractable() && !IsUnlocked())
    {
        m_unlockPending = true;
        return;
    }
    m_animator->SetTrigger(isOpen ? engine::NameHash("Normal") : engine::NameHash("Disabled"));
    // Replaces the text just for the rules applied below; the next RefreshUI works it out anew.
    if (!isOpen)
        m_stateRuleString = "Locked";
    m_stateRules->ApplyRulesWithTag(m_stateRuleString);
}

void HubModeButton::OpenForALook(bool open)
{
    m_isOpenForALook = open;
    // Closing shows from the next refresh on, while opening is shown at once.
    if (open)
        RefreshUI();
}

/// On the game's own object, since the card may be hidden at this moment.
void HubModeButton::CheckForUnlock()
{
    // The stored handle keeps repeated refreshes from starting a second routine while one is
    // waiting.
    if (m_unlockPending && !m_unlockCoroutine)
        m_unlockCoroutine = GameContext::Instance()->StartRoutine(StartQuietUnlock());
}

engine::Routine HubModeButton::StartQuietUnlock()
{
    // A copy of its own, since this routine can outlast the card. After the wait, members may be
    // used only once the animator has proved to be still there.
    const engine::Ref<engine::Animator> animator = m_animator;
    co_await engine::Until([animator] { return !animator || animator->ActiveAndEnabled(); });
    if (!animator) // the hub was unloaded first
        co_return;
    // The card is put into its locked look first, so that the animation starts from there. A
    // trigger left over from before is cleared, then set afresh.
    m_stateRules->ApplyRulesWithTag("Locked");
    animator->ResetTrigger(UnlockAnimTrigger);
    animator->SetTrigger(UnlockAnimTrigger);
}

// Registered by name in Describe, as StartQuietUnlock starts the animation without waiting for its
// end. The pending flag and the profile's lock must be cleared before RefreshUI, or
// SetInteractableNUF would find the mode still locked and begin the unlock again.
void HubModeButton::OnUnlockComplete()
{
    m_unlockPending = false;
    m_unlockCoroutine.reset();
    GameContext::Instance()->PlayerProfile->SetValue(ProfileLockKey(), false);
    m_button->SetInteractable(true);
    m_animator->SetTrigger("Normal");
    m_stateRules->ApplyRulesWithTag("Normal");
    RefreshUI();
}

void HubModeButton::ButtonOnClick()
{
    if (!m_button->Interactable())
        return;
    // The track is switched before the frame is triggered, so that the screen which opens finds
    // the chosen track.
    const auto game = GameContext::Instance();
    if (m_buttonType == FrameButton::Event)
        game->SurvivalEventManager->SwitchEventTrack(m_eventTrackType);
    else if (m_buttonType == FrameButton::SideStories)
        game->SurvivalEventManager->SwitchEventTrack(::EventTrackType::SideStory);
    const bool isMode = m_buttonType == FrameButton::Story || m_buttonType == FrameButton::Daily ||
                        m_buttonType == FrameButton::Event || m_buttonType == FrameButton::SideStories;
    game->UIManager->Frame()->SetCurrentModeTab(m_buttonType);
    game->UIManager->Trigger(isMode ? FrameScreen::GetTabLink(m_buttonType) : "");
    // Listeners are told last, when tab and track are already set; the name uses the asset id of
    // the latest refresh.
    OnClick.Raise(HubQueries::AnalyticsName(m_buttonType, m_assetID));
}

void HubModeButton::PointerDown()
{
    if (m_button->Interactable())
        m_press.Down(m_animator.get());
}

void HubModeButton::PointerUp()
{
    if (m_button->Interactable())
        m_press.Up(m_animator.get());
}
