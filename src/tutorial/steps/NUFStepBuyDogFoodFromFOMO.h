#pragma once

#include "tutorial/NUFStepBase.h"

/// Nothing is sold: where this step stands, only the backend can take players past it.
class NUFStepBuyDogFoodFromFOMO : public NUFStepBase
{
    ENGINE_TYPE_PLAIN(NUFStepBuyDogFoodFromFOMO, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::BuyDogFoodFromFOMO; }
    void Init(NUFManager&, PlayerProfile&) override {}
};
