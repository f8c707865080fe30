/*
 * Fills two small views from challenge data, each through one Init call that has to be repeated
 * when the data changes, since neither view keeps it. In the icon view a single rule,
 * UseWeaponClassIcon, decides both which image is shown and which one gets the sprite, so the two
 * choices agree.
 */
#include "screens/events/EventChallengeUI.h"

#include "content/challenges/ChallengeDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "text/LocaliseTextExtensions.h"

using LocaliseTextExtensions::SetText;

void EventChallengeIconUI::Describe(engine::TypeBuilder<EventChallengeIconUI>& type)
{
    type.Field("m_nameText", &EventChallengeIconUI::m_nameText)
        .Field("m_multiplierText", &EventChallengeIconUI::m_multiplierText)
        .Field("m_icon", &EventChallengeIconUI::m_icon)
        .Field("m_iconWeaponClass", &EventChallengeIconUI::m_iconWeaponClass);
}

void EventChallengeIconUI::Init(const EventChallenge& challenge) const
{
    const bool isClass = UseWeaponClassIcon(challenge.m_challengeType);
    const engine::Sprite* sprite = challenge.GetSprite();
    // At most one of the two images is visible, and without a sprite both are hidden.
    m_icon->GetObject()->SetActive(sprite && !isClass);
    m_iconWeaponClass->GetObject()->SetActive(sprite && isClass);
    SetText(m_multiplierText, challenge.GetMultiplier());
    SetText(m_nameText, challenge.GetChallengeString());
    GetIcon(challenge.m_challengeType).SetSprite(sprite);
}

bool EventChallengeIconUI::UseWeaponClassIcon(EventChallenge::EventChallengeType type)
{
    return type == EventChallenge::EventChallengeType::WeaponClass;
}

engine::SpriteImage& EventChallengeIconUI::GetIcon(EventChallenge::EventChallengeType type) const
{
    return UseWeaponClassIcon(type) ? *m_iconWeaponClass : *m_icon;
}

void EventChallengeItemUI::Describe(engine::TypeBuilder<EventChallengeItemUI>& type)
{
    type.Field("m_challengeTitleText", &EventChallengeItemUI::m_challengeTitleText)
        .Field("m_completionsText", &EventChallengeItemUI::m_completionsText)
        .Field("m_pointsText", &EventChallengeItemUI::m_pointsText);
}

void EventChallengeItemUI::Init(const ChallengeDefinition* challenge, int completions, int points) const
{
    // Set in both directions, so a row that was hidden for lack of a challenge comes back when it
    // is filled again.
    GetObject()->SetActive(challenge != nullptr);
    if (!challenge)
        return;
    SetText(m_challengeTitleText, challenge->GetTranslatedDescription());
    // Three completions read "3X".
    SetText(m_completionsText, std::to_string(completions) + 'X');
    SetText(m_pointsText, std::to_string(points));
}
