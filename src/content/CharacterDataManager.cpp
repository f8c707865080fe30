/*
 * Keeps one hero's data loaded and exchanges it when another hero's turn comes. OnStart picks the
 * first and then listens to the UI; phase changes, screens and popups all end in
 * UpdateCurrentCharacter. That works out a name from the screen, the game mode, the day or the
 * event stage, and loads only if the name differs from the one held. The held asset and its name
 * are set together, and the sounds take their id from either.
 */
#include "content/CharacterDataManager.h"

#include "content/CharacterData.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "core/text/StringUtils.h"
#include "engine/assets/Assets.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

#include <utility>

namespace
{

/// The armory and the main menu belong to no mode.
bool ShowsDefaultCharacter(std::string_view entered)
{
    // The last test looks beneath the current screen or popup, so that whatever opens on top of
    // the armory keeps the default hero, although `entered` then holds another name or none.
    return entered == Constants::ArmoryWeaponSelectScreenName || entered == Constants::HamburgerMenuSceneName ||
           GameContext::Instance()->UIManager->GetScreenOrPopupUnderCurrent() == Constants::ArmoryWeaponSelectSceneName;
}

/// A run past midnight stays one of its own day.
const DailyModeDefinition* DayThatCounts()
{
    const bool isInRun = GameContext::Instance()->UIManager->GetIntendedPhase() == UIManager::IntendedPhase::Game;
    return isInRun ? DailyModeDefinitions::DayOfRun() : DailyModeDefinitions::DayOfToday();
}

/// Empty where the day or the stage names nobody.
std::string CharacterNamedByMode()
{
    const auto game = GameContext::Instance();
    const GameMode mode = game->PlayerProfile->GetCurrentGameMode();
    if (mode == GameMode::Daily)
    {
        const DailyModeDefinition* day = DayThatCounts();
        return day ? day->m_characterOverride : std::string();
    }
    const SurvivalEventManager* events = game->SurvivalEventManager.get();
    // Outside an event the stage isn't asked. Other modes, and Event mode with no manager or no
    // current event, fall through to the empty name, which CharacterOfMode turns into the default.
    if (mode == GameMode::Event && events && events->CurrentEvent())
        return events->CurrentEvent()->GetStageCharacter(events->EventProgress().CurrentStage());
    return {};
}

} // namespace

CharacterData* CharacterDataManager::Current()
{
    const auto game = GameContext::Instance();
    return game && game->CharacterDataManager ? game->CharacterDataManager->CurrentCharacter() : nullptr;
}

void CharacterDataManager::OnStart()
{
    // Empty, as no screen has just opened. A hero is thus chosen before the first UI event
    // arrives.
    UpdateCurrentCharacter({});
    UIManager& ui = *GameContext::Instance()->UIManager;
    ui.OnPhaseChangeEnd.Add(this, [this](std::string_view, bool, std::string_view) { UpdateCurrentCharacter({}); });
    ui.OnScreenEnterEvent.Add(this, &CharacterDataManager::UpdateCurrentCharacter);
    ui.OnPopupEnterEvent.Add(this, &CharacterDataManager::UpdateCurrentCharacter);
}

std::string CharacterDataManager::GetCurrentCharacterName(std::string_view entered)
{
    return ShowsDefaultCharacter(entered) ? std::string(DEFAULT_CHARACTER_NAME) : CharacterOfMode();
}

std::string CharacterDataManager::CharacterOfMode()
{
    const std::string name = CharacterNamedByMode();
    return name.empty() ? std::string(DEFAULT_CHARACTER_NAME) : name;
}

void CharacterDataManager::UpdateCurrentCharacter(std::string_view entered)
{
    std::string name = GetCurrentCharacterName(entered);
    if (name == m_currentCharacterName)
        return;
    // The exchange lets go of the old hero before the unloading, which could otherwise still count
    // it as used. Unloading comes before the next load, so that two heroes needn't be in memory at
    // once. With none held there is nothing to clear.
    if (std::exchange(m_currentCharacter, nullptr))
        engine::Assets::UnloadUnused();
    m_currentCharacter = LoadCharacterData(name);
    // Moved last, because the load above still reads the name.
    m_currentCharacterName = std::move(name);
}

const std::string& CharacterDataManager::CharacterAudioID() const
{
    // The reference returned points into the hero's asset or at the manager's own name, so copy it
    // if it has to outlast a change of hero.
    const bool hasOwn = m_currentCharacter && !m_currentCharacter->m_audioIdOverride.empty();
    return hasOwn ? m_currentCharacter->m_audioIdOverride : m_currentCharacterName;
}

CharacterData* CharacterDataManager::LoadCharacterData(std::string_view name)
{
    // "Zoroz" becomes "definitions:CharacterData/ZorozCharacterData".
    return AssetBundleManager::Instance()->LoadAsset<CharacterData>(StringUtils::Format(RESOURCE_PATH, name));
}
