/*
 * Ties the tuning data of a playable hero to named fields in the engine's type description.
 * Describe makes one chain of Field calls that pairs each name with a pointer to the member it
 * stands for. It handles no hero itself: CharacterDataManager loads the finished objects and reads
 * them.
 */
#include "content/CharacterData.h"

#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"

void CharacterData::Describe(engine::TypeBuilder<CharacterData>& type)
{
    // The quoted names are plain text that the compiler doesn't check against the members:
    // renaming a member leaves its field name as it was, and both have to be changed on purpose.
    type.Field("m_numLastChanceStruggleSounds", &CharacterData::m_numLastChanceStruggleSounds)
        .Field("m_numLastChancePistolReactSounds", &CharacterData::m_numLastChancePistolReactSounds)
        .Field("m_numDeathAnims", &CharacterData::m_numDeathAnims)
        .Field("m_suppressBreathingAfterCompanionSave", &CharacterData::m_suppressBreathingAfterCompanionSave)
        .Field("m_savedReactionProbability", &CharacterData::m_savedReactionProbability)
        .Field("m_useFlatwallDeathAudio", &CharacterData::m_useFlatwallDeathAudio)
        .Field("m_useBulletDeathAudio", &CharacterData::m_useBulletDeathAudio)
        .Field("m_deathFadeDelayOverride", &CharacterData::m_deathFadeDelayOverride)
        .Field("m_deathDelayLengthOverride", &CharacterData::m_deathDelayLengthOverride)
        .Field("m_deathPostFadeHoldOverride", &CharacterData::m_deathPostFadeHoldOverride)
        .Field("m_lastChanceVignetteSpriteOverride", &CharacterData::m_lastChanceVignetteSpriteOverride)
        .Field("m_lastChanceVignetteColourOverride", &CharacterData::m_lastChanceVignetteColourOverride)
        .Field("m_numBonusIVIHappyReactions", &CharacterData::m_numBonusIVIHappyReactions)
        .Field("m_hasLootBagAudio", &CharacterData::m_hasLootBagAudio)
        .Field("m_audioIdOverride", &CharacterData::m_audioIdOverride)
        .Field("m_cameraEffects", &CharacterData::m_cameraEffects);
}
