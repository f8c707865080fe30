#pragma once

#include "content/bundles/BundledObject.h"
#include "engine/assets/Asset.h"
#include "engine/maths/Colour.h"

#include <string>

namespace engine
{
class Sprite;
}

/// What differs between the heroes that can be played: how they struggle, die and sound.
class CharacterData : public engine::DataAsset
{
    ENGINE_TYPE(CharacterData, engine::DataAsset)

public:
    // How many there are to choose from
    int m_numLastChanceStruggleSounds = 0;
    int m_numLastChancePistolReactSounds = 0;
    int m_numDeathAnims = 0;
    int m_numBonusIVIHappyReactions = 0;

    bool m_suppressBreathingAfterCompanionSave = false;
    float m_savedReactionProbability = 0.0f; // 0 to 1, that they say something when a soldier saved them
    bool m_useFlatwallDeathAudio = false;
    bool m_useBulletDeathAudio = false;
    bool m_hasLootBagAudio = true;
    std::string m_audioIdOverride; // names their sounds; empty: their name does

    // Seconds; below 0 the usual ones
    float m_deathFadeDelayOverride = -1.0f;    // from their death to the fade
    float m_deathDelayLengthOverride = -1.0f;  // of the fade
    float m_deathPostFadeHoldOverride = -1.0f; // of the dark after it

    // The edges of the picture in a struggle; none, and all zero, for the usual ones
    engine::Ref<engine::Sprite> m_lastChanceVignetteSpriteOverride;
    engine::Colour m_lastChanceVignetteColourOverride = {0.0f, 0.0f, 0.0f, 0.0f};
    PrefabResource m_cameraEffects;
};
