#pragma once

#include "engine/maths/Vector.h"
#include "pack/meshes/Formula.h"

#include <nlohmann/json.hpp>

#include <set>
#include <string>
#include <vector>

namespace pack
{

using Json = nlohmann::ordered_json;

/// Throws base::FormatError.
[[noreturn]] void Fail(const std::string& place, const std::string& message);

/// One JSON object of a model file, read key by key. Numbers and colours may be formulas. What nobody asked for in the
/// end is a spelling mistake.
class Entry
{
public:
    Entry(const Json& object, const Scope& scope, std::string place);

    const std::string& Place() const { return m_place; }
    std::string Place(const std::string& key) const { return m_place + "." + key; }
    const Scope& Names() const { return m_scope; }

    bool Has(const char* key) const { return m_object.contains(key); }
    /// Null when the key is missing.
    const Json* Find(const char* key);

    double Number(const char* key, double otherwise);
    bool Flag(const char* key, bool otherwise);
    std::string Text(const char* key, const std::string& otherwise = {});
    engine::Vector3 Vector(const char* key, const engine::Vector3& otherwise = {});
    /// One colour, or a list of them.
    std::vector<engine::Vector3> Colours(const char* key);
    void CheckNothingLeft() const;

private:
    const Json& m_object;
    const Scope& m_scope;
    std::string m_place;
    std::set<std::string, std::less<>> m_read;
};

Value ReadValue(const Json& json, const Scope& scope, const std::string& place);
double ReadNumber(const Json& json, const Scope& scope, const std::string& place);
engine::Vector3 ReadColour(const Json& json, const Scope& scope, const std::string& place);
/// Between `fewest` and `most` numbers.
std::vector<float> ReadNumbers(const Json& json, const Scope& scope, const std::string& place, size_t fewest,
                               size_t most);
engine::Vector3 ReadVector(const Json& json, const Scope& scope, const std::string& place);

} // namespace pack
