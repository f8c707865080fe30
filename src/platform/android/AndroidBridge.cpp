/*
 * Reads answers from the Java side and copies its lists and maps into C++ containers, with an
 * error for an answer of the wrong kind.
 */
#include "platform/android/AndroidBridge.h"

#include "base/Errors.h"

namespace Android
{

bool Value::IsNull() const
{
    // Null comes in two forms: no content at all, or an object pointer that is empty.
    if (const auto* object = std::get_if<ObjectPtr>(&m_content))
        return !*object;
    return std::holds_alternative<std::monostate>(m_content);
}

void Value::ThrowForWrongKind()
{
    throw base::Error("the phone answered with a value of another kind");
}

ObjectPtr Value::ToObject() const
{
    if (IsNull())
        throw base::Error("the phone answered with nothing");
    return As<ObjectPtr>();
}

std::vector<ObjectPtr> Elements(Object& list)
{
    std::vector<ObjectPtr> elements;
    const auto count = list.Call("size").As<int32_t>();
    // Skipped nulls shift later positions: a, null, b gives two elements, with b at index 1.
    for (int32_t index = 0; index < count; ++index)
        if (ObjectPtr element = list.Call("get", index).As<ObjectPtr>())
            elements.push_back(std::move(element));
    return elements;
}

std::vector<std::pair<std::string, ObjectPtr>> Entries(Object& map)
{
    std::vector<std::pair<std::string, ObjectPtr>> entries;
    const ObjectPtr iterator = map.Call("entrySet").ToObject()->Call("iterator").ToObject();
    while (iterator->Call("hasNext").As<bool>())
    {
        const ObjectPtr entry = iterator->Call("next").ToObject();
        // Unlike in Elements, a null value keeps its entry, with an empty pointer.
        entries.emplace_back(entry->Call("getKey").As<std::string>(), entry->Call("getValue").As<ObjectPtr>());
    }
    return entries;
}

} // namespace Android
