/*
 * Fills the popup that announces a newly opened side story. On creation the index stored in the
 * profile is turned into a story name, and that name picks the blurb, the title and, on start, the
 * spotlight prefab. The names entered in m_spotlightInfo must therefore match the event names
 * exactly.
 */
#include "screens/events/sidestories/SideStoryUnlockPopup.h"

#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/events/sidestories/SideStoriesSelectScreen.h"
#include "screens/hub/HubSpotlightDefinitions.h"
#include "screens/hub/HubSpotlightUIStory.h"
#include "text/LocaliseText.h"

#include <algorithm>

void SideStoryUnlockPopup::UnlockStoryInfo::Describe(engine::TypeBuilder<UnlockStoryInfo>& type)
{
    type.Field("m_sideStoryName", &UnlockStoryInfo::m_sideStoryName)
        .Field("m_spotlightPrefab", &UnlockStoryInfo::m_spotlightPrefab)
        .Field("m_title", &UnlockStoryInfo::m_title);
}

void SideStoryUnlockPopup::Describe(engine::TypeBuilder<SideStoryUnlockPopup>& type)
{
    type.Field("m_spotlightParent", &SideStoryUnlockPopup::m_spotlightParent)
        .Field("m_storyblurb", &SideStoryUnlockPopup::m_storyblurb)
        .Field("m_spotlightCamera", &SideStoryUnlockPopup::m_spotlightCamera)
        .Field("m_spotlightInfo", &SideStoryUnlockPopup::m_spotlightInfo);
}

void SideStoryUnlockPopup::OnCreate()
{
    UIPopup::OnCreate();
    const auto game = GameContext::Instance();
    const auto stories = game->SurvivalEventManager->GetAllEventsOnTrack(EventTrackType::SideStory);
    const int next = game->PlayerProfile->GetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex);
    // The cast turns a negative index into a huge number, so this one comparison covers both ends:
    // with 3 stories, 0 to 2 are taken, while -1 and 3 leave m_eventName empty.
    if (static_cast<size_t>(next) < stories.size())
        m_eventName = stories[static_cast<size_t>(next)]->m_eventName;
    m_storyblurb->SetKey(SideStoriesSelectScreen::DescriptionKey(m_eventName));
    // Each title is switched on or off, so it does not matter which were active in the scene;
    // without a match none is shown.
    for (const UnlockStoryInfo& info : m_spotlightInfo)
        info.m_title->SetActive(info.m_sideStoryName == m_eventName);
}

void SideStoryUnlockPopup::OnStart()
{
    ShowSpotlight();
    Audio::PlaySoundEvent(Audio::SideStoryUnlockPopup);
}

void SideStoryUnlockPopup::ShowSpotlight() const
{
    // The first entry with the name wins. Without one the popup stays open with its text but no
    // picture, and the error goes to the log.
    const auto own = std::ranges::find(m_spotlightInfo, m_eventName, &UnlockStoryInfo::m_sideStoryName);
    if (own == m_spotlightInfo.end())
        return engine::Log::Error(
            "Failed to create spotlight prefab, either m_spotlightInfo is empty or event names are wrong");
    const engine::SceneObject* made = engine::Instantiate(*own->m_spotlightPrefab, m_spotlightParent.get());
    auto* spotlight = made->GetComponent<HubSpotlightUIStory>();
    if (!spotlight)
        return engine::Log::Error("Failed to create spotlight prefab");
    static HubStoryTemplate noStoryData; // outlives the spotlight
    spotlight->Initalise(noStoryData, m_spotlightCamera.get());
}
