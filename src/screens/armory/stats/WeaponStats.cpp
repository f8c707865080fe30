/*
 * Turns weapon level data into rows of text and bars, and plays the change from one level to the
 * next. StatsHolder computes a row's numbers for a level and blends two such sets; StatsValue maps
 * them to slider shares and text. WeaponStats fills its rows at once in Init, or step by step in
 * PlayUpgradeSequence, which starts AnimateBar routines and keeps their handles for StopBars.
 * Those routines write into the rows and read ShowNextLevelValues while they run. CompanionStats
 * stands apart and gives a companion's numbers as title key and text.
 */
#include "screens/armory/stats/WeaponStats.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionDefinition.h"
#include "content/companions/CompanionSkills.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "screens/armory/ArmoryParts.h"
#include "text/LocaliseTextExtensions.h"
#include "weapons/WeaponLevelDefinition.h"

#include <algorithm>
#include <cmath>
#include <utility>

using LocaliseTextExtensions::SetText;

namespace
{

constexpr float LeastShare = 0.05f; // of a bar, so that the first level shows
constexpr float BarPauseSeconds = 0.5f;

// Empty for Levels, TotalAmmo and Upgrades, which PlayUpgradeSequence takes as a row to set at
// once, without a moving bar.
std::string_view TriggerOf(StatsValueType type)
{
    using enum StatsValueType;
    return type == Damage     ? "UpgradeWeaponDamage"
           : type == FireRate ? "UpgradeWeaponFireRate"
           : type == Reload   ? "UpgradeWeaponReload"
           : type == Magazine ? "UpgradeWeaponMagazine"
                              : "";
}

// Compares whole parts, so 599.2 and 599.9 count as equal, while 599.9 and 600.1 differ.
bool Differ(float a, float b)
{
    return std::floor(a) != std::floor(b);
}

} // namespace

// Damage bars count levels, the others follow the stat itself. With 10 levels, level 3 of Damage
// gives CurrentBar 4 and UpgradeBar 5 on a scale from 0 to 10. A negative level, a weapon not
// built yet, fills in the range but leaves the current and upgrade numbers at -1. The weapon needs
// at least one level, as level 0 is read in either case.
StatsHolder::StatsHolder(const WeaponDefinition& weapon, int level, StatsValueType type)
{
    const int levels = weapon.NumWeaponLevels();
    const auto at = [&](int index) { return GetDisplayValue(weapon.GetWeaponLevel(index), type); };
    const bool countsLevels = type == StatsValueType::Damage;
    MinStat = at(0);
    MaxStat = at(levels - 1);
    MinBar = countsLevels ? 0.0f : MinStat;
    MaxBar = countsLevels ? static_cast<float>(levels) : MaxStat;
    if (level < 0)
        return;
    CurrentStat = at(level);
    CurrentBar = countsLevels ? static_cast<float>(level + 1) : CurrentStat;
    UpgradeBar = countsLevels ? static_cast<float>(level + 2) : level == levels ? -1.0f : at(level + 1);
}

float StatsHolder::GetValue(const WeaponLevelDefinition& level, StatsValueType type)
{
    switch (type)
    {
    case StatsValueType::Damage:
        return static_cast<float>(level.m_componentLoader.m_targetDamageData.m_damage);
    case StatsValueType::FireRate:
        return level.m_cooldownLength;
    case StatsValueType::Reload:
        return level.m_reloadTime;
    case StatsValueType::Magazine:
        return static_cast<float>(level.AmmoPerClip());
    case StatsValueType::TotalAmmo:
        return static_cast<float>(level.AmmoMax());
    default:
        return 0.0f;
    }
}

// A cooldown of 0.1 becomes 60 / 0.1 = 600 and a reload time of 2 becomes 600 / 2 = 300. Zero
// returns early, before it could become a divisor.
float StatsHolder::GetDisplayValue(const WeaponLevelDefinition& level, StatsValueType type)
{
    const float value = GetValue(level, type);
    if (value == 0.0f)
        return 0.0f;
    return type == StatsValueType::Reload ? 600.0f / value : type == StatsValueType::FireRate ? 60.0f / value : value;
}

// Starts as a copy of end, so with upgradeBar set the other numbers already stand at their final
// values. Without it, UpgradeBar keeps this holder's value while the rest move; t = 1 then gives
// the new numbers beside the old next-level bar.
StatsHolder StatsHolder::Lerp(const StatsHolder& end, float t, bool upgradeBar) const
{
    t = std::clamp(t, 0.0f, 1.0f);
    StatsHolder result = end;
    result.UpgradeBar = upgradeBar ? std::lerp(UpgradeBar, end.UpgradeBar, t) : UpgradeBar;
    if (!upgradeBar)
        for (const auto number : {&StatsHolder::CurrentBar, &StatsHolder::MinBar, &StatsHolder::MaxBar,
                                  &StatsHolder::CurrentStat, &StatsHolder::MinStat, &StatsHolder::MaxStat})
            result.*number = std::lerp(this->*number, end.*number, t);
    return result;
}

void StatsValue::Describe(engine::TypeBuilder<StatsValue>& type)
{
    type.Field("m_value", &StatsValue::m_value)
        .Field("m_currentText", &StatsValue::m_currentText)
        .Field("m_maxText", &StatsValue::m_maxText)
        .Field("m_progressBar", &StatsValue::m_progressBar)
        .Field("m_upgradeProgressBar", &StatsValue::m_upgradeProgressBar);
}

float StatsValue::ShareOf(float barValue) const
{
    if (Stats.MinBar == Stats.MaxBar)
        return 1.0f;
    const float share = (Stats.MinBar - barValue) / (Stats.MinBar - Stats.MaxBar);
    return m_value == ValueType::Damage ? share : (share + LeastShare) / (1.0f + LeastShare);
}

void StatsValue::ApplyValuesToUi(bool showNextLevel) const
{
    SetText(m_currentText, ArmoryParts::StatText(Stats.CurrentStat));
    SetText(m_maxText, "/ " + ArmoryParts::Thousands(static_cast<int>(std::ceil(Stats.MaxStat))));
    // The -1 of an unbuilt weapon must give an empty bar, not the sliver or full bar that ShareOf
    // could return.
    if (m_progressBar)
        m_progressBar->SetValue(Stats.CurrentBar > 0.0f ? ShareOf(Stats.CurrentBar) : 0.0f);
    if (m_upgradeProgressBar)
        m_upgradeProgressBar->SetValue(ShareOf(Stats.UpgradeBar));
    // The next-level bar shows just where it reaches past the current one. When both stand at -1
    // their shares are equal, so it stays hidden.
    ArmoryParts::Show(m_upgradeProgressBar, showNextLevel && ShareOf(Stats.UpgradeBar) > ShareOf(Stats.CurrentBar));
}

// Leaves the next-level bar alone; ApplyValuesToUi decides about that one.
void StatsValue::SetEnabled(bool enabled) const
{
    ArmoryParts::Show(m_currentText, enabled);
    ArmoryParts::Show(m_progressBar, enabled);
    ArmoryParts::Show(m_maxText, enabled);
}

void WeaponStats::Describe(engine::TypeBuilder<WeaponStats>& type)
{
    type.Field("m_currentLevelText", &WeaponStats::m_currentLevelText)
        .Field("m_maxLevelText", &WeaponStats::m_maxLevelText)
        .Field("m_statValues", &WeaponStats::m_statValues)
        .Field("m_upgradeValues", &WeaponStats::m_upgradeValues)
        .Field("m_animationStatDelay", &WeaponStats::m_animationStatDelay)
        .Field("m_animationBarProgressTime", &WeaponStats::m_animationBarProgressTime)
        .Field("m_animationDelayBetweenLerps", &WeaponStats::m_animationDelayBetweenLerps)
        .Field("m_animationDelayBetweenBars", &WeaponStats::m_animationDelayBetweenBars);
}

void WeaponStats::Init(const WeaponDefinition& weapon, int currentLevel, bool showNextLevel)
{
    SetLevelUI(weapon, currentLevel);
    // Must be set before SetUpgradesUI, which reads it.
    ShowNextLevelValues = showNextLevel;
    for (StatsValue& row : m_statValues)
    {
        row.Stats = StatsHolder(weapon, currentLevel, row.m_value);
        row.ApplyValuesToUi(showNextLevel);
    }
    SetUpgradesUI(weapon, currentLevel);
}

void WeaponStats::SetLevelUI(const WeaponDefinition& weapon, int level) const
{
    const int offset = weapon.m_weaponPowerLevelOffset;
    const int last = weapon.NumWeaponLevels() - 1;
    // An unbuilt weapon, with a negative level, is labelled like its first level: offset 3 and
    // level -1 give 3.
    SetText(m_currentLevelText, "WEAPON_LEVEL_NUM", {offset + std::max(level, 0)});
    SetText(m_maxLevelText, "WEAPON_LEVEL_NUM_MAX", {offset + last});
    ArmoryParts::Show(m_currentLevelText, level != last);
    ArmoryParts::Show(m_maxLevelText, level == last);
}

void WeaponStats::SetUpgradesUI(const WeaponDefinition& weapon, int upgrades)
{
    // The reset leaves UpgradeBar at -1, below a count of zero or more, so this row shows no
    // next-level bar.
    StatsHolder& stats = m_upgradeValues.Stats = {};
    stats.CurrentBar = stats.CurrentStat = static_cast<float>(upgrades);
    stats.MaxBar = stats.MaxStat = static_cast<float>(weapon.NumWeaponLevels() - 1);
    m_upgradeValues.ApplyValuesToUi(ShowNextLevelValues);
}

engine::Routine WeaponStats::PlayUpgradeSequence(engine::Ref<const WeaponDefinition> weapon, int newLevel,
                                                 engine::Ref<engine::Animator> animator, bool canDisplayUpgradeValues)
{
    const auto before = [&](const StatsValue& row) { return StatsHolder(*weapon, newLevel - 1, row.m_value); };
    const auto after = [&](const StatsValue& row) { return StatsHolder(*weapon, newLevel, row.m_value); };

    Init(*weapon, newLevel - 1, true); // nothing is given away before its turn
    animator->SetTrigger("UpgradeWeaponEffects");
    co_await engine::Seconds(m_animationStatDelay);
    animator->SetTrigger("UpgradeWeaponLevel");
    SetLevelUI(*weapon, newLevel);
    SetUpgradesUI(*weapon, newLevel);
    co_await engine::Seconds(BarPauseSeconds);

    for (StatsValue& row : m_statValues)
    {
        // A row without a trigger or a visible change takes its new numbers at once and costs no
        // waiting time. Its next-level bar stays at the old length until the second pass.
        if (TriggerOf(row.m_value).empty() || !Differ(before(row).CurrentStat, after(row).CurrentStat))
        {
            row.Stats = before(row).Lerp(after(row), 1.0f, false);
            row.ApplyValuesToUi(ShowNextLevelValues);
            continue;
        }
        animator->SetTrigger(TriggerOf(row.m_value));
        StartBar(row, before(row), after(row), true);
        co_await engine::Seconds(m_animationDelayBetweenBars);
    }
    // The loop has already waited m_animationDelayBetweenBars after the last bar started, so that
    // is taken off: 1.0 + 0.5 - 1.0 = 0.5 seconds with the defaults.
    co_await engine::Seconds(m_animationBarProgressTime + m_animationDelayBetweenLerps - m_animationDelayBetweenBars);
    // Has to come before the second pass: a handler may change ShowNextLevelValues, which
    // AnimateBar checks as it starts.
    OnFinishAnimatingCurrentBar.Raise();

    for (StatsValue& row : m_statValues)
        if (canDisplayUpgradeValues && Differ(before(row).UpgradeBar, after(row).UpgradeBar))
            StartBar(row, before(row), after(row), false);
    co_await engine::Seconds(m_animationBarProgressTime);
}

// The game context runs the bar, so it moves alongside the sequence and outlives it if not
// stopped. The routine holds a reference to the row, so m_statValues must not be resized
// meanwhile.
void WeaponStats::StartBar(StatsValue& row, const StatsHolder& start, const StatsHolder& end, bool currentBar)
{
    m_movingBars.push_back(GameContext::Instance()->StartRoutine(AnimateBar(row, start, end, currentBar)));
}

void WeaponStats::StopBars()
{
    // The exchange empties the list first, so a repeated call finds nothing to stop.
    for (const engine::RoutineHandle bar : std::exchange(m_movingBars, {}))
        if (const auto game = GameContext::Instance())
            game->StopRoutine(bar);
}

// Takes start and end by value because callers pass temporaries that are gone before the routine
// ends.
engine::Routine WeaponStats::AnimateBar(StatsValue& row, StatsHolder start, StatsHolder end, bool currentBar) const
{
    Audio::PlaySoundEvent(Audio::ArmoryWeaponDetailsStatReveal);
    if (!currentBar && !ShowNextLevelValues)
        co_return;
    int ticks = 0;
    for (float progress = 0.0f; progress < 1.0f;)
    {
        // The cap at 1 makes the last step land exactly on the end values, whatever the frame
        // time.
        progress = std::min(progress + engine::Time::Delta() / m_animationBarProgressTime, 1.0f);
        row.Stats = start.Lerp(end, progress, !currentBar);
        row.ApplyValuesToUi(ShowNextLevelValues);
        const int due = static_cast<int>(progress / Audio::ArmoryWeaponDetailsStatIncrementInterval);
        // Plays at most one tick a frame, even when a long frame crosses several intervals.
        if (due > std::exchange(ticks, due))
            Audio::PlaySoundEvent(Audio::ArmoryWeaponDetailsStatIncrement);
        co_await engine::NextFrame();
    }
}

// Attack speed needs no skill. The abilities need a skill index of zero or more and data for the
// level; otherwise the Stat comes back empty.
CompanionStats::Stat CompanionStats::GetStat(const CompanionDefinition& companion, ValueType type, int level)
{
    if (type == ValueType::AttackSpeed)
        return {"COMPANION_ATTACK_SPEED",
                ArmoryParts::StatText(static_cast<float>(Utils::GetCompanionAttackSpeed(companion, level)))};
    const CompanionSkill* skill =
        companion.m_skillIndex < 0 ? nullptr : Utils::GetCompanionSkills()->GetSkill(companion.m_skillIndex);
    const CompanionSkill::Data* data = skill ? skill->GetData(level) : nullptr;
    if (data && type == ValueType::Ability1)
        return {skill->BonusTitleStringKey, ArmoryParts::StatText(data->Value)};
    if (data && type == ValueType::Ability2)
        return {skill->TitleStringKey, data->UIString};
    return {};
}
