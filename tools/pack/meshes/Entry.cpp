/*
 * Reads typed values out of the JSON of a model and reports whatever does not fit as a FormatError
 * that begins with its place. The getters of Entry fetch their keys through Find, which notes each
 * key, so that CheckNothingLeft can name those nobody asked for. The free functions build on each
 * other: ReadVector uses ReadNumbers, that uses ReadNumber, and that uses ReadValue, where
 * formulas are worked out.
 */
#include "pack/meshes/Entry.h"

#include "base/Errors.h"

namespace pack
{

using engine::Vector3;

// Declared noreturn, so functions with a result may end in a call of it.
void Fail(const std::string& place, const std::string& message)
{
    throw base::FormatError(place + ": " + message);
}

// Keeps references to the object and the scope, so both must outlive the entry.
Entry::Entry(const Json& object, const Scope& scope, std::string place)
    : m_object(object), m_scope(scope), m_place(std::move(place))
{
    if (!object.is_object())
        Fail(m_place, "an object {…} belongs here");
}

// Notes the key even when it is missing. A key whose value is JSON null counts as present, and the
// getters then refuse it.
const Json* Entry::Find(const char* key)
{
    m_read.insert(key);
    const auto found = m_object.find(key);
    return found == m_object.end() ? nullptr : &*found;
}

double Entry::Number(const char* key, double otherwise)
{
    const Json* json = Find(key);
    return json ? ReadNumber(*json, m_scope, Place(key)) : otherwise;
}

bool Entry::Flag(const char* key, bool otherwise)
{
    const Json* json = Find(key);
    if (!json)
        return otherwise;
    // Besides true and false a formula will do, and any result but 0 means true: "3 > 2" gives 1
    // and so true.
    return json->is_boolean() ? json->get<bool>() : ReadNumber(*json, m_scope, Place(key)) != 0;
}

// The text is taken as it stands and not worked out as a formula.
std::string Entry::Text(const char* key, const std::string& otherwise)
{
    const Json* json = Find(key);
    if (!json)
        return otherwise;
    if (!json->is_string())
        Fail(Place(key), "a text belongs here");
    return json->get<std::string>();
}

Vector3 Entry::Vector(const char* key, const Vector3& otherwise)
{
    const Json* json = Find(key);
    return json ? ReadVector(*json, m_scope, Place(key)) : otherwise;
}

// A missing key gives an empty list, a single colour a list of one.
std::vector<Vector3> Entry::Colours(const char* key)
{
    std::vector<Vector3> colours;
    const Json* json = Find(key);
    if (json && json->is_array())
        for (const Json& colour : *json)
            colours.push_back(ReadColour(colour, m_scope, Place(key)));
    else if (json)
        colours.push_back(ReadColour(*json, m_scope, Place(key)));
    return colours;
}

// Belongs after the last getter, or keys still to be read would be reported. Asking with Has does
// not count as reading.
void Entry::CheckNothingLeft() const
{
    for (const auto& [key, value] : m_object.items())
        if (!m_read.contains(key))
            Fail(m_place, "unknown key \"" + key + "\"");
}

Value ReadValue(const Json& json, const Scope& scope, const std::string& place)
{
    if (json.is_number())
        return json.get<double>();
    // Formulas know no truth values, so these become the numbers that comparisons give too.
    if (json.is_boolean())
        return json.get<bool>() ? 1.0 : 0.0;
    if (!json.is_string())
        Fail(place, "a number or a formula belongs here");
    try
    {
        return Evaluate(json.get_ref<const std::string&>(), scope);
    }
    catch (const base::FormatError& error)
    {
        // The evaluator knows only the text of the formula; the place is added here.
        Fail(place, error.what());
    }
}

double ReadNumber(const Json& json, const Scope& scope, const std::string& place)
{
    const Value value = ReadValue(json, scope, place);
    // Infinity and NaN are refused as well, for instance the result of "1 / 0".
    if (const double* number = std::get_if<double>(&value); number && std::isfinite(*number))
        return *number;
    Fail(place, "a number belongs here");
}

Vector3 ReadColour(const Json& json, const Scope& scope, const std::string& place)
{
    const Value value = ReadValue(json, scope, place);
    if (const Vector3* colour = std::get_if<Vector3>(&value))
        return *colour;
    Fail(place, "a colour such as \"#4a545b\" belongs here");
}

std::vector<float> ReadNumbers(const Json& json, const Scope& scope, const std::string& place, size_t fewest,
                               size_t most)
{
    // Both limits are included. When they are equal, the message names one number instead of a
    // range.
    if (!json.is_array() || json.size() < fewest || json.size() > most)
    {
        const std::string count = std::to_string(fewest) + (most > fewest ? " to " + std::to_string(most) : "");
        Fail(place, "a list of " + count + " numbers belongs here");
    }
    std::vector<float> numbers;
    for (const Json& number : json)
        numbers.push_back(static_cast<float>(ReadNumber(number, scope, place)));
    return numbers;
}

Vector3 ReadVector(const Json& json, const Scope& scope, const std::string& place)
{
    // Asking for exactly three makes sure that the indexes below exist.
    const std::vector<float> numbers = ReadNumbers(json, scope, place, 3, 3);
    return {numbers[0], numbers[1], numbers[2]};
}

} // namespace pack
