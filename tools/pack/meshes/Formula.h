#pragma once

#include "engine/maths/Vector.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace pack
{

/// Deterministic numbers for a part of a model: the same file gives the same model on every machine.
class Dice
{
public:
    explicit Dice(uint64_t seed) : m_state(seed) {}
    double Between(double low, double high);
    /// Dice for a part below this one; changes elsewhere in the file leave them alone.
    static uint64_t SeedBelow(uint64_t seed, uint64_t index);

private:
    uint64_t m_state;
};

/// What formulas work with: a number, or a colour in linear light.
using Value = std::variant<double, engine::Vector3>;

/// Names that formulas know: values given in a file, counters of repeats, formulas with parameters.
class Scope
{
public:
    struct Function
    {
        std::vector<std::string> parameters;
        std::string text;
    };

    explicit Scope(Dice& dice, const Scope* outer = nullptr) : m_dice(&dice), m_outer(outer) {}

    void Set(const std::string& name, const Value& value) { m_values[name] = value; }
    void SetFunction(const std::string& name, Function function) { m_functions[name] = std::move(function); }
    const Value* Find(std::string_view name) const;
    const Function* FindFunction(std::string_view name) const;
    Dice& Random() const { return *m_dice; }

private:
    Dice* m_dice;
    const Scope* m_outer;
    std::map<std::string, Value, std::less<>> m_values;
    std::map<std::string, Function, std::less<>> m_functions;
};

/// Works a formula out: numbers, "#rrggbb", names, + − * / %, < > =, brackets, and the functions listed in
/// docs/content.md. Angles are in degrees. Throws base::FormatError.
Value Evaluate(std::string_view text, const Scope& scope);

/// Smooth noise from 0 to 1 that spreads evenly, so that formulas can cut it at any height.
double EvenNoise(double x, double y);

} // namespace pack
