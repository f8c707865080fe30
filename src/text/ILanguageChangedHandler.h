#pragma once

/// Wants to know when the player reads another language.
class ILanguageChangedHandler
{
public:
    virtual ~ILanguageChangedHandler() = default;
    virtual void OnLanguageChanged() = 0;
};
