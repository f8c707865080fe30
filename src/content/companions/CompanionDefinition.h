#pragma once

#include "companions/AnimIndexAudioMap.h"
#include "companions/CompanionData.h"
#include "companions/CompanionLevelData.h"
#include "companions/DirectionalIndices.h"
#include "content/GachaItem.h"
#include "content/companions/CompanionName.h"
#include "content/spawning/ProxyZombiesType.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/assets/Asset.h"
#include "utils/random/WeightedOption.h"

#include <string>
#include <vector>

namespace engine
{
class SceneObject;
}
class LevelSquadData;

/// A dog, a big cat or a soldier that runs with the player.
class CompanionDefinition : public engine::DataAsset
{
    ENGINE_TYPE(CompanionDefinition, engine::DataAsset)

public:
    enum class CompanionClass : int32_t
    {
        NONE,
        EVENT,
        WRAITHBANE, // left out of the usual lists
    };
    ENUM_NAMES_IN_CLASS(CompanionClass, NONE, EVENT, WRAITHBANE)

    /// How a new player finds it. The profile stores it as a level, two lower.
    enum class InitialOwnState : int32_t
    {
        LOCKED,
        UNLOCKED,
        OWNED,
    };
    ENUM_NAMES_IN_CLASS(InitialOwnState, LOCKED, UNLOCKED, OWNED)

    enum class CompanionAttackPreference : int32_t
    {
        All,
        Fast,
        Strong,
    };
    ENUM_NAMES_IN_CLASS(CompanionAttackPreference, All, Fast, Strong)

    /// Levels beyond either end give the first or last.
    const CompanionLevelData& GetLevelData(int level) const;
    int NumCompanionLevels() const { return static_cast<int>(m_companionLevels.size()); }
    /// What kind of progress unlocks the companion itself.
    ProgressionConditionData::ProgressType UnlockCondition() const { return m_companionLevels.front().ProgressType(); }
    std::string UIPrefabPath() const;
    engine::Vector3 TakeDownScale() const { return {m_takeDownScale, m_takeDownScale, m_takeDownScale}; }
    bool FlashlightEnabled() const { return !m_flashlightLightingPrefab.empty(); }
    bool IsCompanionGhost() const { return m_id == CompanionName::Gloomer; }

    /// Whether it brings abilities into a level's squad.
    virtual bool ModifiesSquadData() const { return !baseCompanionData.m_abilities.empty(); }
    virtual void ModifySquad(LevelSquadData& squad) const;

    /// A new one in the scene; the companion remembers it and its template.
    engine::SceneObject* InstantiateCompanionPrefab();
    void UnloadCompanionPrefab();
    /// Levels full of another family of zombies may have sounds of their own.
    engine::SceneObject* GetAudioPrefab(ProxyZombiesType zombies) const;

    void OnCreate() override;

    int m_companionIndex = 0; // unique; names everything that the profile keeps about the companion
    int m_sortingOrder = 0;
    bool m_equippable = false; // players can own it
    CompanionName m_id = CompanionName::None;
    CompanionClass m_companionClass = CompanionClass::NONE;
    InitialOwnState m_initialState = InitialOwnState::UNLOCKED;
    ContentSource m_companionSource = ContentSource::Chapter;
    std::string m_minimumAppVersion;
    int m_skillIndex = -1; // see CompanionSkills
    GachaItem m_rarity = GachaItem::COMPANION_PART_ANY;
    float m_partSelectionWeight = 1.0f; // of its parts in prize crates
    std::string m_companionType = "COMPANION_FLAVOUR_00";
    std::string m_alternativeLockText;
    std::string m_prefabName;
    std::string m_uiPrefabName;
    std::string m_audioPrefabName;
    std::string m_productID;
    CompanionAttackPreference m_companionAttackPreference = CompanionAttackPreference::All;
    CompanionData baseCompanionData;
    std::vector<CompanionLevelData> m_companionLevels; // at least one
    int m_numWhimperAudioClips = 0;
    bool m_hasStartAudio = false;
    bool m_continuousPant = false;
    int m_numTakeDownAnims = 0;
    std::string m_takeDownAnimTrigger;
    std::string m_takeDownAnimNameFormat; // {0}: the animation's number, from 1
    float m_takeDownScale = 1.0f;
    std::vector<WeightedIntOption> m_attackAnimWeights;
    std::string m_attackZombieAnimGroup = "Default"; // how its victims die
    DirectionalIndices m_attackIndexDirections;
    std::vector<int> m_maulingAttackIndices;
    AnimIndexAudioMap m_attackAudioMappings;
    bool m_randomZombieDeathAnim = true;
    std::string m_audioFormatStringSuffix; // of its sound events, in runs and in menus
    std::string m_menuAudioFormatStringSuffix;
    std::string m_flashlightLightingPrefab;
    bool m_canPurchaseWithGold = false; // parts, even while it is locked
    int m_initialUnlockCost = -1;
    int m_goldCostPerPart = 50;

private:
    engine::Ref<engine::SceneObject> m_prefabResource;
    engine::Ref<engine::SceneObject> m_loadedPrefab;
};
