/*
 * Fills one side story's panel from the event of the same name and keeps its look in step with
 * that event and its place in the list. Creation copies the lock, the prizes and the short story
 * flag once; later refreshes use the copied lock and ask the manager which event is loaded. A
 * click asks the list for the panel's page, and the list in turn tells the panel how far it is
 * from the middle.
 */
#include "screens/events/sidestories/SideStoriesItemUI.h"

#include "engine/maths/Numbers.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "screens/events/sidestories/SideStoriesScrollSnap.h"
#include "text/LocaliseText.h"
#include "ui/widgets/states/UIStateRules.h"

void SideStoriesItemUI::Describe(engine::TypeBuilder<SideStoriesItemUI>& type)
{
    type.Field("m_backgroundSprite", &SideStoriesItemUI::m_backgroundSprite)
        .Field("m_logoSprite", &SideStoriesItemUI::m_logoSprite)
        .Field("m_eventID", &SideStoriesItemUI::m_eventID)
        .Field("m_updatePromptText", &SideStoriesItemUI::m_updatePromptText)
        .Field("m_unlockCriteria", &SideStoriesItemUI::m_unlockCriteria)
        .Field("m_card", &SideStoriesItemUI::m_card)
        .Field("m_title", &SideStoriesItemUI::m_title)
        .Field("m_chosen", &SideStoriesItemUI::m_chosen)
        .Field("m_widthAside", &SideStoriesItemUI::m_widthAside)
        .Field("m_titleScaleAside", &SideStoriesItemUI::m_titleScaleAside)
        .Field("m_isLocked", &SideStoriesItemUI::m_isLocked)
        .Method("StoryOnClick", &SideStoriesItemUI::StoryOnClick);
}

void SideStoriesItemUI::OnCreate()
{
    m_uiStateRules = GetComponent<UIStateRules>();
    // Has to be read while the card still has its full width, since MakeRoom overwrites the size
    // and blends from this value.
    if (m_card)
        m_width = m_card->Size().x;
    const auto game = GameContext::Instance();
    if (!game || !game->SurvivalEventManager)
        return;
    for (const auto& event : game->SurvivalEventManager->GetAllEventsOnTrack(EventTrackType::SideStory))
    {
        // If no event has this name, nothing below runs and the panel keeps the lock its field was
        // set to.
        if (event->m_eventName != m_eventID)
            continue;
        const ProgressionCondition& criteria = event->SideStoryUnlockCriteria();
        m_isShortStory = event->m_isShortStory;
        m_isLocked = !criteria.IsComplete();
        m_weaponPrizeIndexs = event->m_weaponPrizes;
        m_companionPrizeIndexs = event->m_companionPrizes;
        if (m_isLocked && m_unlockCriteria)
            m_unlockCriteria->Show("COMPANION_STAGE_UNLOCK", {criteria.Target});
    }
    RefreshUI();
}

void SideStoriesItemUI::SetApplicationVersionRequired(std::string version)
{
    m_applicationVersionRequired = std::move(version);
    RefreshUI();
}

void SideStoriesItemUI::SetPlace(SideStoriesScrollSnap& list, int page)
{
    m_scrollSnap = &list;
    m_storyIndex = page;
}

void SideStoriesItemUI::RefreshUI()
{
    const SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    // The lock wins over whichever event is loaded. An unlocked panel with no event loaded gets no
    // rules, so its look stays as it was.
    if (m_uiStateRules && m_isLocked)
        m_uiStateRules->ApplyRulesWithTag("Locked");
    else if (m_uiStateRules && events.EventLoaded())
    {
        // The name alone is not enough: at a stage below 0 the loaded story still shows as
        // "Playable".
        const bool isCurrent = events.GetEventName() == m_eventID && events.EventProgress().CurrentStage() >= 0;
        m_uiStateRules->ApplyRulesWithTag(isCurrent ? "InProgress" : "Playable");
    }
    if (m_updatePromptText)
        m_updatePromptText->SetParameter(m_applicationVersionRequired);
}

void SideStoriesItemUI::StoryOnClick()
{
    OnSideStoryButtonClicked.Raise(*this);
    if (m_scrollSnap)
        m_scrollSnap->ChangePage(m_storyIndex);
}

void SideStoriesItemUI::MakeRoom(float aside) const
{
    if (m_card)
        m_card->SetSize(engine::Axis::Horizontal, engine::Lerp(m_width, m_widthAside, aside));
    if (m_chosen)
        m_chosen->SetAlpha(1.0f - aside);
    if (m_title)
    {
        // Halfway out, at 0.5, the default of 0.68 gives a scale of 0.84.
        const float scale = engine::Lerp(1.0f, m_titleScaleAside, aside);
        m_title->Transform().SetLocalScale({scale, scale, 1.0f});
    }
}
