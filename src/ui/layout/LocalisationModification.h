#pragma once

#include "core/application/PlatformUtility.h"
#include "engine/events/Binding.h"
#include "engine/objects/Component.h"

#include <string>
#include <vector>

/// Changes a layout for the player's language, each time it is shown.
class LocalisationModification : public engine::Component
{
    ENGINE_TYPE(LocalisationModification, engine::Component)

public:
    struct LanguageDefintion
    {
        ENGINE_RECORD(LanguageDefintion)

        std::string ID; // "german"
        Brenzo::Core::PlatformUtility::Platform Platform = Brenzo::Core::PlatformUtility::Platform::Everything;
        engine::BindingList Modifications;
    };

protected:
    void OnEnable() override;

private:
    engine::BindingList m_default; // for all other languages
    std::vector<LanguageDefintion> m_languageModifications;
};
