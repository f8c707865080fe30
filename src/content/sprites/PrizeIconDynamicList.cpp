/*
 * Finds the icon of a prize type by linear search through the entries of the asset.
 */
#include "content/sprites/PrizeIconDynamicList.h"

#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void PrizeIconDynamicList::PrizeIcon::Describe(TypeBuilder<PrizeIcon>& type)
{
    type.Field("m_prizeType", &PrizeIcon::m_prizeType).Field("m_sprite", &PrizeIcon::m_sprite);
}

void PrizeIconDynamicList::Describe(TypeBuilder<PrizeIconDynamicList>& type)
{
    type.Field("m_prizeIcons", &PrizeIconDynamicList::m_prizeIcons);
}

engine::Sprite* PrizeIconDynamicList::GetSprite(PrizeType prize) const
{
    // The first entry of a type wins, and a later duplicate is never reached. An entry whose
    // sprite is unset also yields null.
    const auto found = std::ranges::find(m_prizeIcons, prize, &PrizeIcon::m_prizeType);
    return found != m_prizeIcons.end() ? found->m_sprite.get() : nullptr;
}
