#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <string_view>

/// Shows what is said in a cutscene; on an object it lets clips do that.
class SubtitleSetter : public engine::Component
{
    ENGINE_TYPE(SubtitleSetter, engine::Component)

public:
    /// A line in the player's language, behind the name of whoever says it. Without a key there is none.
    static void Show(std::string_view key);

    void SetSubtitles(std::string subtitleKey) { Show(subtitleKey); }
};
