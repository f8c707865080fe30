#include "content/CharacterDataManager.h"

#include "base/StandIn.h"
#include "content/CharacterData.h"
#include "content/bundles/AssetBundleManager.h"
#include "game/GameContext.h"

CharacterData* CharacterDataManager::Current()
{
    const auto game = GameContext::Instance();
    return game && game->CharacterDataManager ? game->CharacterDataManager->CurrentCharacter() : nullptr;
}

STAND_IN void CharacterDataManager::OnStart() // no day and no event names another hero yet
{
    m_currentCharacterName = DEFAULT_CHARACTER_NAME;
    m_currentCharacter = LoadCharacterData(m_currentCharacterName);
}

const std::string& CharacterDataManager::CharacterAudioID() const
{
    const bool hasOwn = m_currentCharacter && !m_currentCharacter->m_audioIdOverride.empty();
    return hasOwn ? m_currentCharacter->m_audioIdOverride : m_currentCharacterName;
}

CharacterData* CharacterDataManager::LoadCharacterData(std::string_view name)
{
    return AssetBundleManager::Instance()->LoadAsset<CharacterData>(
        "definitions", "Assets/NotResources/CharacterData/" + std::string(name) + "CharacterData.asset");
}
