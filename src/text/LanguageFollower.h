#pragma once

#include "engine/objects/Component.h"
#include "text/ILanguageChangedHandler.h"

/// Base of a component that looks different from language to language. While switched off it misses changes, and
/// catches up when it is switched on.
class LanguageFollower : public engine::Component, public ILanguageChangedHandler
{
    ENGINE_TYPE_PLAIN(LanguageFollower, engine::Component)

protected:
    LanguageFollower() = default;
    void OnEnable() override;
    void OnDisable() override;
};
