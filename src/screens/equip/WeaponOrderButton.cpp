/*
 * Shows the current sort order of the weapon list and asks the screen for the next one when
 * pressed. The press does not touch m_order or the caption; both change only through Show.
 */
#include "screens/equip/WeaponOrderButton.h"

#include "engine/types/TypeBuilder.h"
#include "text/LocaliseTextExtensions.h"

#include <string_view>

namespace
{

using Order = PreRunEquipScreen::SortPriority;

std::string_view NameOf(Order order)
{
    switch (order)
    {
    case Order::CurrentPower: // which the cards call the level
        return "EQUIP_ORDER_LEVEL";
    case Order::Class:
        return "EQUIP_ORDER_CLASS";
    case Order::Level:
        return "EQUIP_ORDER_UPGRADES";
    case Order::StartingPower:
        return "EQUIP_ORDER_GRADE";
    case Order::EventMultiplierThenStartingPower:
    case Order::EventMultiplierThenCurrentPower:
        return "EQUIP_ORDER_BONUS";
    }
    // Reached only by a value without a case above, which gets an empty name.
    return {};
}

Order Next(Order order)
{
    switch (order)
    {
    case Order::CurrentPower:
        return Order::Class;
    case Order::Class:
        return Order::Level;
    case Order::Level:
        // The round is level, class, upgrades, then whatever the screen suggests at that moment.
        // Grade and bonus orders lead back to the level through the default.
        return PreRunEquipScreen::SuggestPriority();
    default:
        return Order::CurrentPower;
    }
}

} // namespace

void WeaponOrderButton::Describe(engine::TypeBuilder<WeaponOrderButton>& type)
{
    type.Field("m_screen", &WeaponOrderButton::m_screen)
        .Field("m_orderText", &WeaponOrderButton::m_orderText)
        .Method("OnPressed", &WeaponOrderButton::OnPressed);
}

void WeaponOrderButton::Show(Order order)
{
    m_order = order;
    LocaliseTextExtensions::SetText(m_orderText, NameOf(order));
}

void WeaponOrderButton::OnPressed()
{
    m_screen->ChangePriority(Next(m_order));
}
