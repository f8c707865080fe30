/*
 * Describes the price to the type system under its member's name.
 */
#include "profile/GoldPurchase.h"

#include "engine/types/TypeBuilder.h"

void GoldPurchase::Describe(engine::TypeBuilder<GoldPurchase>& type)
{
    type.Field("m_goldCost", &GoldPurchase::m_goldCost);
}
