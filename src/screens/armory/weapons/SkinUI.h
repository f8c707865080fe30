#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class SpriteImage;
}
class SmartText;
class WeaponDefinition;
class WeaponSkinData;

/// A card that presents a weapon's skin. Each of its parts may be left out.
class SkinUI : public engine::Component
{
    ENGINE_TYPE(SkinUI, engine::Component)

public:
    /// It hides itself when there is no picture of the skin.
    void Initialise(const WeaponDefinition& weapon, const WeaponSkinData& skin);

private:
    engine::Ref<SmartText> m_skinName;
    engine::Ref<SmartText> m_weaponName;
    engine::Ref<engine::SpriteImage> m_icon;
    engine::Ref<engine::SpriteImage> m_fullImage;
    engine::Ref<engine::SpriteImage> m_noSkinFullImage;
};
