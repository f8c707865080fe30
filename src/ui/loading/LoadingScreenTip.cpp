/*
 * Works out which text keys and which images a loading tip stands for, and remembers in the player
 * profile whether it was forced. A key set on the tip wins over one built from its number. The
 * forced flag lives twice, in the tip and in the profile: loading copies it from there, and
 * setting it writes both. Whatever touches that flag needs a game context with a profile.
 */
#include "ui/loading/LoadingScreenTip.h"

#include "content/bundles/AssetBundleManager.h"
#include "core/log/Log2.h"
#include "core/text/StringUtils.h"
#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "ui/loading/LoadingScreenTipManager.h"

#include <algorithm>

using engine::TypeBuilder;

namespace
{

// The number is filled up with zeros to three digits: 7 becomes 007, and 123 stays as it is.
constexpr const char* TipKeyFormat = "LOADING_TIP_{0,3:000}";
constexpr const char* TitleKeyFormat = "LOADING_TIP_TITLE_{0,3:000}";
// The number alone ties a tip to its saved flag. Renumbering a tip makes it lose what was
// remembered, and two tips with one number would share the entry.
constexpr const char* HasBeenForcedKeyFormat = "UILoadingScreenHasBeenForced_{0,3:000}";
constexpr const char* FirstBootImages = "ui:UI/LoadingScreenImages/FirstBoot";

} // namespace

void LoadingScreenTipImages::Describe(TypeBuilder<LoadingScreenTipImages>& type)
{
    type.Field("m_imageSprite", &LoadingScreenTipImages::m_imageSprite)
        .Field("m_iconSprite", &LoadingScreenTipImages::m_iconSprite);
}

void LoadingScreenTip::EventSpecificLoadingTipImages::Describe(TypeBuilder<EventSpecificLoadingTipImages>& type)
{
    type.Field("m_eventName", &EventSpecificLoadingTipImages::m_eventName)
        .Field("m_images", &EventSpecificLoadingTipImages::m_images);
}

void LoadingScreenTip::Describe(TypeBuilder<LoadingScreenTip>& type)
{
    type.Field("m_name", &LoadingScreenTip::m_name)
        .Field("m_tipNumber", &LoadingScreenTip::m_tipNumber)
        .Field("m_unlockStage", &LoadingScreenTip::m_unlockStage)
        .Field("m_forceOnStage", &LoadingScreenTip::m_forceOnStage)
        .Field("m_forceForZQ1E", &LoadingScreenTip::m_forceForZQ1E)
        .Field("m_images", &LoadingScreenTip::m_images)
        .Field("m_eventSpecificImages", &LoadingScreenTip::m_eventSpecificImages)
        .Field("m_tipKey", &LoadingScreenTip::m_tipKey)
        .Field("m_titleKey", &LoadingScreenTip::m_titleKey);
}

// Built here and not taken from the list. Both keys are set, so the number 0 never reaches a text
// key. Without a bundle manager the images stay null, and Images() goes on to the default set.
LoadingScreenTip LoadingScreenTip::FirstBootTip()
{
    LoadingScreenTip tip;
    tip.m_unlockStage = -1;
    tip.m_tipKey = "INITIAL_LOAD_TIMES_MESSAGE";
    tip.m_titleKey = "INITIAL_LOAD_TIMES_TITLE";
    if (const auto bundles = AssetBundleManager::Instance())
        tip.m_images = bundles->LoadAsset<LoadingScreenTipImages>(FirstBootImages);
    return tip;
}

std::string LoadingScreenTip::TipKey() const
{
    return m_tipKey.empty() ? StringUtils::Format(TipKeyFormat, m_tipNumber) : m_tipKey;
}

std::string LoadingScreenTip::TipTitleKey() const
{
    return m_titleKey.empty() ? StringUtils::Format(TitleKeyFormat, m_tipNumber) : m_titleKey;
}

const LoadingScreenTipImages* LoadingScreenTip::Images() const
{
    // An event entry that has no images gives null as well, and so leads on to the tip's own.
    if (const LoadingScreenTipImages* images = GetEventSpecificImages())
        return images;
    // Still null if the manager has no default set, so callers have to test the result.
    return m_images ? m_images.get() : GameContext::Instance()->LoadingScreenTipManager->DefaultImages();
}

const LoadingScreenTipImages* LoadingScreenTip::GetEventSpecificImages() const
{
    const auto game = GameContext::Instance();
    // A tip without event images leaves at the first test, before the game context is read.
    if (m_eventSpecificImages.empty() || !game->PlayerProfile || !game->SurvivalEventManager ||
        game->PlayerProfile->GetCurrentGameMode() != GameMode::Event)
        return nullptr;
    const EventDefinition* event = game->SurvivalEventManager->CurrentEvent();
    if (!event)
        return nullptr;
    // The name has to equal what EventNameNoPart gives; of two entries with the same name, the
    // first one counts.
    const auto found =
        std::ranges::find(m_eventSpecificImages, event->EventNameNoPart(), &EventSpecificLoadingTipImages::m_eventName);
    return found == m_eventSpecificImages.end() ? nullptr : found->m_images.get();
}

std::string LoadingScreenTip::HasBeenForcedKey() const
{
    return StringUtils::Format(HasBeenForcedKeyFormat, m_tipNumber);
}

// Call it on the tip in the manager's list: on a copy, the list's own flag would stay unset until
// the next load from the profile.
void LoadingScreenTip::SetHasBeenForced(bool forced)
{
    m_hasBeenForced = forced;
    GameContext::Instance()->PlayerProfile->SetValue(HasBeenForcedKey(), forced);
}

void LoadingScreenTip::LoadHasBeenForcedState()
{
    const PlayerProfile::Value value = GameContext::Instance()->PlayerProfile->GetValue(HasBeenForcedKey());
    // An empty value is only logged, and the flag in memory stays as it was. The manager's
    // AddProfileDefaults puts false under the key of each listed tip, so that there is something
    // to read.
    if (value.GetTypeCode() == Brenzo::Core::Storage::TypeCode::Empty)
        Log2::LogMisc(LogLevel::Warning, "LoadingScreenTip | value is null, key = " + HasBeenForcedKey());
    else
        m_hasBeenForced = value.ToBoolean();
}
