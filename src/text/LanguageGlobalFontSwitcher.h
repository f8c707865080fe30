#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Gives every language fonts that have its letters. One font serves all yet.
STAND_IN class LanguageGlobalFontSwitcher : public engine::Component
{
    ENGINE_TYPE_PLAIN(LanguageGlobalFontSwitcher, engine::Component)
};
