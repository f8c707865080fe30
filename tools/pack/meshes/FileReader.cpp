/*
 * Loads the JSON files of a model and fills a Scope from their "values" and "formulas". Values are
 * worked out at once, in the order of the file, while formulas are stored as text and only read
 * when something calls them. A mistake inside a formula therefore shows up at its first call.
 */
#include "pack/meshes/FileReader.h"

#include <filesystem>
#include <utility>

namespace pack
{

// Files are remembered under the exact path, so two spellings of one path would load it twice;
// RelativePath gives normalised ones. The returned reference stays valid while more files are
// loaded, because a std::map does not move its elements.
const Json& FileReader::Load(const std::string& path, const std::string& place)
{
    if (const auto found = m_files.find(path); found != m_files.end())
        return found->second;
    Json json;
    try
    {
        constexpr bool Throws = true;
        constexpr bool IgnoresComments = true;
        json = Json::parse(m_read(path), nullptr, Throws, IgnoresComments);
    }
    catch (const Json::exception& error)
    {
        Fail(path, error.what());
    }
    catch (const std::exception& error)
    {
        Fail(place, error.what());
    }
    if (!json.is_object())
        Fail(path, "an object {…} belongs here");
    m_paths.push_back(path);
    return m_files.emplace(path, std::move(json)).first->second;
}

// For the file "models/ship/a.json" the name "../b.json" gives "models/b.json". An absolute name
// replaces the folder.
std::string RelativePath(const std::string& file, const std::string& name)
{
    return (std::filesystem::path(file).parent_path() / name).lexically_normal().generic_string();
}

void ReadValues(const Json* values, const std::string& place, Scope& scope, const Scope& caller, const Json* with,
                const std::string& withPlace)
{
    if (with && !with->is_object())
        Fail(withPlace, "an object {…} belongs here");
    // Catches misspelt names: only values that the file itself declares can be replaced.
    if (with)
        for (const auto& [name, value] : with->items())
            if (!values || !values->contains(name))
                Fail(withPlace, "the file has no value \"" + name + "\"");
    if (!values)
        return;
    if (!values->is_object())
        Fail(place, "an object {…} belongs here");
    // Passed values are worked out with the names of the caller, defaults with those of this file,
    // so a default may use values above it. With "w": 2 and "h": "w * 2", passing 3 for w makes h
    // 6.
    for (const auto& [name, value] : values->items())
    {
        if (with && with->contains(name))
            scope.Set(name, ReadValue((*with)[name], caller, withPlace + "." + name));
        else
            scope.Set(name, ReadValue(value, scope, place + "." + name));
    }
}

void ReadFormulas(const Json* formulas, const std::string& place, Scope& scope)
{
    if (!formulas)
        return;
    if (!formulas->is_object())
        Fail(place, "an object {…} belongs here");
    for (const auto& [head, text] : formulas->items())
    {
        // In "height(x, z)" the bracket is at 6, and the loop below reads "x, z)" from 7 on.
        const size_t open = head.find('(');
        if (open == std::string::npos || !head.ends_with(')') || !text.is_string())
            Fail(place, "formulas look like \"height(x, z)\": \"x * z\"");
        Scope::Function function;
        function.text = text.get<std::string>();
        std::string parameter;
        for (const char c : head.substr(open + 1))
        {
            // The closing bracket ends a parameter just as a comma does, so the last one needs no
            // step of its own.
            if (c == ',' || c == ')')
                function.parameters.push_back(std::exchange(parameter, {}));
            else if (c != ' ')
                parameter += c;
        }
        scope.SetFunction(head.substr(0, open), std::move(function));
    }
}

} // namespace pack
