/*
 * Numbers the tags, names the 32 layers and keeps, for every tag but number 0, a list of the
 * objects in scenes that bear it. A tag's number is its place in both names and objects, so the
 * two grow together and numbers are never reused. Objects enter and leave through Add and Remove
 * with the number they bear at that moment; the lists are unordered, and the searches work out
 * scene order when asked.
 */
#include "engine/objects/TagIndex.h"

#include "engine/objects/SceneObject.h"
#include "engine/scenes/Scene.h"

#include "base/Errors.h"
#include "base/Text.h"

#include <algorithm>
#include <array>
#include <map>

namespace engine
{

namespace
{

struct TagTable
{
    std::vector<std::string> names{"Untagged"};
    std::map<std::string, uint16_t, std::less<>> indices{{"Untagged", 0}};
    std::vector<std::vector<SceneObject*>> objects{1};
};

TagTable& Table()
{
    static TagTable table;
    return table;
}

std::array<std::string, 32>& LayerNames()
{
    static std::array<std::string, 32> names{"Default"};
    return names;
}

/// The sibling numbers from the root down, which order objects as searches meet them.
std::vector<int> PlaceInScene(const SceneObject& object)
{
    // Places compare number by number: the second child of the third root in the first scene is
    // {0, 2, 1}, which comes after its parent {0, 2} and before the next root {0, 3}.
    std::vector<int> place;
    const SceneObject* above = &object;
    for (; above->Parent(); above = above->Parent())
        place.push_back(above->SiblingIndex());
    place.push_back(above->SiblingIndex());
    const auto scenes = Scenes::All();
    place.push_back(static_cast<int>(std::find(scenes.begin(), scenes.end(), object.Scene()) - scenes.begin()));
    std::reverse(place.begin(), place.end());
    return place;
}

} // namespace

uint16_t Tags::IndexOf(std::string_view tag)
{
    TagTable& table = Table();
    if (tag.empty())
        return 0;
    if (const auto found = table.indices.find(tag); found != table.indices.end())
        return found->second;
    // The last number that fits is 65535, so this throws once 65536 names stand in the table.
    if (table.names.size() > UINT16_MAX)
        throw base::InvalidOperationError("There are too many tags.");
    const auto index = static_cast<uint16_t>(table.names.size());
    table.names.emplace_back(tag);
    table.indices.emplace(tag, index);
    table.objects.emplace_back();
    return index;
}

const std::string& Tags::Name(uint16_t index)
{
    // The reference holds until the next new tag, which may move the names.
    return Table().names[index];
}

void Layers::SetName(int layer, std::string name)
{
    LayerNames().at(static_cast<size_t>(layer)) = std::move(name);
}

const std::string& Layers::Name(int layer)
{
    return LayerNames().at(static_cast<size_t>(layer));
}

int Layers::IndexOf(std::string_view name)
{
    const auto& names = LayerNames();
    const auto found = std::find(names.begin(), names.end(), name);
    // Unnamed layers hold empty strings, so an empty name would match the first of them; it
    // answers -1 instead.
    return name.empty() || found == names.end() ? -1 : static_cast<int>(found - names.begin());
}

uint32_t Layers::Mask(std::initializer_list<std::string_view> names)
{
    uint32_t mask = 0;
    for (const std::string_view name : names)
        if (const int layer = IndexOf(name); layer >= 0)
            mask |= 1u << layer;
    return mask;
}

void TagIndex::Add(SceneObject& object, uint16_t tag)
{
    if (tag != 0 && object.Scene())
        Table().objects[tag].push_back(&object);
}

void TagIndex::Remove(SceneObject& object, uint16_t tag)
{
    // Tests the scene as Add does, so it has to run before the object loses its scene.
    if (tag != 0 && object.Scene())
        std::erase(Table().objects[tag], &object);
}

std::vector<SceneObject*> TagIndex::Find(std::string_view tag)
{
    std::vector<SceneObject*> found;
    for (SceneObject* object : Table().objects[Tags::IndexOf(tag)])
        if (object->ActiveInHierarchy())
            found.push_back(object);
    if (found.size() > 1)
        std::sort(found.begin(), found.end(),
                  [](const SceneObject* a, const SceneObject* b) { return PlaceInScene(*a) < PlaceInScene(*b); });
    return found;
}

SceneObject* TagIndex::FindFirst(std::string_view tag)
{
    // Keeps the earliest in one pass, without the list and sort of Find.
    SceneObject* first = nullptr;
    for (SceneObject* object : Table().objects[Tags::IndexOf(tag)])
        if (object->ActiveInHierarchy() && (!first || PlaceInScene(*object) < PlaceInScene(*first)))
            first = object;
    return first;
}

} // namespace engine
