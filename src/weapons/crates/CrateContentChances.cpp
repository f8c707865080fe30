/*
 * Draws the contents of a crate in two weighted steps, first a list and then an entry of it that
 * suits the request for ammunition or grenades. Whatever does not suit is struck from a working
 * copy and the draw repeated, so a result is missing only when no list has a suitable entry.
 */
#include "weapons/crates/CrateContentChances.h"

#include "base/Format.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

namespace
{

// A knife passes in neither case, so the draw never yields one, whatever its weight.
bool SelectionIsValid(const CrateContents& selection, bool chooseAmmo)
{
    return chooseAmmo ? selection.IsAmmoCrate() : selection.m_crateItem == CrateItem::Grenade;
}

/// Draws until something fits, or nothing is left.
std::optional<CrateContents> ChooseFrom(std::vector<CrateContents> contents, bool chooseAmmo)
{
    // Each miss shortens the copy, so the loop ends. Entries that fit keep their odds among
    // themselves: with small 3, medium 1 and grenade 4, a request for ammunition gives small in
    // three of four cases.
    while (const CrateContents* drawn = GetRandomWeightedItem(contents))
    {
        if (SelectionIsValid(*drawn, chooseAmmo))
            return *drawn;
        contents.erase(contents.begin() + (drawn - contents.data()));
    }
    return std::nullopt;
}

} // namespace

void CrateContents::Describe(TypeBuilder<CrateContents>& type)
{
    type.Field("m_crateItem", &CrateContents::m_crateItem).Field("m_quantity", &CrateContents::m_quantity);
}

std::string CrateContents::ToString() const
{
    return base::Format("Crate:Item_{0};Quantity_{1};IsAmmoCrate_{2}", base::EnumToText(m_crateItem), m_quantity,
                        IsAmmoCrate());
}

void CrateContentsList::Describe(TypeBuilder<CrateContentsList>& type)
{
    type.Field("m_name", &CrateContentsList::m_name).Field("m_contentOptions", &CrateContentsList::m_contentOptions);
}

void CrateContentChances::Describe(TypeBuilder<CrateContentChances>& type)
{
    type.Field("m_extraAmmoOnGrenadePickupBothWeapons", &CrateContentChances::m_extraAmmoOnGrenadePickupBothWeapons)
        .Field("m_extraAmmoOnGrenadePickupWeaponOne", &CrateContentChances::m_extraAmmoOnGrenadePickupWeaponOne)
        .Field("m_extraAmmoOnGrenadePickupWeaponTwo", &CrateContentChances::m_extraAmmoOnGrenadePickupWeaponTwo)
        .Field("m_crateTypes", &CrateContentChances::m_crateTypes);
}

std::optional<CrateContents> CrateContentChances::ChooseCrateContents(std::vector<CrateContentsList> options,
                                                                      bool chooseAmmo, float smallAmmoChanceMultiplier)
{
    while (CrateContentsList* list = GetRandomWeightedItem(options))
    {
        // Scaled before the draw, and in the copy, so the multiplier does not pile up from crate
        // to crate. With 0.5, a small entry of weight 4 beside a medium one of 2 becomes an even
        // chance.
        for (CrateContents& contents : list->m_contentOptions)
            if (contents.m_crateItem == CrateItem::AmmoSmall)
                contents.m_selectionWeight *= smallAmmoChanceMultiplier;
        if (auto chosen = ChooseFrom(list->m_contentOptions, chooseAmmo))
            return chosen;
        options.erase(options.begin() + (list - options.data()));
    }
    return std::nullopt;
}
