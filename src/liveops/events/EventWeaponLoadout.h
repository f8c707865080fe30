#pragma once

#include "core/json/JsonValue.h"

#include <string_view>
#include <vector>

class WeaponDefinition;

struct EventWeaponLoadoutItem
{
    Brenzo::Core::JsonMap ToDictionary() const;

    int m_weaponID = -1;
    bool m_allowTrial = false; // lent to those who do not own it
};

/// The weapons that a stage of an event allows.
struct EventWeaponLoadout
{
    /// Out of the object under the key. Items that lack one of their two values are left out.
    static EventWeaponLoadout Load(const Brenzo::Core::JsonMap& dictionary, std::string_view key);
    Brenzo::Core::JsonMap ToDictionary() const;
    /// Grows by copies of the last item.
    void Resize(int size);

    /// None for a weapon that is not allowed.
    const EventWeaponLoadoutItem* GetDataForWeapon(const WeaponDefinition& weapon) const;
    bool IsWeaponInLoadout(const WeaponDefinition& weapon) const { return GetDataForWeapon(weapon) != nullptr; }
    bool IsTrialWeapon(const WeaponDefinition& weapon) const;

    /// Whether an event is played whose next stage has such a list.
    static bool UsingEventWeaponLoadout();
    /// At which the next stage lends its weapons, from 0; −1 without a stage.
    static int GetWeaponLevel();

    std::vector<EventWeaponLoadoutItem> m_loadoutItems;
};
