#pragma once

#include "engine/objects/Component.h"
#include "text/ILanguageChangedHandler.h"

/// Gives each language the fonts that are meant for it: those named "arabic_android", else "arabic", else the usual
/// ones.
class LanguageGlobalFontSwitcher final : public engine::Component, public ILanguageChangedHandler
{
    ENGINE_TYPE_PLAIN(LanguageGlobalFontSwitcher, engine::Component)

public:
    void OnLanguageChanged() override;

protected:
    void OnCreate() override;
    void OnStart() override { OnLanguageChanged(); }
    void OnDestroy() override;
};
