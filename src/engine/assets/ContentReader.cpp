/*
 * Turns the text of a reference into an object. FindReference sends texts with "@" to FindInTree,
 * which walks the scene objects from the owner, and all others to FindAsset, which asks the loader
 * for bundle content. Both answer null when nothing fits, and FindReference reports that through
 * Fault, so reading goes on after an error.
 */
#include "engine/assets/ContentReader.h"

#include "engine/assets/AssetBundle.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"

#include <algorithm>
#include <charconv>

namespace engine
{

namespace
{

constexpr int MostFaults = 20; // of one asset; what follows is seldom news

/// Cuts a text in two at a mark; without it the second part is empty.
std::pair<std::string_view, std::string_view> Cut(std::string_view text, char mark)
{
    const size_t at = text.find(mark);
    return at == std::string_view::npos ? std::pair(text, std::string_view())
                                        : std::pair(text.substr(0, at), text.substr(at + 1));
}

SceneObject* FindObject(SceneObject& from, std::string_view path)
{
    if (path.empty())
        return &from;
    if (path.starts_with(".."))
    {
        // Each ".." goes up one parent: "../../Door" calls this again with "../Door" from the
        // parent. After the last one only children are searched, not the objects further up. Going
        // above the root gives null.
        const std::string_view rest = Cut(path, '/').second;
        return from.Parent() ? (rest.empty()             ? from.Parent()
                                : rest.starts_with("..") ? FindObject(*from.Parent(), rest)
                                                         : from.Parent()->FindChild(rest))
                             : nullptr;
    }
    const auto [first, rest] = Cut(path, '/');
    for (SceneObject* above = &from; above; above = above->Parent())
    {
        if (SceneObject* found = above->FindChild(path))
            return found;
        // The nearest object with the first name decides. For "Arm/Hand", an "Arm" without a
        // "Hand" ends the search with null, even if another "Arm" lies higher up.
        if (above->Name() == first)
            return rest.empty() ? above : above->FindChild(rest);
    }
    return nullptr;
}

Object* FindComponent(const SceneObject& object, std::string_view wanted, const ReferenceTarget& target)
{
    const auto [type, number] = Cut(wanted, '#');
    // Stays 1 when there is no number, which means the first of that type.
    int place = 1;
    std::from_chars(number.data(), number.data() + number.size(), place);
    for (Component* component : object.Components())
        if (component->GetType().Name() == type && --place == 0)
            return target.matches(*component) ? component : nullptr;
    return nullptr;
}

} // namespace

Object* FirstMatch(Object& object, const ReferenceTarget& target)
{
    if (target.matches(object))
        return &object;
    // The exact type check is what makes the cast below valid.
    if (object.GetType() == SceneObject::StaticType())
        for (Component* component : static_cast<SceneObject&>(object).Components())
            if (target.matches(*component))
                return component;
    return nullptr;
}

ContentReader::ContentReader(AssetLoader& loader, AssetBundle* bundle, std::string path)
    : m_loader(loader), m_bundle(bundle), m_path(std::move(path))
{}

void ContentReader::CheckKeys(const DataNode& data, std::initializer_list<std::string_view> known)
{
    for (const DataNode::Entry& entry : data.Entries())
        if (std::find(known.begin(), known.end(), entry.key) == known.end())
            Fault(entry.value, "'" + entry.key + "' is unknown here");
}

void ContentReader::Fault(const DataNode& at, std::string_view what)
{
    // Counting goes on past the limit, but the 21st fault and later ones are not logged.
    if (++m_faults > MostFaults)
        return;
    const std::string place = at.Place();
    // A node that knows no place is reported under the asset's path.
    Log::Error((place.empty() ? m_path : place) + ": " + std::string(what));
}

Object* ContentReader::FindReference(const DataNode& reference, const ReferenceTarget& target)
{
    const std::string& text = reference.Text();
    const bool isInTree = text.starts_with('@');
    Object* found = nullptr;
    if (text.empty())
        Fault(reference, "a reference to " + target.typeName + " is needed here");
    else if (!(found = isInTree ? FindInTree(std::string_view(text).substr(1), target) : FindAsset(text, target)))
        Fault(reference, "there is no " + target.typeName + " '" + text + "'");
    return found;
}

Object* ContentReader::FindInTree(std::string_view path, const ReferenceTarget& target) const
{
    const auto [objectPath, component] = Cut(path, ':');
    // Without an owner no "@" reference can be found.
    SceneObject* object = m_owner ? FindObject(*m_owner, objectPath) : nullptr;
    if (!object)
        return nullptr;
    return component.empty() ? FirstMatch(*object, target) : FindComponent(*object, component, target);
}

Object* ContentReader::FindAsset(std::string_view path, const ReferenceTarget& target)
{
    const auto [bundleName, inBundle] = Cut(path, ':');
    // A named bundle is the only one searched; there is no way back to the built-in resources.
    if (!inBundle.empty())
    {
        AssetBundle* bundle = AssetBundle::Find(bundleName);
        return bundle ? m_loader.Find(*bundle, inBundle, target) : nullptr;
    }
    // The own bundle comes first, so its asset hides a built-in one with the same path.
    Object* found = m_bundle ? m_loader.Find(*m_bundle, path, target) : nullptr;
    AssetBundle* resources = found ? nullptr : AssetBundle::Find(AssetBundle::BuiltIn);
    // The built-in bundle is not searched twice when it is the own one.
    return resources && resources != m_bundle ? m_loader.Find(*resources, path, target) : found;
}

} // namespace engine
