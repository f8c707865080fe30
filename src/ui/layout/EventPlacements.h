#pragma once

#include "engine/objects/Component.h"

#include <string>

class RectTransformListData;
class WeaponLocatorListData;

// The lists of places that all events share. They are loaded when first needed, and again after their bundle was gone.

namespace RectTransformListManager
{

/// Forgotten whenever the game changes its phase.
RectTransformListData* EventForegroundTransforms();

} // namespace RectTransformListManager

namespace WeaponLocatorListManager
{

WeaponLocatorListData* EventUILocators();

} // namespace WeaponLocatorListManager

// Marks on the objects from which an author took a place of a list. They do nothing in the game.

class RectTransformDataExtractor : public engine::Component
{
    ENGINE_TYPE(RectTransformDataExtractor, engine::Component)

public:
    engine::Ref<RectTransformListData> m_locatorList;
    std::string ID;
};

class LocatorDataExtractor : public engine::Component
{
    ENGINE_TYPE(LocatorDataExtractor, engine::Component)

public:
    engine::Ref<WeaponLocatorListData> m_locatorList;
    std::string ID;
    bool EvaluateChildren = false;
};
