/*
 * Shows the objects that share a label with the request and hides the others in the list.
 */
#include "ui/widgets/states/LabelledObjectEnabler.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

void LabelledObject::Describe(engine::TypeBuilder<LabelledObject>& type)
{
    type.Field("m_labels", &LabelledObject::m_labels);
}

void LabelledObjectEnabler::Describe(engine::TypeBuilder<LabelledObjectEnabler>& type)
{
    type.Field("m_objects", &LabelledObjectEnabler::m_objects);
}

bool LabelledObjectEnabler::EnableObjectsWithLabels(const std::vector<std::string>& labels)
{
    bool anyIsShown = false;
    for (const auto& object : m_objects)
    {
        // One common label is enough: a request for "a" and "b" shows an object labelled "b" and
        // "c". An empty request hides them all.
        const bool isMeant = std::ranges::find_first_of(labels, object->Labels()) != labels.end();
        object->GetObject()->SetActive(isMeant);
        anyIsShown |= isMeant;
    }
    return anyIsShown;
}
