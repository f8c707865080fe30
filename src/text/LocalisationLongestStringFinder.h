#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <string>
#include <string_view>
#include <vector>

/// For developers: lets every label show the longest translation of its text, to see whether that fits as well.
class LocalisationLongestStringFinder : public engine::Component
{
    ENGINE_TYPE(LocalisationLongestStringFinder, engine::Component)

public:
    static inline bool Toggled = false;
    // For whoever else shows texts: labels follow by themselves.
    static inline engine::Event<> OnShowLongestString;
    static inline engine::Event<> OnHideLongestString;

    /// Reads the texts of all languages, which the display needs; it does so itself at its first use.
    void LoadStringTables();
    void ToggleLongestString();
    /// In all languages that have it; none before the tables were read.
    static std::vector<std::string> GetAllStringsForKey(std::string_view key);
};
