#include "content/sprites/SpriteOnDemand.h"

#include "core/text/StringUtils.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Sprite.h"

engine::Sprite* SpriteOnDemand::Load(std::string_view bundle, std::string_view folder, std::string_view name)
{
    if (!m_sprite)
        m_sprite = engine::Assets::Load<engine::Sprite>(
            bundle, StringUtils::Format("Assets/NotResources/{0}{1}.png", folder, name));
    return m_sprite.get();
}

void SpriteOnDemand::Unload()
{
    engine::Assets::Unload(m_sprite.get());
    m_sprite = nullptr;
}
