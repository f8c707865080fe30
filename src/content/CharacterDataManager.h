#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <string_view>

class CharacterData;

/// Keeps the hero at hand who is played now: a day or a stage of an event may name their own.
/// Lives as long as the game.
class CharacterDataManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(CharacterDataManager, engine::Component)

public:
    static constexpr std::string_view DEFAULT_CHARACTER_NAME = "Zoroz";
    static constexpr std::string_view RESOURCE_PATH = "definitions:CharacterData/{0}CharacterData";

    /// None before the game has started.
    static CharacterData* Current();

    CharacterData* CurrentCharacter() const { return m_currentCharacter.get(); }
    const std::string& CurrentCharacterName() const { return m_currentCharacterName; }
    /// What their sounds are named after.
    const std::string& CharacterAudioID() const;
    /// Whom the day or the stage of the event names, else the story's hero; whatever screen is open.
    static std::string CharacterOfMode();
    static CharacterData* LoadCharacterData(std::string_view name);

protected:
    void OnStart() override;

private:
    // `entered` names the screen or popup that has just opened, if one has.
    static std::string GetCurrentCharacterName(std::string_view entered);
    void UpdateCurrentCharacter(std::string_view entered);

    engine::Ref<CharacterData> m_currentCharacter;
    std::string m_currentCharacterName;
};
