#pragma once

#include "engine/types/Type.h"
#include "utils/random/RNGUtils.h"

#include <iterator>
#include <type_traits>

/// Base of everything that is chosen by weight. An option of weight 0 or less is never chosen.
class WeightedOption
{
    ENGINE_RECORD(WeightedOption)

public:
    float SelectionWeight() const { return m_selectionWeight; }
    void SetSelectionWeight(float weight) { m_selectionWeight = weight; }

    float m_selectionWeight = 1.0f;

protected:
    WeightedOption() = default;
};

class WeightedIntOption : public WeightedOption
{
    ENGINE_RECORD(WeightedIntOption, WeightedOption)

public:
    WeightedIntOption() = default;
    WeightedIntOption(int value, float weight) : m_value(value) { m_selectionWeight = weight; }
    int Value() const { return m_value; }

private:
    int m_value = 0;
};

/// Lists hold options themselves or pointers to them.
template <typename Item>
auto* OptionIn(Item& item)
{
    if constexpr (std::is_base_of_v<WeightedOption, Item>)
        return &item;
    else
        return &*item;
}

/// One option, chosen by weight with one draw; none, and no draw, when no option has a weight. Allocates nothing.
template <typename List>
auto GetRandomWeightedItem(List& options) -> decltype(OptionIn(*std::begin(options)))
{
    decltype(OptionIn(*std::begin(options))) last = nullptr;
    float total = 0.0f;
    for (auto& item : options)
        if (auto* option = OptionIn(item); option->m_selectionWeight > 0.0f)
        {
            total += option->m_selectionWeight;
            last = option;
        }
    if (!last)
        return nullptr;

    const float drawn = RNGUtils::Range(0.0f, total);
    float sum = 0.0f;
    for (auto& item : options)
        if (auto* option = OptionIn(item); option->m_selectionWeight > 0.0f)
        {
            sum += option->m_selectionWeight;
            if (sum >= drawn)
                return option;
        }
    return last;
}
