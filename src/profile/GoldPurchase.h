#pragma once

#include "engine/types/Type.h"

/// A price in premium currency.
struct GoldPurchase
{
    ENGINE_RECORD(GoldPurchase)

    int m_goldCost = 0;
};
