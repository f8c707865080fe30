#pragma once

#include "engine/controls/TextField.h"

#include <string_view>

/// What the statistics know of the player, as numbers to change.
class DebugTrackingMenu : public engine::Component
{
    ENGINE_TYPE(DebugTrackingMenu, engine::Component)

public:
    void InvalidateValues();
    // What was typed into each field
    void OnDaysActiveChanged();
    void OnDaysSinceLastPlayedChanged();
    void OnPurchaseMadeChanged();
    // By so much
    void OnDaysActiveChanged(int value);
    void OnDaysSinceLastPlayedChanged(int value);
    void OnPurchaseMadeChanged(int value);
    void OnValueChanged(std::string_view key, int changedBy);

protected:
    void OnEnable() override { InvalidateValues(); }

private:
    void TakeOver(const engine::Ref<engine::TextField>& field, std::string_view key);

    engine::Ref<engine::TextField> m_daysActiveInput;
    engine::Ref<engine::TextField> m_daysSinceLastPlayedInput;
    engine::Ref<engine::TextField> m_purchaseMadeInput;
};
