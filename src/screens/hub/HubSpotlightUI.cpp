#include "screens/hub/HubSpotlightUI.h"

#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/companions/CompanionDefinition.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/log/Log2.h"
#include "game/GameContext.h"
#include "liveops/daily/DailyModeDefinition.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/daily/DailyModeScreen.h"
#include "screens/hub/HubQueries.h"
#include "screens/hub/HubSpotlightDefinitions.h"
#include "screens/hub/SpotlightManager.h"
#include "text/TextKeys.h"
#include "weapons/WeaponQueries.h"

namespace
{

const EventDefinition* EventOfMode(SpotlightModes mode, EventTrackType track)
{
    if (mode == SpotlightModes::SideStories)
        return HubQueries::EventOn(EventTrackType::SideStory);
    return mode == SpotlightModes::Event ? HubQueries::EventOn(track) : nullptr;
}

/// A day is named after what it lends.
std::string DailyTitleKey(const DailyModeDefinition& day)
{
    if (day.m_isZQ1Mode)
        return std::string(HubSpotlightUI::ZQ1EKey);
    const auto* header = Utils::GetLevelHeader(day.m_stageHeaderName);
    if (!header)
        return "";
    if (day.m_rewardType == DailyModeDefinition::RewardType::Weapon)
    {
        const WeaponDefinition* weapon = Utils::GetWeaponDefinitionFromName(header->m_weaponSlots.front());
        return weapon ? base::Format(Constants::WeaponNameKeyFormat, weapon->m_weaponIndex) : "";
    }
    const auto& squad = header->m_levelSquadData.m_companions;
    const auto place = static_cast<size_t>(day.m_companionSquadIndex);
    return place < squad.size()
               ? Utils::GetCompanionBreedName(squad[place].m_companionDefinition->m_companionIndex, false)
               : "";
}

std::string StorySubTitleKey(const PlayerProfile& profile, std::string& parameter)
{
    if (profile.IsFinalCompleted())
        return "UNLOCK_EVERY_ENDING";
    parameter = std::to_string(profile.GetCurrentChapterIndex() + 1);
    return profile.GetCurrentChapter().HighestStageCompleted() <= 0 ? "PLAY_CHAPTER" : "CONTINUE_CHAPTER";
}

} // namespace

void HubSpotlightUI::Describe(engine::TypeBuilder<HubSpotlightUI>& type)
{
    type.Field("m_definitions", &HubSpotlightUI::m_definitions)
        .Method("TriggerAnimation", &HubSpotlightUI::TriggerAnimation);
}

bool HubSpotlightUI::Initalise(HubUITemplate& spotlight, engine::Camera*)
{
    m_def = &spotlight;
    return true;
}

void HubSpotlightUI::OnDestroy()
{
    if (!m_def || !m_definitions) // when the game ends, the templates may go first
        return;
    Log2::Log(LogLevel::Info, Log2::Spotlight, "Unloading spotlight asset: " + m_def->ID);
    m_def->Unload();
}

std::string HubSpotlightUI::GetAssetIDForMode(SpotlightModes mode, EventTrackType track)
{
    const auto game = GameContext::Instance();
    if (!game || !game->SurvivalEventManager)
        return "";
    if (mode == SpotlightModes::Story)
        return "story";
    if (mode == SpotlightModes::Daily)
    {
        DailyModeDefinitions::BeginFirstDay();
        const DailyModeDefinition* day = DailyModeScreen::CurrentDayDefintion(false);
        return day ? day->m_prefabUIName : "";
    }
    const EventDefinition* event = EventOfMode(mode, track);
    return event ? event->m_eventUIPrefabName : "";
}

std::string HubSpotlightUI::GetTitleKeyForMode(SpotlightModes mode, EventTrackType track)
{
    if (mode == SpotlightModes::Story)
        return std::string(StoryKey);
    if (mode == SpotlightModes::Daily)
    {
        GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::DailyModeEpochPrevDay, Utils::GetCurrentDay());
        const DailyModeDefinition* day = DailyModeScreen::CurrentDayDefintion(false);
        return day ? DailyTitleKey(*day) : "";
    }
    const EventDefinition* event = EventOfMode(mode, track);
    return event ? event->m_eventPrefabName : "";
}

std::string HubSpotlightUI::GetSubTitleKeyForMode(SpotlightModes mode, std::string& parameter)
{
    parameter.clear();
    const auto profile = GameContext::Instance()->PlayerProfile;
    if (mode == SpotlightModes::Story)
        return profile ? StorySubTitleKey(*profile, parameter) : "";
    const SpotlightModeStates state = SpotlightManager::GetStateForMode(mode);
    const bool isNew = state == SpotlightModeStates::New;
    if (!isNew && state != SpotlightModeStates::Playing && state != SpotlightModeStates::OnlineOverride)
        return "";
    if (mode == SpotlightModes::Daily)
        return isNew ? "NEW_DAILY_LIVE_NOW" : "EARN_MORE_DAILY_CARNAGE_REWARDS";
    if (mode == SpotlightModes::Event)
        return isNew ? "NEW_EVENT_LIVE_NOW" : "CLIMB_THE_EVENT_LEADERBOARD";
    return isNew ? "NEW_SIDE_STORY_LIVE_NOW" : "EARN_MORE_SIDE_STORY_REWARDS";
}
