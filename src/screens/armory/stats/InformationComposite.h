#pragma once

#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/objects/Component.h"

#include <utility>
#include <vector>

/// Fills a label, or a few, with what it finds out about a weapon or a companion.
template <typename T>
class IInformationView
{
public:
    virtual ~IInformationView() = default;
    virtual void Show(const T& data) = 0;
};

/// At the root of a block of views: hands one weapon or companion to all of them. A block inside it is one such view,
/// and looks after its own.
template <typename T>
class AInformationComposite : public IInformationView<T>
{
protected:
    /// Views that come after the first call are not seen.
    void ShowBelow(const engine::SceneObject& root, const T& data)
    {
        if (!std::exchange(m_gathered, true))
            Gather(root);
        for (const auto& component : m_components)
            if (auto* view = dynamic_cast<IInformationView<T>*>(component.get()))
                view->Show(data);
    }

private:
    void Gather(const engine::SceneObject& object)
    {
        for (engine::Component* component : object.Components())
            if (const auto* inner = dynamic_cast<AInformationComposite*>(component); inner && inner != this)
                return m_components.push_back(component);
        for (engine::Component* component : object.Components())
            if (const auto* view = dynamic_cast<IInformationView<T>*>(component); view && view != this)
                m_components.push_back(component);
        for (const engine::SceneObject* child : object.Children())
            Gather(*child);
    }

    std::vector<engine::Ref<engine::Component>> m_components;
    bool m_gathered = false;
};

class WeaponInformationComposite : public engine::Component, public AInformationComposite<WeaponDefinition>
{
    ENGINE_TYPE_PLAIN(WeaponInformationComposite, engine::Component)

public:
    void Show(const WeaponDefinition& weapon) override { ShowBelow(*GetObject(), weapon); }
};

class CompanionInformationComposite : public engine::Component, public AInformationComposite<CompanionDefinition>
{
    ENGINE_TYPE_PLAIN(CompanionInformationComposite, engine::Component)

public:
    void Show(const CompanionDefinition& companion) override { ShowBelow(*GetObject(), companion); }
};
