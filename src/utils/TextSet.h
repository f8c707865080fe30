#pragma once

#include "engine/controls/TextLabel.h"

#include <string>
#include <vector>

namespace Utils
{

/// Labels that always show the same text, such as a title and its shadow.
class TextSet
{
    ENGINE_RECORD(TextSet)

public:
    void SetText(const std::string& text);

    std::vector<engine::Ref<engine::TextLabel>> m_textNodes;
};

} // namespace Utils
