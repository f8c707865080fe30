/*
 * Maps a gacha item to its limit: all four special ammo values share one, grenades have another,
 * the rest get 0.
 */
#include "content/GachaItem.h"

#include "utils/Constants.h"

int Constants::GetLimit(GachaItem item)
{
    switch (item)
    {
    case GachaItem::SPECIAL_AMMO:
    case GachaItem::SPECIAL_AMMO_COMMON:
    case GachaItem::SPECIAL_AMMO_UNCOMMON:
    case GachaItem::SPECIAL_AMMO_RARE:
        return MaxSpecialAmmo;
    case GachaItem::GRENADE:
        return GrenadeLimit;
    default:
        return 0;
    }
}
