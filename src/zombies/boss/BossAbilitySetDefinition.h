#pragma once

#include "base/Enum.h"
#include "utils/random/ShuffleBag.h"
#include "utils/random/WeightedOption.h"
#include "zombies/boss/BossAbility.h"
#include "zombies/boss/ValueBasedOnHealth.h"

/// What a boss may do in a phase.
class BossAbilitySetDefinition : public engine::Component
{
    ENGINE_TYPE(BossAbilitySetDefinition, engine::Component)

public:
    enum class SelectionType : int32_t
    {
        WeightedRandom,
        WeightedShuffle, // all before any comes again; the weight tells how many times
    };
    ENUM_NAMES_IN_CLASS(SelectionType, WeightedRandom, WeightedShuffle)

    /// Abilities that begin together.
    struct AbilitySequenceOption : WeightedOption
    {
        ENGINE_RECORD(AbilitySequenceOption, WeightedOption)

        float Duration() const; // seconds

        std::vector<engine::Ref<BossAbility>> Abilities;
    };

    /// None when there is nothing to do.
    const AbilitySequenceOption* GetNextBossAbility();
    float Cooldown() const { return m_abilityCooldownSeconds.Value(); }

protected:
    void OnCreate() override;

private:
    std::vector<AbilitySequenceOption> AbilityOptions;
    ValueBasedOnHealthFloat m_abilityCooldownSeconds; // after an option
    SelectionType m_selectionType = SelectionType::WeightedRandom;
    ShuffleBag<const AbilitySequenceOption*> m_shufflebag;
};
