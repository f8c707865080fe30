#pragma once

#include "engine/objects/Component.h"
#include "text/ILanguageChangedHandler.h"

#include <string>
#include <vector>

/// Shows its object only in some languages. It listens on while the object is off, to bring it back.
class ShowForSpecificLanguage final : public engine::Component, public ILanguageChangedHandler
{
    ENGINE_TYPE(ShowForSpecificLanguage, engine::Component)

public:
    void OnLanguageChanged() override;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    std::vector<std::string> m_whichLanguages; // see Localisation::LanguageOrder
};
