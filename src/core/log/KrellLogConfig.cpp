/*
 * Builds, copies and describes the settings of one category, and holds the table behind the named
 * colours.
 */
#include "core/log/KrellLogConfig.h"

#include "engine/types/TypeBuilder.h"

namespace Brenzo::Core::Logging
{

KrellLogConfig::KrellLogConfig(std::string categoryName, bool includeTimestamp, LogLevel logLevel,
                               engine::Colour colour, bool placeHolder)
    : m_categoryName(std::move(categoryName)), m_includeTimestamp(includeTimestamp), m_enabledLogLevels(logLevel),
      m_color(colour), m_placeHolder(placeHolder)
{}

const engine::Colour& KrellLogConfig::ColourOf(ColourEnum colour)
{
    // Indexed by the enum's value, so the rows must stay in the order of ColourEnum: Red is 6 and
    // reads {1, 0, 0}. A new colour needs its row at the same place.
    static constexpr engine::Colour Colours[] = {{0, 0, 0}, {0, 0, 1},          {0, 1, 1},
                                                 {0, 1, 0}, {0.5f, 0.5f, 0.5f}, {1, 0, 1},
                                                 {1, 0, 0}, {1, 1, 1},          {1, 0.9215686f, 0.0156863f}};
    return Colours[static_cast<size_t>(colour)];
}

std::unique_ptr<ILogConfig> KrellLogConfig::Clone() const
{
    // Passes the levels in effect, not the stored ones, because the constructor takes no mute
    // flag: a muted NoVerbose is copied as None.
    return std::make_unique<KrellLogConfig>(m_categoryName, m_includeTimestamp, EnabledLogLevels(), m_color,
                                            m_placeHolder);
}

void KrellLogConfig::Describe(engine::TypeBuilder<KrellLogConfig>& type)
{
    type.Field("m_categoryName", &KrellLogConfig::m_categoryName)
        .Field("m_muteLogs", &KrellLogConfig::m_muteLogs)
        .Field("m_includeTimestamp", &KrellLogConfig::m_includeTimestamp)
        .Field("m_enabledLogLevels", &KrellLogConfig::m_enabledLogLevels)
        .Field("m_color", &KrellLogConfig::m_color)
        .Field("m_placeHolder", &KrellLogConfig::m_placeHolder);
}

} // namespace Brenzo::Core::Logging
