#pragma once

#include <cstdio>
#include <string>
#include <string_view>

/// A figure's limit, which it may not exceed or, for speeds, not fall short of.
struct Limit
{
    enum class Side
    {
        AtMost,
        AtLeast
    };
    Limit(double limit, Side limitSide = Side::AtMost) : figure(limit), side(limitSide) {}

    double figure;
    Side side;
};

inline Limit AtLeast(double figure)
{
    return {figure, Limit::Side::AtLeast};
}

inline std::string ThreeDigits(double figure)
{
    char text[32];
    std::snprintf(text, sizeof text, figure < 100 ? "%.3g" : "%.0f", figure);
    return text;
}

/// Tells a figure that has a limit. The script bench/targets gathers such lines from all benchmarks into one table.
inline void TellTarget(const std::string& what, double figure, Limit limit, const std::string& unit)
{
    const bool isMost = limit.side == Limit::Side::AtMost;
    const bool isMet = isMost ? figure <= limit.figure : figure >= limit.figure;
    std::printf("target|%s|%s %s|at %s %s %s|%s\n", what.c_str(), ThreeDigits(figure).c_str(), unit.c_str(),
                isMost ? "most" : "least", ThreeDigits(limit.figure).c_str(), unit.c_str(), isMet ? "met" : "MISSED");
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
    void Tell(const std::string& what, double limit, const std::string& unit) const
    {
        if (!m_whose.empty())
            TellTarget(what + " (" + m_whose + ")", m_figure, limit, unit);
    }

private:
    std::string m_whose;
    double m_figure = 0;
};
