/*
 * Works out formulas by recursive descent, without building a tree. Evaluate starts a Reader,
 * whose methods call each other from the loosest binding to the tightest: Comparison, Sum,
 * Product, Factor, Single. Names are looked up through a chain of scopes, and calling a formula
 * from the file starts another Reader on its text with a scope of its own. Random numbers come
 * from the one Dice that these scopes share, so the order in which parts are worked out decides
 * which numbers they get.
 */
#include "pack/meshes/Formula.h"

#include "base/Errors.h"
#include "base/Math.h"
#include "base/Text.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Numbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <functional>

namespace pack
{

using base::FormatError;
using engine::Vector3;

// Moves the state on, then makes a share from 0 up to but not including 1 out of its upper 53
// bits, as many as a double holds exactly. A state of 2^63 gives 2^52 / 2^53 = 0.5, so Between(2,
// 6) returns 4.
double Dice::Between(double low, double high)
{
    m_state = SeedBelow(m_state, 1);
    return low + (high - low) * static_cast<double>(m_state >> 11) / static_cast<double>(1ull << 53);
}

// Depends on nothing but its arguments, and unsigned overflow simply wraps around. EvenNoise and
// Between both rest on it, so changing a constant or a shift changes every random number and all
// noise.
uint64_t Dice::SeedBelow(uint64_t seed, uint64_t index)
{
    uint64_t z = seed + (index + 1) * 0x9E3779B97F4A7C15ull;
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9ull;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EBull;
    return z ^ (z >> 31);
}

// The nearest scope wins, so a parameter hides a value of the same name further out. Null when no
// scope in the chain has the name.
const Value* Scope::Find(std::string_view name) const
{
    if (const auto found = m_values.find(name); found != m_values.end())
        return &found->second;
    return m_outer ? m_outer->Find(name) : nullptr;
}

const Scope::Function* Scope::FindFunction(std::string_view name) const
{
    if (const auto found = m_functions.find(name); found != m_functions.end())
        return &found->second;
    return m_outer ? m_outer->FindFunction(name) : nullptr;
}

// Each whole-numbered point has a fixed random height, and between them the four corners of the
// cell are blended, first along x and then along y.
double EvenNoise(double x, double y)
{
    const auto corner = [](double cellX, double cellY) {
        // The way through int64_t is needed for negative cells: turning a negative double straight
        // into an unsigned number is undefined.
        const uint64_t seed = Dice::SeedBelow(static_cast<uint64_t>(static_cast<int64_t>(cellX)),
                                              static_cast<uint64_t>(static_cast<int64_t>(cellY)));
        return static_cast<double>(seed >> 11) / static_cast<double>(1ull << 53);
    };
    const double left = std::floor(x);
    const double bottom = std::floor(y);
    const double dx = x - left;
    const double dy = y - bottom;
    // Eases the blend so that its slope is zero at the borders of a cell and neighbouring cells
    // join without a crease. A quarter of the way gives 0.0625 * 2.5 = 0.15625.
    const double u = dx * dx * (3 - 2 * dx);
    const double v = dy * dy * (3 - 2 * dy);
    const double below = corner(left, bottom) * (1 - u) + corner(left + 1, bottom) * u;
    const double above = corner(left, bottom + 1) * (1 - u) + corner(left + 1, bottom + 1) * u;
    return below * (1 - v) + above * v;
}

namespace
{

double Number(const Value& value)
{
    if (const double* number = std::get_if<double>(&value))
        return *number;
    throw FormatError("a colour stands where a number belongs");
}

Vector3 ColourOf(const Value& value)
{
    if (const Vector3* colour = std::get_if<Vector3>(&value))
        return *colour;
    throw FormatError("a number stands where a colour belongs");
}

// Both ends must be of the same kind, or Number or ColourOf throws. The share is not limited:
// mixing 2 and 4 by 1.5 gives 5.
Value Mix(const Value& a, const Value& b, double t)
{
    if (std::holds_alternative<Vector3>(a))
        return LerpUnclamped(ColourOf(a), ColourOf(b), static_cast<float>(t));
    return Number(a) + (Number(b) - Number(a)) * t;
}

Value Times(const Value& a, const Value& b)
{
    if (const Vector3* colour = std::get_if<Vector3>(&a))
        return *colour * static_cast<float>(Number(b));
    // Turns the pair round so that the colour comes first. Two colours never get here: the branch
    // above then throws in Number.
    if (std::holds_alternative<Vector3>(b))
        return Times(b, a);
    return Number(a) * Number(b);
}

// Takes the sign of b, unlike std::fmod: -1 and 4 give -1 + 1 * 4 = 3. Patterns thus repeat evenly
// across zero.
double Modulo(double a, double b)
{
    return a - std::floor(a / b) * b;
}

double Radians(double degrees)
{
    return degrees * (3.14159265358979323846 / 180);
}

// With `from` above `to` the curve falls: from 4 to 0, x = 1 gives t = 0.75 and a result of
// 0.84375.
double SmoothBetween(double from, double to, double x)
{
    const double t = std::clamp((x - from) / (to - from), 0.0, 1.0);
    return t * t * (3 - 2 * t);
}

using Arguments = std::vector<Value>;

struct BuiltIn
{
    std::string_view name;
    // Call checks this count before `work` runs, so the functions index their arguments without a
    // check.
    size_t parameters;
    // The scope is there for "random", which needs its dice.
    Value (*work)(const Arguments&, const Scope&);
};

constexpr auto N = [](const Arguments& a, size_t i) { return Number(a[i]); };

// Arguments are worked out before the function runs, so "if" evaluates both of its branches. A
// "random" in the branch not chosen still moves the dice on, and "if" cannot end a formula that
// calls itself.
const BuiltIn BuiltIns[] = {
    {"abs", 1, [](const Arguments& a, const Scope&) -> Value { return std::abs(N(a, 0)); }},
    {"cos", 1,
     [](const Arguments& a, const Scope&) -> Value { return double(base::Cos(static_cast<float>(Radians(N(a, 0))))); }},
    {"floor", 1, [](const Arguments& a, const Scope&) -> Value { return std::floor(N(a, 0)); }},
    {"if", 3, [](const Arguments& a, const Scope&) -> Value { return N(a, 0) != 0 ? a[1] : a[2]; }},
    {"max", 2, [](const Arguments& a, const Scope&) -> Value { return std::max(N(a, 0), N(a, 1)); }},
    {"min", 2, [](const Arguments& a, const Scope&) -> Value { return std::min(N(a, 0), N(a, 1)); }},
    {"mix", 3, [](const Arguments& a, const Scope&) -> Value { return Mix(a[0], a[1], N(a, 2)); }},
    {"noise", 2, [](const Arguments& a, const Scope&) -> Value { return EvenNoise(N(a, 0), N(a, 1)); }},
    {"random", 2, [](const Arguments& a, const Scope& s) -> Value { return s.Random().Between(N(a, 0), N(a, 1)); }},
    {"sin", 1,
     [](const Arguments& a, const Scope&) -> Value { return double(base::Sin(static_cast<float>(Radians(N(a, 0))))); }},
    {"smooth", 3, [](const Arguments& a, const Scope&) -> Value { return SmoothBetween(N(a, 0), N(a, 1), N(a, 2)); }},
    {"sqrt", 1, [](const Arguments& a, const Scope&) -> Value { return std::sqrt(std::max(0.0, N(a, 0))); }},
    {"wave", 1,
     [](const Arguments& a, const Scope&) -> Value {
         // Whole turns are taken off while the number is still a double, as a large angle would
         // lose precision as a float. wave(2.25) becomes a quarter turn, 90 degrees, and gives
         // about 1.
         return double(base::Sin(static_cast<float>(Radians(360 * Modulo(N(a, 0), 1)))));
     }},
};

/// Reads and works out in one go; formulas are short and each is used a few thousand times at most.
class Reader
{
public:
    // Keeps only a view of the text and a reference to the scope, so both must outlive the reader.
    Reader(std::string_view text, const Scope& scope, int depth) : m_text(text), m_scope(scope), m_depth(depth) {}

    Value All()
    {
        const Value result = Comparison();
        // Without this check "2 3" would pass as 2.
        if (Peek() != '\0')
            throw FormatError("nothing may follow here: " + std::string(m_text.substr(m_at)));
        return result;
    }

private:
    // Counts calls inside calls, whichever formulas they are. Evaluate starts at 0, so sixteen may
    // nest and the next one is refused.
    static constexpr int DeepestCall = 16;

    // Skips spaces, but no other white space, and returns '\0' at the end of the text.
    char Peek()
    {
        while (m_at < m_text.size() && m_text[m_at] == ' ')
            ++m_at;
        return m_at < m_text.size() ? m_text[m_at] : '\0';
    }

    // Moves on only when the character fits, so callers can try one operator after another.
    bool Take(char c)
    {
        if (Peek() != c)
            return false;
        ++m_at;
        return true;
    }

    void Expect(char c)
    {
        if (!Take(c))
            throw FormatError(std::string("'") + c + "' is missing in: " + std::string(m_text));
    }

    // Takes one comparison at most: in "1 < 2 < 3" the second sign is left over and All refuses
    // it. Brackets allow more.
    Value Comparison()
    {
        const Value left = Sum();
        if (Take('<'))
            return Number(left) < Number(Sum()) ? 1.0 : 0.0;
        if (Take('>'))
            return Number(left) > Number(Sum()) ? 1.0 : 0.0;
        if (Take('='))
            return Number(left) == Number(Sum()) ? 1.0 : 0.0;
        return left;
    }

    // The loop works from left to right, so 7 - 2 - 1 is 4. A colour on its own passes through,
    // but adding to one throws.
    Value Sum()
    {
        Value result = Product();
        for (;;)
        {
            if (Take('+'))
                result = Number(result) + Number(Product());
            else if (Take('-'))
                result = Number(result) - Number(Product());
            else
                return result;
        }
    }

    Value Product()
    {
        Value result = Factor();
        for (;;)
        {
            if (Take('*'))
                result = Times(result, Factor());
            else if (Take('/'))
                result = Times(result, 1 / Number(Factor()));
            else if (Take('%'))
                result = Modulo(Number(result), Number(Factor()));
            else
                return result;
        }
    }

    Value Factor()
    {
        // All recursion within one text passes through here: brackets, minus signs and arguments.
        // The limit keeps a long row of them from using up the stack.
        if (++m_nesting > 200)
            throw FormatError("too deeply nested");
        const Value result = Single();
        --m_nesting;
        return result;
    }

    Value Single()
    {
        // Also skips the spaces, which HexColour, Digits and Named rely on, since they read
        // directly from m_at.
        const char c = Peek();
        if (Take('-'))
            return -Number(Factor());
        if (Take('('))
        {
            const Value result = Comparison();
            Expect(')');
            return result;
        }
        if (c == '#')
            return HexColour();
        if (base::IsDigit(c) || c == '.')
            return Digits();
        return Named();
    }

    Value Digits()
    {
        double number = 0;
        // Needs no terminating zero and ignores the locale. Exponents are accepted, so "2e3" is
        // 2000.
        const auto [end, error] = std::from_chars(m_text.data() + m_at, m_text.data() + m_text.size(), number);
        if (error != std::errc())
            throw FormatError("no number: " + std::string(m_text.substr(m_at)));
        m_at = static_cast<size_t>(end - m_text.data());
        return number;
    }

    Value HexColour()
    {
        engine::Colour colour;
        constexpr size_t Length = 7; // "#rrggbb"
        if (!engine::Colour::TryParseHtml(m_text.substr(m_at, Length), colour))
            throw FormatError("no colour: " + std::string(m_text.substr(m_at)));
        m_at += Length;
        // Colours are written as on a web page, but formulas calculate in linear light.
        colour = colour.Linear();
        return Vector3(colour.r, colour.g, colour.b);
    }

    Value Named()
    {
        const size_t start = m_at;
        while (m_at < m_text.size() && (std::isalnum(static_cast<unsigned char>(m_text[m_at])) || m_text[m_at] == '_'))
            ++m_at;
        const std::string_view name = m_text.substr(start, m_at - start);
        if (name.empty())
            throw FormatError("something is missing in: " + std::string(m_text));
        // A bracket after the name decides that a function is meant, so a value and a function may
        // share a name.
        if (Take('('))
            return Call(name);
        if (const Value* value = m_scope.Find(name))
            return *value;
        throw FormatError("unknown name \"" + std::string(name) + "\"");
    }

    Value Call(std::string_view name)
    {
        // Arguments are worked out from left to right with the names of the caller, before the
        // function is looked up.
        Arguments arguments;
        do
            arguments.push_back(Comparison());
        while (Take(','));
        Expect(')');

        const auto check = [&](size_t wanted) {
            if (arguments.size() != wanted)
                throw FormatError(std::string(name) + " takes " + std::to_string(wanted) + " values");
        };
        // Formulas of the file come first and so can replace a built-in function of the same name.
        if (const Scope::Function* function = m_scope.FindFunction(name))
        {
            check(function->parameters.size());
            if (m_depth >= DeepestCall)
                throw FormatError(std::string(name) + " calls itself");
            // The scope of the caller lies around the new one, so the body of a formula also sees
            // names that are known only where it is called.
            Scope inner(m_scope.Random(), &m_scope);
            for (size_t i = 0; i < arguments.size(); ++i)
                inner.Set(function->parameters[i], arguments[i]);
            return Reader(function->text, inner, m_depth + 1).All();
        }
        for (const BuiltIn& builtIn : BuiltIns)
        {
            if (builtIn.name != name)
                continue;
            check(builtIn.parameters);
            return builtIn.work(arguments, m_scope);
        }
        throw FormatError("unknown function \"" + std::string(name) + "\"");
    }

    std::string_view m_text;
    const Scope& m_scope;
    int m_depth;
    int m_nesting = 0;
    size_t m_at = 0;
};

} // namespace

Value Evaluate(std::string_view text, const Scope& scope)
{
    return Reader(text, scope, 0).All();
}

} // namespace pack
