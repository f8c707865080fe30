#pragma once

#include "engine/objects/Component.h"

#include <string>

class SmartText;

/// Says something over the run, which goes on.
class InGameMessagePopup : public engine::Component
{
    ENGINE_TYPE(InGameMessagePopup, engine::Component)

public:
    void LaunchPopup(const std::string& message);
    void ClosePopup();

private:
    engine::Ref<SmartText> m_text;
};
