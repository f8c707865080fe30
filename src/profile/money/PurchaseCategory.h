#pragma once

#include "base/Enum.h"

#include <cstdint>

/// How large a purchase with real money is. Nobody has made one: the game sells nothing for it.
enum class PurchaseCategory : int32_t
{
    None,
    Tiny,
    Small,
    Medium,
    Large,
    Massive,
    Ultimate,
    Max,
};
ENUM_NAMES(PurchaseCategory, None, Tiny, Small, Medium, Large, Massive, Ultimate, Max)

namespace PurchaseCategoryUtils
{

constexpr int GetNumberOfPurchaseInCategory(PurchaseCategory)
{
    return 0;
}
/// What offers start from as long as there is no purchase.
constexpr PurchaseCategory GetMostPurchasedCategory()
{
    return PurchaseCategory::Small;
}
constexpr PurchaseCategory GetMedianPurchaseCategory()
{
    return PurchaseCategory::None;
}

} // namespace PurchaseCategoryUtils
