/*
 * Compares a run's score with the stored daily high score and announces a new best. When a display
 * is enabled, it reads the high score and shows it; its subclass then feeds scores in, by polling
 * the player's position or by counting kills from an event. A handler picks the display that fits
 * the day's first goal. A separate class counts kills on its own, with its own subscription. Tags
 * such as Best, NoBest and NewBest tell the UIStateRules which look to apply.
 */
#include "ui/hud/DailyProgressUI.h"

#include "content/dailymode/DailyModeDefinitions.h"
#include "core/log/Log2.h"
#include "core/text/StringUtils.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/PlayerStats.h"
#include "profile/ProfileKeys.h"
#include "text/LocaliseText.h"
#include "ui/widgets/states/UIStateRules.h"

namespace
{

int Best(std::string_view key)
{
    return GameContext::Instance()->PlayerProfile->GetValue(key);
}

void ApplyRules(const engine::Ref<UIStateRules>& rules, std::string_view tag)
{
    // A missing component costs only the look: the error is logged and the caller goes on with its
    // text and sound.
    if (rules)
        rules->ApplyRulesWithTag(tag);
    else
        Log2::Log(LogLevel::Error, "DodozererevUzuviru",
                  "[DodozererevUzuviru] ERROR: DailyChallenge UIStateRules component not set. Cannot update in game "
                  "display correctly.");
}

std::string_view TagOf(int highScore)
{
    return highScore > 0 ? "Best" : "NoBest";
}

} // namespace

void AbstractGameProgress::Describe(engine::TypeBuilder<AbstractGameProgress>& type)
{
    type.Field("m_scoreDisplayText", &AbstractGameProgress::m_scoreDisplayText)
        .Field("m_stateRules", &AbstractGameProgress::m_stateRules)
        .Field("m_scoreDisplayLocalisationKey", &AbstractGameProgress::m_scoreDisplayLocalisationKey)
        .Field("m_newBestAudio", &AbstractGameProgress::m_newBestAudio);
}

void AbstractGameProgress::OnEnable()
{
    // Cleared on each enabling, so a display that comes back can announce again, against a high
    // score read anew.
    m_highestScoreAchieved = false;
    m_highScore = GetHighScore();
    ApplyRules(m_stateRules, TagOf(m_highScore));
    if (m_scoreDisplayText)
        m_scoreDisplayText->Show(m_scoreDisplayLocalisationKey, {StringUtils::Format("{0}", m_highScore)});
}

void AbstractGameProgress::SetCurrentScore(int score)
{
    m_currentScore = score;
    // A tie is not a new best: with 12 stored, 12 does nothing and 13 announces. After that the
    // flag holds back further announcements, while the score is still recorded.
    if (m_highestScoreAchieved || m_highScore >= m_currentScore)
        return;
    m_highestScoreAchieved = true;
    ApplyRules(m_stateRules, "NewBest");
    Audio::PlaySoundEvent(m_newBestAudio, GetObject());
}

int DistanceGameProgress::GetHighScore() const
{
    return Best(ProfileKeys::DailyModeDistanceHighScore);
}

void DistanceGameProgress::OnUpdate()
{
    const auto world = GameContext::Instance()->WorldManager;
    // The fraction is dropped, so 99.9 counts as 99. Without the player's physics no score is set.
    if (world && world->m_playerPhysics)
        SetCurrentScore(static_cast<int>(world->m_playerPhysics->Transform().Position().z * world->m_distanceScale));
}

int KillsGameProgress::GetHighScore() const
{
    return Best(ProfileKeys::DailyModeKillsHighScore);
}

void KillsGameProgress::OnEnable()
{
    // The base reads the high score first, so that no kill is compared with an old one.
    AbstractGameProgress::OnEnable();
    PlayerStats::ZombieKilled.Add(this, &KillsGameProgress::OnZombieKilled);
}

void KillsGameProgress::OnDisable()
{
    PlayerStats::ZombieKilled.Remove(this, &KillsGameProgress::OnZombieKilled);
}

void InGameDailyProgressHandler::Describe(engine::TypeBuilder<InGameDailyProgressHandler>& type)
{
    type.Field("m_killsProgressDisplay", &InGameDailyProgressHandler::m_killsProgressDisplay)
        .Field("m_distanceProgressDisplay", &InGameDailyProgressHandler::m_distanceProgressDisplay)
        .Field("m_metricStateRule", &InGameDailyProgressHandler::m_metricStateRule);
}

void InGameDailyProgressHandler::OnEnable()
{
    const DailyModeDefinition* day = DailyModeDefinitions::DayOfRun();
    if (!day || day->m_goalData.empty())
        return;
    const auto action = day->m_goalData.front().m_action;
    // The tag is the action's name as text and is applied for whatever action comes first. The
    // displays are switched only for distance and kills; otherwise they stay as they are.
    m_metricStateRule->ApplyRulesWithTag(base::EnumToText(action));
    const bool isDistance = action == ChallengeDefinition::ChallengeAction::DISTANCE;
    if (!isDistance && action != ChallengeDefinition::ChallengeAction::KILL)
        return;
    m_distanceProgressDisplay->SetEnabled(isDistance);
    m_killsProgressDisplay->SetEnabled(!isDistance);
}

void DodozererevUzuviruInGameProgress::Describe(engine::TypeBuilder<DodozererevUzuviruInGameProgress>& type)
{
    type.Field("m_scoreDisplayText", &DodozererevUzuviruInGameProgress::m_scoreDisplayText)
        .Field("m_stateRules", &DodozererevUzuviruInGameProgress::m_stateRules)
        .Field("m_newBestAudio", &DodozererevUzuviruInGameProgress::m_newBestAudio);
}

void DodozererevUzuviruInGameProgress::OnCreate()
{
    // Without a context there is no profile to read, and kills are not listened for either.
    if (!GameContext::Initialised())
        return;
    m_highScore = Best(ProfileKeys::DailyModeKillsHighScore);
    ApplyRules(m_stateRules, TagOf(m_highScore));
    m_scoreDisplayText->SetParameter(StringUtils::Format("{0}", m_highScore));
    PlayerStats::ZombieKilled.Add(this, &DodozererevUzuviruInGameProgress::OnZombieKilled);
}

void DodozererevUzuviruInGameProgress::OnDisable()
{
    // This can be a second removal, after a new best has already ended the subscription.
    PlayerStats::ZombieKilled.Remove(this, &DodozererevUzuviruInGameProgress::OnZombieKilled);
}

void DodozererevUzuviruInGameProgress::OnZombieKilled(int)
{
    // The count before this kill is compared: with a best of 10, the eleventh kill finds 10 and
    // announces; with 0, the first one does.
    if (m_killCount++ != m_highScore)
        return;
    ApplyRules(m_stateRules, "NewBest");
    Audio::PlaySoundEvent(m_newBestAudio, GetObject());
    // The announcement is due once, so listening ends here, and the count with it.
    PlayerStats::ZombieKilled.Remove(this, &DodozererevUzuviruInGameProgress::OnZombieKilled);
}
