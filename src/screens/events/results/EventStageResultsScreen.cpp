/*
 * Leads the player through the results of an event stage: first the points page, then the page of
 * XP containers, then out. OnScreenEnter picks the starting state, and OnExit moves on from it, so
 * the same call turns the page or leaves the screen depending on m_resultsState. Side stories
 * start on the second page, and stages marked to skip their results leave as soon as the UI
 * allows. The points come from values the profile holds for the last run, together with the
 * event's progress. The animation component drives the rows and calls back for the final count of
 * the journey's points.
 */
#include "screens/events/results/EventStageResultsScreen.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/CloudSaveManager.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/events/EventParts.h"
#include "screens/events/results/EventStageResultsParts.h"
#include "screens/menu/results/XPResultsContainer.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/background/UIBackground.h"
#include "ui/widgets/states/UIStateRules.h"
#include "ui/widgets/texts/TextLerp.h"

#include <algorithm>
#include <array>

using engine::Routine;
using LocaliseTextExtensions::SetText;

namespace
{

// Animator speed after a skip. Both the animation coroutine and OnExit set it back to 1.
constexpr float FastForward = 8.0f;
// Animator trigger of the XP page, used as the intro of a side story and by OnExit when it leaves
// the points page.
constexpr const char* SecondPage = "XPContainersIntro";

int OfLastRun(std::string_view key)
{
    return GameContext::Instance()->PlayerProfile->GetValue(key);
}

} // namespace

void EventStageResultsScreen::EventBackground::Describe(engine::TypeBuilder<EventBackground>& type)
{
    type.Field("m_eventName", &EventBackground::m_eventName).Field("m_background", &EventBackground::m_background);
}

void EventStageResultsScreen::Describe(engine::TypeBuilder<EventStageResultsScreen>& type)
{
    type.Field("m_eventName", &EventStageResultsScreen::m_eventName)
        .Field("m_stageNum", &EventStageResultsScreen::m_stageNum)
        .Field("m_animation", &EventStageResultsScreen::m_animation)
        .Field("m_completionUI", &EventStageResultsScreen::m_completionUI)
        .Field("m_weapon01UI", &EventStageResultsScreen::m_weapon01UI)
        .Field("m_weapon02UI", &EventStageResultsScreen::m_weapon02UI)
        .Field("m_companionUI", &EventStageResultsScreen::m_companionUI)
        .Field("m_otherKillsUI", &EventStageResultsScreen::m_otherKillsUI)
        .Field("m_backgroundStateRules", &EventStageResultsScreen::m_backgroundStateRules)
        .Field("m_backgroundSprites", &EventStageResultsScreen::m_backgroundSprites)
        .Field("m_eventStageResultUIItems", &EventStageResultsScreen::m_eventStageResultUIItems)
        .Field("m_journeyPointsText", &EventStageResultsScreen::m_journeyPointsText)
        .Field("m_journeyPointsTextLerp", &EventStageResultsScreen::m_journeyPointsTextLerp)
        .Field("m_newBestUI", &EventStageResultsScreen::m_newBestUI)
        .Field("m_tapToSkipButton", &EventStageResultsScreen::m_tapToSkipButton)
        .Field("m_xpContainer", &EventStageResultsScreen::m_xpContainer)
        .Field("m_fullScreenDarken", &EventStageResultsScreen::m_fullScreenDarken)
        .Field("m_trailInterval", &EventStageResultsScreen::m_trailInterval)
        .Method("OnExit", &EventStageResultsScreen::OnExit)
        .Method("ForceSetFinalState", &EventStageResultsScreen::ForceSetFinalState)
        .Method("TriggerAudio", &EventStageResultsScreen::TriggerAudioNumbered);
}

// The stage played has to be read before OnResultsScreenEnter is called, so the state is settled
// first and the manager is told later.
void EventStageResultsScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    using enum EventStageResultsState;
    const bool isSideStory = Game::Events().IsSideStoryEvent();
    const EventStageDefinition* played = Game::Events().GetNextEventStage(); // until OnResultsScreenEnter
    // Skipping wins over the side story, and without a stage definition nothing is skipped.
    m_resultsState = played && played->m_skipStageResults ? Skip : isSideStory ? XPContainers : EventResults;
    ShowBackground(isSideStory);
    SetText(m_eventName, Game::Events().GetEventName());
    SetText(m_stageNum, "EVENT_RESULTS_STAGE_TITLE", {Game::Events().EventProgress().CurrentStage()});
    GameContext::Instance()->UIManager->UIBackground()->SetModeBackgroundVisible(GameMode::Event,
                                                                                 Game::Events().CurrentEvent());
    s_leaderboardLoadingFromResults = true;
    // OnResultsScreenEnter is called once on either path: InitEventUI does it itself, after it has
    // read the rows and points.
    if (m_resultsState == EventResults)
        InitEventUI();
    else
        Game::Events().OnResultsScreenEnter();
    if (m_resultsState == Skip)
    {
        // Covers the screen while ExitSoon waits; no intro is started in this state.
        m_fullScreenDarken->SetActive(true);
        StartRoutine(ExitSoon());
    }
    else
        StartRoutine(StartAnimationSequence(isSideStory));
}

void EventStageResultsScreen::ShowBackground(bool isSideStory) const
{
    m_backgroundStateRules->ApplyRulesWithTag(isSideStory ? "SideStoryBackground" : "EventBackground");
    // Looks for the entry whose m_eventName equals the current event's name. No match is fine: the
    // general side story background then stands alone.
    const auto own =
        std::ranges::find(m_backgroundSprites, Game::Events().GetEventName(), &EventBackground::m_eventName);
    if (isSideStory && own != m_backgroundSprites.end())
        own->m_background->SetActive(true);
}

// Points

void EventStageResultsScreen::InitEventUI()
{
    const EventProgress& progress = Game::Events().EventProgress();
    Game::Events().QueryPlayerScore();
    InitRows(progress);

    const EventStageDefinition* played = progress.EventStageDef();
    // What this run added: the points for completing the stage plus the five sums kept in the
    // profile. They are read from there and not from the rows, so ammo points count even when no
    // row was free to show them.
    int earned = played ? played->m_pointsForCompletion : 0;
    using namespace ProfileKeys;
    for (const std::string_view key : {EventRunPointsWeapon01, EventRunPointsWeapon02, EventRunPointsCompanion,
                                       EventRunPointsAmmo, EventRunPointsOtherKills})
        earned += OfLastRun(key);
    m_newJourneyPointsTotal = progress.JourneyPoints();
    // The count starts where the journey stood before the run. With 500 for completion and 120,
    // 80, 0, 0 and 40 from the run, 740 were earned; a total of 3000 then counts up from 2260.
    m_prevJourneyPointsTotal = m_newJourneyPointsTotal - earned;
    ShowJourneyPoints(m_prevJourneyPointsTotal);
    // Removing first keeps a single handler when the screen is entered again.
    m_journeyPointsTextLerp->SetTextOverride.Remove(this, &EventStageResultsScreen::ShowJourneyPoints);
    m_journeyPointsTextLerp->SetTextOverride.Add(this, &EventStageResultsScreen::ShowJourneyPoints);

    m_newBestUI->SetActive(false);
    Game::Events().OnResultsScreenEnter();
    m_speedUp = false;
    // Queues the popup first and the rewards screen after it.
    if (progress.JourneyComplete())
        for (const char* next : {"PopupEventJourneyComplete", Constants::GachaRewardsScreenName})
            GameContext::Instance()->UIManager->LoadFlowNode(next);
}

void EventStageResultsScreen::InitRows(const EventProgress& progress) const
{
    // Fills a row from the two profile keys, or hides it when its challenge does not exist. Hidden
    // rows are what the ammo challenge looks for below.
    const auto init = [](EventStageResultsItemUI& row, const EventChallenge* challenge, std::string_view kills,
                         std::string_view points) {
        if (challenge)
            row.Init(challenge, {}, OfLastRun(kills), OfLastRun(points));
        else
            row.Hide();
    };
    using namespace ProfileKeys;
    const EventStageDefinition* played = progress.EventStageDef();
    // Passes 0 kills, which makes this row count its points instead.
    m_completionUI->Init(nullptr, "EVENT_STAGE_COMPLETE_SCORE", 0, played ? played->m_pointsForCompletion : 0);
    init(*m_weapon01UI, progress.GetWeaponChallenge(0), EventRunWeapon01Kills, EventRunPointsWeapon01);
    init(*m_weapon02UI, progress.GetWeaponChallenge(1), EventRunWeapon02Kills, EventRunPointsWeapon02);
    init(*m_companionUI, progress.GetCompanionChallenge(), EventRunCompanionKills, EventRunPointsCompanion);
    // That of an ammunition takes a free row, if there is one.
    for (const auto& row : {m_companionUI, m_weapon02UI, m_weapon01UI})
        if (row->Hidden() && progress.GetAmmoChallenge())
        {
            // Init shows the row again, so the search must stop here or the same challenge would
            // fill a second one. The companion's row is tried first: with two weapon challenges
            // and no companion, ammo appears there.
            init(*row, progress.GetAmmoChallenge(), EventRunAmmoKills, EventRunPointsAmmo);
            break;
        }
    m_otherKillsUI->Init(nullptr, "EVENT_OTHER_WEAPON_KILLS", OfLastRun(EventRunOtherKillsCount),
                         OfLastRun(EventRunPointsOtherKills));
}

void EventStageResultsScreen::ShowJourneyPoints(int points)
{
    SetText(m_journeyPointsText, "EVENT_POINTS_SIZE_35", {EventParts::Number(points)});
}

// Their show

Routine EventStageResultsScreen::StartAnimationSequence(bool isSideStory)
{
    // A side story has no rows to count. The coroutine still plays its intro and pause, and
    // StartFinalPointCountUp returns at once because the state is not EventResults.
    if (isSideStory)
        m_animation->Init({}, SecondPage);
    else
        m_animation->Init(m_eventStageResultUIItems, "EventIntro");
    co_await m_animation->AnimationCoroutine();
    if (isSideStory)
        co_await m_xpContainer->Init();
}

void EventStageResultsScreen::TriggerAnimation(AnimationEvent event)
{
    if (event == AnimationEvent::PointTrails)
        StartRoutine(ProcessTrails());
}

Routine EventStageResultsScreen::ProcessTrails()
{
    for (const auto& row : m_eventStageResultUIItems)
    {
        TriggerAudio(AudioEffect::PointTrail);
        row->TriggerTrail();
        co_await engine::Seconds(m_trailInterval);
    }
}

// Awaited by the animation coroutine after the last row, so the prize waits until this count is
// over. Outside the points page there is nothing to count.
Routine EventStageResultsScreen::StartFinalPointCountUp()
{
    if (m_resultsState != EventStageResultsState::EventResults)
        co_return;
    if (m_speedUp)
        ShowJourneyPoints(m_newJourneyPointsTotal);
    else
    {
        m_journeyPointsTextLerp->StartLerp(m_prevJourneyPointsTotal, m_newJourneyPointsTotal);
        co_await engine::Seconds(m_journeyPointsTextLerp->LerpDuration());
    }
    // Drawing level with the best counts as a new best, but a total of 0 does not: 3000 against
    // 3000 shows the badge, 0 against 0 hides it.
    m_newBestUI->SetActive(m_newJourneyPointsTotal >= 1 &&
                           m_newJourneyPointsTotal >= Game::Events().EventProgress().BestJourneyPoints());
}

void EventStageResultsScreen::EnableTapToSkip(bool enable) const
{
    m_tapToSkipButton->SetActive(enable);
}

// Hurries the page without stopping its routines: the rows finish their counts, the coroutine
// drops its pauses and the final total is written without a lerp. The button goes away at once,
// since one skip is enough.
void EventStageResultsScreen::ForceSetFinalState()
{
    for (const auto& row : m_eventStageResultUIItems)
        row->InstantFinish();
    m_animation->Animator().SetSpeed(FastForward);
    EnableTapToSkip(false);
    m_animation->InstantFinish();
    m_speedUp = true;
}

/// Once the map can hear that there was a run.
Routine EventStageResultsScreen::ExitSoon()
{
    // Leaves only after the UI manager has finished its phase change.
    co_await engine::Until([] { return !GameContext::Instance()->UIManager->IsChangingPhase(); });
    OnExit();
}

// On the points page this turns to the XP page and returns; from the other states it leaves the
// screen. The save is made on both occasions.
void EventStageResultsScreen::OnExit()
{
    CloudSaveManager::Save();
    if (m_resultsState == EventStageResultsState::EventResults)
    {
        // Must come before the XP routine is started, or that would be stopped as well.
        StopAllRoutines(); // the player need not wait for the last point
        EnableTapToSkip(false);
        // The stopped coroutine can no longer restore the speed or put the skip button away, so
        // both are done here.
        m_animation->Animator().SetSpeed(1.0f);
        m_animation->Animator().SetTrigger(SecondPage);
        // The next OnExit finds this state and leaves the screen.
        m_resultsState = EventStageResultsState::XPContainers;
        StartRoutine(m_xpContainer->Init());
        return;
    }
    // A side story whose journey is complete has an exit of its own.
    const bool hasFinishedStory = Game::Events().IsSideStoryEvent() && Game::Events().EventProgress().JourneyComplete();
    Trigger(hasFinishedStory ? "SideStoryCompleteExit" : "ExitOnClick");
}

void EventStageResultsScreen::TriggerAudio(AudioEffect effect)
{
    // Sorted like AudioEffect, whose values serve as indices. Clips pass plain numbers through
    // TriggerAudioNumbered, so those outside the table are ignored.
    static constexpr std::array<std::string_view, 7> Sounds{"SFX/EventStageResults/KillTallySlam",
                                                            Audio::EventStageResultsPointFinishedEffect,
                                                            Audio::EventStageResultsPointTrail,
                                                            Audio::EventStageResultsPointTrailFill,
                                                            "SFX/EventStageResults/TitleSlam",
                                                            "SFX/DailyReward/SwishRegular",
                                                            "SFX/DailyReward/impact"};
    if (const auto index = static_cast<size_t>(effect); index < Sounds.size())
        Audio::PlaySoundEvent(Sounds[index]);
}
