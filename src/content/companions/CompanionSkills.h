#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine
{
class Sprite;
}

/// What a companion is good at, at each of its skill's levels.
class CompanionSkill
{
    ENGINE_RECORD(CompanionSkill)

public:
    enum class CompanionSkillType : int32_t
    {
        NONE,
        SAVE_PLAYER,
        FIND_AMMO,
        FIND_GOLD,
        SPAWN_ALLIES,
        ADJUST_ZOMBIE_SPAWNS,
        HAYWIRE,
        DECOY,
    };
    ENUM_NAMES_IN_CLASS(CompanionSkillType, NONE, SAVE_PLAYER, FIND_AMMO, FIND_GOLD, SPAWN_ALLIES, ADJUST_ZOMBIE_SPAWNS,
                        HAYWIRE, DECOY)

    struct Data
    {
        ENGINE_RECORD(Data)

        float Value = 0.0f; // their meaning depends on the skill's type
        float Value2 = 0.0f;
        float Value3 = 0.0f;
        std::string UIString;
        float Progress = 0.0f;
    };

    /// Levels beyond either end give the first or last; none for a skill without levels.
    const Data* GetData(int level) const;
    int GetNumSkillLevels() const { return static_cast<int>(m_levelData.size()); }

    int m_id = -1;
    CompanionSkillType m_type = CompanionSkillType::NONE;
    std::vector<Data> m_levelData;
    std::string TitleStringKey;
    std::string DescStringKey;
    std::string BonusTitleStringKey;
    engine::Ref<engine::Sprite> PerkIconImage;
};

class CompanionSkills : public engine::DataAsset
{
    ENGINE_TYPE(CompanionSkills, engine::DataAsset)

public:
    const CompanionSkill* GetSkill(int id) const; // none when unknown

    std::vector<CompanionSkill> m_skills;
};
