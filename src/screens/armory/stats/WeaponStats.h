#pragma once

#include "base/Enum.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Slider.h"
#include "engine/events/Event.h"

#include <string>
#include <vector>

class CompanionDefinition;
class WeaponDefinition;
class WeaponLevelDefinition;

enum class StatsValueType : int32_t
{
    Levels,
    Damage,
    FireRate,
    Reload,
    Magazine,
    TotalAmmo,
    Upgrades,
};
ENUM_NAMES(StatsValueType, Levels, Damage, FireRate, Reload, Magazine, TotalAmmo, Upgrades)

/// The numbers behind a row of the stats: those its bars are drawn from, and those it shows. Negative: there is none.
struct StatsHolder
{
    StatsHolder() = default;
    StatsHolder(const WeaponDefinition& weapon, int level, StatsValueType type);

    static float GetValue(const WeaponLevelDefinition& level, StatsValueType type);
    /// Times become rates, so that more is always better.
    static float GetDisplayValue(const WeaponLevelDefinition& level, StatsValueType type);
    /// Moves either the bar of the next level, or all else.
    StatsHolder Lerp(const StatsHolder& end, float t, bool upgradeBar) const;

    float CurrentBar = -1.0f;
    float UpgradeBar = -1.0f;
    float MinBar = 0.0f;
    float MaxBar = 0.0f;
    float CurrentStat = -1.0f;
    float MinStat = 0.0f;
    float MaxStat = 0.0f;
};

/// A row of the stats. Each of its parts may be left out.
class StatsValue
{
    ENGINE_RECORD(StatsValue)

public:
    using ValueType = StatsValueType;

    void ApplyValuesToUi(bool showNextLevel) const;
    void SetEnabled(bool enabled) const;

    ValueType m_value = ValueType::Damage;
    StatsHolder Stats;

private:
    float ShareOf(float barValue) const;

    engine::Ref<engine::Graphic> m_currentText;
    engine::Ref<engine::Graphic> m_maxText;
    engine::Ref<engine::Slider> m_progressBar;
    engine::Ref<engine::Slider> m_upgradeProgressBar;
};

/// A weapon's level and numbers, with bars that show what the next level buys.
class WeaponStats
{
    ENGINE_RECORD(WeaponStats)

public:
    void Init(const WeaponDefinition& weapon, int currentLevel, bool showNextLevel);
    /// From the level before to this one, row by row. Whoever runs it holds the shield meanwhile.
    engine::Routine PlayUpgradeSequence(engine::Ref<const WeaponDefinition> weapon, int newLevel,
                                        engine::Ref<engine::Animator> animator, bool canDisplayUpgradeValues);
    /// For a sequence that was stopped.
    void StopBars();

    bool ShowNextLevelValues = false;
    engine::Event<> OnFinishAnimatingCurrentBar; // before the bars of the next level move

private:
    void SetLevelUI(const WeaponDefinition& weapon, int level) const;
    void SetUpgradesUI(const WeaponDefinition& weapon, int upgrades);
    void StartBar(StatsValue& row, const StatsHolder& start, const StatsHolder& end, bool currentBar);
    engine::Routine AnimateBar(StatsValue& row, StatsHolder start, StatsHolder end, bool currentBar) const;

    engine::Ref<engine::Graphic> m_currentLevelText;
    engine::Ref<engine::Graphic> m_maxLevelText;
    std::vector<StatsValue> m_statValues;
    StatsValue m_upgradeValues;
    // Seconds
    float m_animationStatDelay = 1.5f;
    float m_animationBarProgressTime = 1.0f;
    float m_animationDelayBetweenLerps = 0.5f;
    float m_animationDelayBetweenBars = 1.0f;
    std::vector<engine::RoutineHandle> m_movingBars;
};

/// What a companion's level is worth, in words.
struct CompanionStats
{
    enum class ValueType : int32_t
    {
        AttackSpeed,
        Ability1,
        Ability2,
    };
    ENUM_NAMES_IN_CLASS(ValueType, AttackSpeed, Ability1, Ability2)

    struct Stat
    {
        std::string titleKey; // empty: it has no such number
        std::string value;
    };
    static Stat GetStat(const CompanionDefinition& companion, ValueType type, int level);
};
