#pragma once

#include "core/config/SystemLanguageHeaderMappings.h"
#include "engine/maths/Colour.h"

#include <string>
#include <vector>

/// Reads the lines of the credits, with the look of each, from a text of the built-in resources:
///
///     <credits_text_data_entries>
///         <entry>
///             <text_string>Cold Mile</text_string> <font_name>Main</font_name> <font_size>48</font_size>
///             <colour>1,1,1,1</colour> <spacing_prefix_hd>0</spacing_prefix_hd>
///             <spacing_suffix_hd>24</spacing_suffix_hd> <icon_pre_fix_name></icon_pre_fix_name>
///             <tags>GOOGLE_PLAY</tags>
///         </entry>
///     </credits_text_data_entries>
///
/// An entry with tags is only for the shops that they name.
class TextDataLoader
{
public:
    using SystemLanguage = Brenzo::Core::SystemLanguage;

    struct TextEntry
    {
        std::string m_textString;
        std::string m_fontName;
        int m_fontSize = 0;
        engine::Colour m_colour;
        std::string m_iconPrefixName;
        float m_spacingPrefix = 0.0f; // before the line
        float m_spacingSuffix = 0.0f; // after it
    };

    /// In the player's language if there is a translation into it, else in English.
    TextDataLoader(std::string fileNamePrefix, std::string fileName, bool translated);

    void SetLanguage(SystemLanguage language);
    std::string GetTextDataFileName(SystemLanguage language) const;

    std::vector<TextEntry> TextEntries;

private:
    void LoadTextData(const std::string& path);

    std::string m_fileNamePrefix;
    std::string m_fileName;
};
