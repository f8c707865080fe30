#pragma once

#include "engine/objects/Component.h"

#include <string>

/// A node of the map that opens a web page which tells the story so far.
class StoryRecapNode : public engine::Component
{
    ENGINE_TYPE(StoryRecapNode, engine::Component)

public:
    void OnButtonClicked();

private:
    std::string m_address;
    std::string m_chineseAddress; // for devices set to China
};
