/*
 * Holds one sprite from its first successful Load until Unload; while it is held, Load ignores the
 * folder and name.
 */
#include "content/sprites/SpriteOnDemand.h"

#include "core/text/StringUtils.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Sprite.h"

engine::Sprite* SpriteOnDemand::Load(std::string_view folder, std::string_view name)
{
    if (!m_sprite)
        m_sprite = engine::Assets::Load<engine::Sprite>(StringUtils::Format("{0}{1}", folder, name));
    return m_sprite.get();
}

void SpriteOnDemand::Unload()
{
    // Unload needs the pointer, so the reference is cleared afterwards.
    engine::Assets::Unload(m_sprite.get());
    m_sprite = nullptr;
}
