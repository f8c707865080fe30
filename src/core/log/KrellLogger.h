#pragma once

#include "core/log/KrellLogConfig.h"
#include "core/log/TLogger.h"

namespace Brenzo::Core::Logging
{

/// Writes a category to the engine's log: "[Online]<09:41:07.250> Connected".
class KrellLogger : public TLogger<KrellLogConfig>
{
public:
    /// Lines in the colour of their category, for consoles that understand the tags. Takes effect for loggers that are
    /// configured afterwards.
    static void ShowColours(bool show) { s_showColours = show; }

    void Initialize(std::shared_ptr<const ILogConfig> config) override;
    bool IsPlaceHolder() const override { return m_config->PlaceHolder(); }
    void Log(LogLevel level, std::string_view message) override;
    void Log(LogLevel level, std::string_view format, std::span<const base::FormatArgument> arguments) override;

private:
    void AppendPrefix(std::string& line) const;
    void AppendSuffix(std::string& line) const;
    static void Output(LogLevel level, std::string_view compiledMessage);

    static inline bool s_showColours = false;

    std::string m_colorString;
    bool m_shouldColourize = false;
};

} // namespace Brenzo::Core::Logging
