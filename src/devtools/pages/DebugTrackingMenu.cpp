/*
 * Lets developers read and change three stored tracking numbers through text fields. Each number
 * has two ways in: a typed total, which TakeOver turns into a difference, and a difference given
 * directly. Both end in OnValueChanged, which adds it to the stored number, flushes the storage
 * and rewrites all the fields from it.
 */
#include "devtools/pages/DebugTrackingMenu.h"

#include "base/Parse.h"
#include "engine/types/TypeBuilder.h"
#include "telemetry/TrackingStorage.h"

namespace
{

int32_t Counted(std::string_view key)
{
    // A number that was never stored counts as 0.
    return TrackingStorage::GetValue<int32_t>(key, 0);
}

void Show(const engine::Ref<engine::TextField>& field, std::string_view key)
{
    // Set silently, because a field that announced this text could start its own handler, which
    // would end up here again.
    if (field)
        field->SetTextSilently(std::to_string(Counted(key)));
}

} // namespace

void DebugTrackingMenu::Describe(engine::TypeBuilder<DebugTrackingMenu>& type)
{
    using Self = DebugTrackingMenu;
    using ByField = void (Self::*)();
    using ByNumber = void (Self::*)(int);
    // The handlers are overloaded, so the casts are needed to choose one. Names ending in "Typed"
    // lead to those that read the field, names ending in "Changed" to those that take a number.
    type.Field("m_daysActiveInput", &Self::m_daysActiveInput)
        .Field("m_daysSinceLastPlayedInput", &Self::m_daysSinceLastPlayedInput)
        .Field("m_purchaseMadeInput", &Self::m_purchaseMadeInput)
        .Method("OnDaysActiveTyped", static_cast<ByField>(&Self::OnDaysActiveChanged))
        .Method("OnDaysSinceLastPlayedTyped", static_cast<ByField>(&Self::OnDaysSinceLastPlayedChanged))
        .Method("OnPurchaseMadeTyped", static_cast<ByField>(&Self::OnPurchaseMadeChanged))
        .Method("OnDaysActiveChanged", static_cast<ByNumber>(&Self::OnDaysActiveChanged))
        .Method("OnDaysSinceLastPlayedChanged", static_cast<ByNumber>(&Self::OnDaysSinceLastPlayedChanged))
        .Method("OnPurchaseMadeChanged", static_cast<ByNumber>(&Self::OnPurchaseMadeChanged));
}

void DebugTrackingMenu::InvalidateValues()
{
    Show(m_daysActiveInput, TrackingStorage::ActiveDaysKey);
    Show(m_daysSinceLastPlayedInput, TrackingStorage::LastActiveDaysSinceEpoch);
    Show(m_purchaseMadeInput, TrackingStorage::PurchaseCountKey);
}

void DebugTrackingMenu::OnDaysActiveChanged()
{
    TakeOver(m_daysActiveInput, TrackingStorage::ActiveDaysKey);
}

void DebugTrackingMenu::OnDaysSinceLastPlayedChanged()
{
    TakeOver(m_daysSinceLastPlayedInput, TrackingStorage::LastActiveDaysSinceEpoch);
}

void DebugTrackingMenu::OnPurchaseMadeChanged()
{
    TakeOver(m_purchaseMadeInput, TrackingStorage::PurchaseCountKey);
}

void DebugTrackingMenu::OnDaysActiveChanged(int value)
{
    // The value is a change and not a new total: 1 adds a day, -1 takes one away.
    OnValueChanged(TrackingStorage::ActiveDaysKey, value);
}

void DebugTrackingMenu::OnDaysSinceLastPlayedChanged(int value)
{
    OnValueChanged(TrackingStorage::LastActiveDaysSinceEpoch, value);
}

void DebugTrackingMenu::OnPurchaseMadeChanged(int value)
{
    OnValueChanged(TrackingStorage::PurchaseCountKey, value);
}

void DebugTrackingMenu::TakeOver(const engine::Ref<engine::TextField>& field, std::string_view key)
{
    // The storage is changed by differences, so the typed total is converted: with 3 stored,
    // typing 10 adds 7, and typing 3 adds 0. Text that is not a number changes nothing and stays
    // in the field.
    if (int32_t number = 0; field && base::TryParse(field->GetText(), number))
        OnValueChanged(key, number - Counted(key));
}

void DebugTrackingMenu::OnValueChanged(std::string_view key, int changedBy)
{
    TrackingStorage::IncrementInt(key, changedBy);
    TrackingStorage::Flush();
    // Comes last so that the fields show what is now stored.
    InvalidateValues();
}
