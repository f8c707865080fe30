#pragma once

#include "text/SmartText.h"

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

    std::vector<engine::Ref<SmartText>> m_textNodes;
};

} // namespace Utils
