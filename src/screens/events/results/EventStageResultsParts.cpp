/*
 * Runs the points page of the event results: rows count up kills or points, a coroutine starts
 * them in turn, and small components pass numbers from animation clips on to the screen or the
 * sounds. A row has to be filled by Init or put away by Hide before the coroutine reaches it. The
 * screen awaits AnimationCoroutine, which in turn awaits the screen's final count before it
 * triggers the prize. A skip only sets flags and shortens a running count; rows and coroutine read
 * those flags at their next step.
 */
#include "screens/events/results/EventStageResultsParts.h"

#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "liveops/events/EventChallenge.h"
#include "presentation/sound/Audio.h"
#include "profile/SpecialAmmoHelpers.h"
#include "screens/events/EventParts.h"
#include "screens/rewards/RewardParts.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/widgets/texts/TextLerp.h"

#include <array>

using engine::Routine;
using LocaliseTextExtensions::SetText;

namespace
{

// Seconds
constexpr float PauseAfterIntro = 1.0f;
// Seconds between the end of a row's count and its closing animation and sound.
constexpr float PauseAfterCount = 0.3f;

} // namespace

// Rows

void EventStageResultsItemUI::Describe(engine::TypeBuilder<EventStageResultsItemUI>& type)
{
    type.Field("m_itemIndex", &EventStageResultsItemUI::m_itemIndex)
        .Field("m_descText", &EventStageResultsItemUI::m_descText)
        .Field("m_killsText", &EventStageResultsItemUI::m_killsText)
        .Field("m_killsTextLerp", &EventStageResultsItemUI::m_killsTextLerp)
        .Field("m_pointsText", &EventStageResultsItemUI::m_pointsText)
        .Field("m_pointsTextLerp", &EventStageResultsItemUI::m_pointsTextLerp)
        .Field("m_animator", &EventStageResultsItemUI::m_animator)
        .Field("m_challengeImage", &EventStageResultsItemUI::m_challengeImage)
        .Method("TriggerAudio", &EventStageResultsItemUI::TriggerAudio);
}

// Puts the row back to its starting state, so that one hidden or skipped earlier can be used
// again. The key is translated only when there is no challenge to describe itself.
void EventStageResultsItemUI::Init(const EventChallenge* challenge, std::string_view descriptionKey, int kills,
                                   int points)
{
    m_kills = kills;
    m_points = points;
    m_hidden = false;
    m_instantFinish = false;
    GetObject()->SetActive(true);
    if (challenge)
        ShowChallenge(*challenge);
    const std::string description =
        challenge ? challenge->GetChallengeString() : Localisation::Translate(descriptionKey);
    SetText(m_descText, Localisation::GetCurrentCulture().ToUpper(description));
    SetText(m_killsText, "0");
    // With kills the points stand there from the start and the kills count up; without kills the
    // points themselves will count, so they start at 0. 12 kills for 340 points show "0" and 340,
    // while 0 kills for 500 points show 0 and count to 500 later.
    ShowPoints(kills >= 1 ? points : 0);
    // Removing first keeps a single handler when the same row is filled again.
    m_pointsTextLerp->SetTextOverride.Remove(this, &EventStageResultsItemUI::ShowPoints);
    m_pointsTextLerp->SetTextOverride.Add(this, &EventStageResultsItemUI::ShowPoints);
}

void EventStageResultsItemUI::Hide()
{
    m_hidden = true;
    // TriggerTrail looks at the points, not at m_hidden, so clearing them keeps a hidden row from
    // sending a trail.
    m_points = 0;
    GetObject()->SetActive(false);
}

void EventStageResultsItemUI::ShowChallenge(const EventChallenge& challenge) const
{
    using enum EventChallenge::EventChallengeType;
    // Stays null for other challenge types and for weapons without sprites, and the image is then
    // set to null too.
    const engine::Sprite* picture = nullptr;
    if (challenge.m_challengeType == Weapon)
    {
        const WeaponSprites* sprites = RewardParts::SpritesOf(challenge.m_weaponID);
        picture = sprites ? sprites->HUDSprite() : nullptr;
    }
    else if (challenge.m_challengeType == WeaponClass)
    {
        const WeaponSprites* sprites = Utils::GetWeaponSpritesDefinition().FindByClass(challenge.m_weaponClass);
        picture = sprites ? sprites->HUDSprite() : nullptr;
    }
    else if (challenge.m_challengeType == Companion)
        picture = Utils::GetCompanionSprites(challenge.m_companionIndex).LogoSprite();
    else if (challenge.m_challengeType == Ammo)
        picture =
            SpecialAmmoHelpers::GetSpecialAmmoSprite(::WeaponClass::ASSAULT_RIFLE, challenge.m_ammoType, true, false);
    m_challengeImage->SetSprite(picture);
}

void EventStageResultsItemUI::ShowPoints(int points)
{
    SetText(m_pointsText, "EVENT_POINTS", {EventParts::Number(points)});
}

// Picks one number to count: the kills if there are any, otherwise the points. A row without
// points only tells its animator so; it starts no count and never reaches CountFinished.
void EventStageResultsItemUI::StartAnim()
{
    m_animator->SetTrigger("BeginPointCount");
    m_animator->SetBool("NoPoints", m_points < 1);
    if (m_points < 1)
        return;
    const bool countsKills = m_kills >= 1;
    const int target = countsKills ? m_kills : m_points;
    // After a skip the final number is written directly and the row closes without a lerp or the
    // pause after it.
    if (m_instantFinish)
    {
        if (countsKills)
            SetText(m_killsText, std::to_string(target));
        else
            ShowPoints(target);
        return CountFinished();
    }
    TextLerp& counter = countsKills ? *m_killsTextLerp : *m_pointsTextLerp;
    // Set before the lerp starts, because OnTextLerpFinished ignores the event unless a count is
    // running.
    m_counting = true;
    counter.OnLerpFinishedEvent.Add(this, &EventStageResultsItemUI::OnTextLerpFinished);
    counter.StartLerp(0, target);
    // The ticking lasts as long as the lerp it accompanies.
    StartRoutine(Audio::LoopAudio(std::string(Audio::DailyRewardKillCount), counter.LerpDuration(),
                                  Audio::DailyRewardCountIncrementInterval));
}

void EventStageResultsItemUI::OnTextLerpFinished()
{
    // Lets one notification through for each count, so that FinishSoon is not started twice for
    // the same row.
    if (!m_counting)
        return;
    m_counting = false;
    StartRoutine(FinishSoon());
}

Routine EventStageResultsItemUI::FinishSoon()
{
    co_await engine::Seconds(PauseAfterCount);
    CountFinished();
}

void EventStageResultsItemUI::CountFinished()
{
    m_animator->SetTrigger("CountFinished");
    EventStageResultsScreen::TriggerAudio(EventStageResultsScreen::AudioEffect::PointFinishedEffect);
}

// Works at two moments: a row not yet started finds the flag in StartAnim, and a row that is
// counting gets its lerp restarted with the end value at both ends, such as 40 to 40. m_counting
// stays set, so the usual handler still closes the row.
void EventStageResultsItemUI::InstantFinish()
{
    m_instantFinish = true;
    if (m_counting)
        (m_kills >= 1 ? m_killsTextLerp : m_pointsTextLerp)
            ->StartLerp(m_kills >= 1 ? m_kills : m_points, m_kills >= 1 ? m_kills : m_points);
}

bool EventStageResultsItemUI::TriggerTrail() const
{
    if (m_points < 1)
        return false;
    // Rows count from 0, the animator's parameter from 1: row 2 sets 3.
    m_animator->SetInt("BlueTrail", m_itemIndex + 1);
    return true;
}

void EventStageResultsItemUI::TriggerAudio(int effect)
{
    EventStageResultsScreen::TriggerAudio(static_cast<EventStageResultsScreen::AudioEffect>(effect));
}

// The whole

void EventStageResultsScreenAnimation::Describe(engine::TypeBuilder<EventStageResultsScreenAnimation>& type)
{
    type.Field("m_animator", &EventStageResultsScreenAnimation::m_animator)
        .Field("m_screen", &EventStageResultsScreenAnimation::m_screen)
        .Field("m_timeIntervalSeconds", &EventStageResultsScreenAnimation::m_timeIntervalSeconds);
}

// Has to run before AnimationCoroutine, which takes the rows and the trigger from here. It also
// clears a skip left from an earlier showing.
void EventStageResultsScreenAnimation::Init(Items items, std::string introTrigger)
{
    m_items = std::move(items);
    m_introTrigger = std::move(introTrigger);
    m_speedUp = false;
}

Routine EventStageResultsScreenAnimation::AnimationCoroutine()
{
    m_animator->SetTrigger(m_introTrigger);
    m_screen->EnableTapToSkip(true);
    co_await engine::Seconds(PauseAfterIntro);
    // Walks over a copy, since the coroutine is suspended between rows and Init could replace
    // m_items in the meantime.
    for (const auto& row : Items(m_items))
    {
        if (row->Hidden())
            continue;
        row->StartAnim();
        Audio::PlaySoundEvent(Audio::EventEndPrizes);
        // Waits frame by frame instead of in one piece, so that a skip ends the pause at the next
        // frame. Once m_speedUp is set, the remaining rows start without any pause.
        for (float left = m_timeIntervalSeconds; left > 0.0f && !m_speedUp; left -= engine::Time::Delta())
            co_await engine::NextFrame();
    }
    co_await m_screen->StartFinalPointCountUp();
    m_screen->EnableTapToSkip(false);
    // A skip may have left the animator running fast; the prize is shown at normal speed.
    m_animator->SetSpeed(1.0f);
    m_animator->SetTrigger("ShowPrize");
}

void EventStageResultsScreenAnimEvents::Describe(engine::TypeBuilder<EventStageResultsScreenAnimEvents>& type)
{
    type.Field("m_screen", &EventStageResultsScreenAnimEvents::m_screen)
        .Method("TriggerAnimation", &EventStageResultsScreenAnimEvents::TriggerAnimation);
}

void EventStageResultsScreenAnimEvents::TriggerAnimation(int event)
{
    // The screen acts on 0, PointTrails, and ignores other numbers.
    m_screen->TriggerAnimation(static_cast<EventStageResultsScreen::AnimationEvent>(event));
}

void EventStageResultsScreenAudio::Describe(engine::TypeBuilder<EventStageResultsScreenAudio>& type)
{
    type.Method("TriggerAudio", &EventStageResultsScreenAudio::TriggerAudio);
}

void EventStageResultsScreenAudio::TriggerAudio(int effect)
{
    // In the order of this class's AudioEffect, whose values are the indices. A negative number
    // turns into a huge size_t and fails the bounds check, so it stays silent like one that is too
    // large.
    static constexpr std::array Sounds{Audio::EventEndTopSurvivors, Audio::EventEndPrizes, Audio::EventEndYourRanked};
    if (const auto index = static_cast<size_t>(effect); index < Sounds.size())
        Audio::PlaySoundEvent(Sounds[index]);
}
