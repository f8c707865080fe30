#pragma once

#include "ui/UIPopup.h"

#include <string>

namespace engine
{
class TextLabel;
}

/// A text for another that a developer wants to see in its place.
class DebugTextOverride : public UIPopup
{
    ENGINE_TYPE(DebugTextOverride, UIPopup)

    engine::Ref<engine::TextLabel> m_label;
    std::string m_text;
};
