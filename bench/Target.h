#pragma once

#include <cstdio>
#include <string>
#include <string_view>

/// Tells a figure that has a limit. The script bench/targets gathers such lines from all benchmarks into one table.
inline void TellTarget(std::string_view what, double figure, double limit, std::string_view unit)
{
    std::printf("target|%.*s|%.4g %.*s|%.4g %.*s|%s\n", static_cast<int>(what.size()), what.data(), figure,
                static_cast<int>(unit.size()), unit.data(), limit, static_cast<int>(unit.size()), unit.data(),
                figure <= limit ? "met" : "MISSED");
    std::fflush(stdout);
}

/// The highest of several figures, and whose it is.
class Worst
{
public:
    void Add(std::string_view whose, double figure)
    {
        if (m_whose.empty() || figure > m_figure)
        {
            m_whose = whose;
            m_figure = figure;
        }
    }
    void Tell(const std::string& what, double limit, std::string_view unit) const
    {
        if (!m_whose.empty())
            TellTarget(what + " (" + m_whose + ")", m_figure, limit, unit);
    }

private:
    std::string m_whose;
    double m_figure = 0;
};
