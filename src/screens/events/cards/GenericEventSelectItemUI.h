#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "screens/events/cards/GenericEventUIDefinitions.h"

#include <vector>

/// Fills an event's card with its pictures, and the prize before them.
class GenericEventSelectItemUI : public engine::Component
{
    ENGINE_TYPE(GenericEventSelectItemUI, engine::Component)

public:
    /// None changes nothing.
    void PopulateWithDefinition(EventUIDefinitionTemplateGroup* group);
    void ClearTemplate();
    const EventUIDefinitionTemplate* CurrentDefinition() const { return m_currentDef; }

protected:
    void OnDestroy() override;

private:
    void ShowWeapon(EventUIDefinitionTemplate& definition);
    void PlaceForeground(const EventUIDefinitionTemplate& definition) const;

    engine::Ref<engine::SpriteImage> m_backgroundImage;
    engine::Ref<engine::SpriteImage> m_foregroundImage;
    engine::Ref<engine::SceneObject> m_3dObjectLocator;
    engine::Ref<engine::Graphic> m_title;
    std::vector<engine::Ref<engine::SceneObject>> m_weaponLights;
    engine::Ref<engine::SceneObject> m_vipBackground;  // optional
    engine::Ref<engine::SceneObject> m_vipWeaponBadge; // optional
    EventUITemplateSizes m_currentSizeFormat = EventUITemplateSizes::NONE;

    engine::Ref<engine::SceneObject> m_instantiatedWeapon;
    EventUIDefinitionTemplate* m_currentDef = nullptr;
};
