/*
 * Lets assets hold progression conditions level by level behind one interface, so that callers
 * need not know which kind of progress is measured. The template checks the level number, passes
 * the question to that level's condition and, where targets are running totals, takes off the
 * target of the level before. The classes at the end only bind the template to a kind of
 * condition.
 */
#pragma once

#include "content/progression/ProgressionKinds.h"
#include "engine/assets/Asset.h"
#include "engine/types/TypeBuilder.h"

#include <vector>

// Progression conditions as assets of their own: one for each level of something, or a single one.

/// Levels count from 0. What is counted on from level to level is shown from where the level before ended.
class LevelingCondition : public engine::DataAsset
{
    ENGINE_TYPE_PLAIN(LevelingCondition, engine::DataAsset)

public:
    // The defaults describe a condition without levels: not complete, 0 of 0.
    virtual bool IsComplete([[maybe_unused]] int level) const { return false; }
    virtual int GetProgression([[maybe_unused]] int level) const { return 0; }
    virtual int GetTarget([[maybe_unused]] int level) const { return 0; }
    virtual void SetContext([[maybe_unused]] int value) {}
};

template <typename T>
class LevelingConditionTemplated : public LevelingCondition
{
    ENGINE_TYPE(LevelingConditionTemplated, LevelingCondition)

public:
    bool IsComplete(int level) const override { return Has(level) && At(level).IsComplete(); }
    // With accumulative targets of 10 and 30 and 18 counted so far, level 1 shows 18 − 10 = 8 of
    // 30 − 10 = 20. IsComplete takes nothing off and asks the condition itself.
    int GetProgression(int level) const override { return Has(level) ? At(level).Progression() - Before(level) : 0; }
    // A level outside the data has a target of 1 and a progress of 0, so it reads as unfinished
    // and a share of the target can be worked out without dividing by zero.
    int GetTarget(int level) const override { return Has(level) ? At(level).Target - Before(level) : 1; }
    void SetContext(int value) override
    {
        for (T& level : m_levelData)
            level.SetContext(value);
    }

    std::vector<T> m_levelData;

private:
    bool Has(int level) const { return level >= 0 && level < static_cast<int>(m_levelData.size()); }
    const T& At(int level) const { return m_levelData[static_cast<size_t>(level)]; }
    // Needs a level that has passed Has. Testing for level 0 first keeps the index of the level
    // before inside the vector. Taking off one target is enough, since accumulative targets
    // already include the earlier ones.
    int Before(int level) const { return level > 0 && At(level).Accumulative() ? At(level - 1).Target : 0; }
};

template <typename T>
void LevelingConditionTemplated<T>::Describe(engine::TypeBuilder<LevelingConditionTemplated>& type)
{
    type.Field("m_levelData", &LevelingConditionTemplated::m_levelData);
}

class ChapterCompleteLevelingCondition : public LevelingConditionTemplated<ChapterCompleteCondition>
{
    ENGINE_TYPE_PLAIN(ChapterCompleteLevelingCondition, LevelingConditionTemplated<ChapterCompleteCondition>)
};

class WeaponKillsLevelingCondition : public LevelingConditionTemplated<WeaponKillsCondition>
{
    ENGINE_TYPE_PLAIN(WeaponKillsLevelingCondition, LevelingConditionTemplated<WeaponKillsCondition>)
};

class CompanionKillsLevelingCondition : public LevelingConditionTemplated<CompanionKillsCondition>
{
    ENGINE_TYPE_PLAIN(CompanionKillsLevelingCondition, LevelingConditionTemplated<CompanionKillsCondition>)
};

class GrenadeKillsLevelingCondition : public LevelingConditionTemplated<GrenadeKillsCondition>
{
    ENGINE_TYPE_PLAIN(GrenadeKillsLevelingCondition, LevelingConditionTemplated<GrenadeKillsCondition>)
};

class ClassKillsLevelingCondition : public LevelingConditionTemplated<WeaponClassKillsCondition>
{
    ENGINE_TYPE_PLAIN(ClassKillsLevelingCondition, LevelingConditionTemplated<WeaponClassKillsCondition>)
};
