#pragma once

#include "engine/objects/Component.h"

#include <string>

/// Lets the clips of a cutscene show what is said.
class SubtitleSetter : public engine::Component
{
    ENGINE_TYPE(SubtitleSetter, engine::Component)

public:
    /// An empty key hides the line.
    void SetSubtitles(std::string subtitleKey);
};
