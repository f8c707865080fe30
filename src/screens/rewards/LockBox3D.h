#pragma once

#include "engine/objects/Component.h"
#include "engine/picture/Texture.h"

#include <string_view>

class LootBag;

/// A crate of prizes in the world behind the menus.
class LockBox3D : public engine::Component
{
    ENGINE_TYPE(LockBox3D, engine::Component)

public:
    /// Puts up the model of that crate, or the one that its giver asked for.
    void InitialiseScene(std::string_view crateName);
    void DestroyScene();
    /// None before.
    LootBag* LockBox() const;

private:
    engine::Ref<engine::Texture> m_cubemap; // optional: what the crate mirrors
    engine::Ref<LootBag> m_lockBox;
};
