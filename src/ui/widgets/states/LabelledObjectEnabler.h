#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

/// Gives its object names that a LabelledObjectEnabler can ask for.
class LabelledObject : public engine::Component
{
    ENGINE_TYPE(LabelledObject, engine::Component)

public:
    const std::vector<std::string>& Labels() const { return m_labels; }

private:
    std::vector<std::string> m_labels;
};

/// Of several objects shows those that bear a label, like the logo of one event.
class LabelledObjectEnabler : public engine::Component
{
    ENGINE_TYPE(LabelledObjectEnabler, engine::Component)

public:
    // Whether any is shown now.

    bool EnableObjectsWithLabel(const std::string& label) { return EnableObjectsWithLabels({label}); }
    bool EnableObjectsWithLabels(const std::vector<std::string>& labels);

private:
    std::vector<engine::Ref<LabelledObject>> m_objects;
};
