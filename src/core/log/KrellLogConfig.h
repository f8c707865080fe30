#pragma once

#include "core/log/ILogger.h"
#include "engine/maths/Colour.h"
#include "engine/types/Type.h"

namespace Brenzo::Core::Logging
{

/// The colours that code names; designers pick any.
enum class ColourEnum : int32_t
{
    Black,
    Blue,
    Cyan,
    Green,
    Grey,
    Magenta,
    Red,
    White,
    Yellow,
};

/// How a category is written to the engine's log.
class KrellLogConfig : public ILogConfig
{
    ENGINE_RECORD(KrellLogConfig)

public:
    KrellLogConfig() = default;
    KrellLogConfig(std::string categoryName, bool includeTimestamp, LogLevel logLevel, engine::Colour colour,
                   bool placeHolder);

    const std::string& CategoryName() const override { return m_categoryName; }
    LogLevel EnabledLogLevels() const override { return m_muteLogs ? LogLevel::None : m_enabledLogLevels; }
    bool PlaceHolder() const override { return m_placeHolder; }
    /// The copy of a muted one has no levels, and is not muted.
    std::unique_ptr<ILogConfig> Clone() const override;
    /// From now on the next one that is configured for the category takes its place.
    void GiveWay() { m_placeHolder = true; }

    bool MuteLogs() const { return m_muteLogs; }
    bool IncludeTimestamp() const { return m_includeTimestamp; }
    const engine::Colour& RenderColor() const { return m_color; }
    static const engine::Colour& ColourOf(ColourEnum colour);

private:
    std::string m_categoryName;
    bool m_muteLogs = false;
    bool m_includeTimestamp = true;
    LogLevel m_enabledLogLevels = LogLevel::NoVerbose;
    engine::Colour m_color;
    bool m_placeHolder = false;
};

} // namespace Brenzo::Core::Logging
