/*
 * Works out where each picture of a companion lies and has it loaded on request. Four of the
 * pictures have a name built from the companion's name or index, which an override can replace;
 * the two upsell pictures have just the path from the data. The getters are const and keep what
 * they load in mutable holders, which stay filled until Unload or UnloadAll empties them.
 */
#include "content/companions/CompanionSpriteDefinitions.h"

#include "base/Text.h"
#include "engine/types/TypeBuilder.h"

using engine::Sprite;
using engine::TypeBuilder;

void CompanionSprites::Describe(TypeBuilder<CompanionSprites>& type)
{
    type.Field("CompanionName", &CompanionSprites::CompanionName)
        .Field("CompanionIndex", &CompanionSprites::CompanionIndex)
        .Field("m_baseSpriteOverride", &CompanionSprites::m_baseSpriteOverride)
        .Field("m_logoSpriteOverride", &CompanionSprites::m_logoSpriteOverride)
        .Field("m_treatSpriteOverride", &CompanionSprites::m_treatSpriteOverride)
        .Field("m_shareSpriteOverride", &CompanionSprites::m_shareSpriteOverride)
        .Field("m_upsellBackgroundSprite", &CompanionSprites::m_upsellBackgroundSprite)
        .Field("m_upsellPrimarySprite", &CompanionSprites::m_upsellPrimarySprite);
}

void CompanionSpriteDefinitions::Describe(TypeBuilder<CompanionSpriteDefinitions>& type)
{
    type.Field("m_definitions", &CompanionSpriteDefinitions::m_definitions);
}

namespace
{

// Returns one of its arguments by reference. Callers pass a freshly built string as the usual
// name, which lives until the end of the full expression: long enough for the Load call around it,
// but not for a reference kept afterwards.
const std::string& Either(const std::string& instead, const std::string& usual)
{
    return instead.empty() ? usual : instead;
}

} // namespace

Sprite* CompanionSprites::BaseSprite() const
{
    // With index "07" and no override the name is "companion_07".
    return m_loadedBaseSprite.Load("menu_ui:Companions/UI/Base/",
                                   Either(m_baseSpriteOverride, "companion_" + CompanionIndex));
}

Sprite* CompanionSprites::LogoSprite() const
{
    // This name is put in lower case, while ShareSprite uses the companion's name as written:
    // "Bear" gives "icon_companion_bear" here and "CompanionBear" there.
    return m_loadedLogoSprite.Load("ui:Companions/UI/Logo/",
                                   Either(m_logoSpriteOverride, "icon_companion_" + base::ToLowerAscii(CompanionName)));
}

Sprite* CompanionSprites::TreatSprite() const
{
    return m_loadedTreatSprite.Load("ui:Companions/UI/Treats/",
                                    Either(m_treatSpriteOverride, "companion_treat_" + CompanionIndex));
}

Sprite* CompanionSprites::ShareSprite() const
{
    return m_loadedShareSprite.Load("ui:Companions/UI/Share/",
                                    Either(m_shareSpriteOverride, "Companion" + CompanionName));
}

Sprite* CompanionSprites::UpsellBackgroundSprite() const
{
    // There is no name to fall back on, so an empty path goes to Load as it is.
    return m_loadedUpsellBackgroundSprite.Load("ui:", m_upsellBackgroundSprite);
}

Sprite* CompanionSprites::UpsellPrimarySprite() const
{
    return m_loadedUpsellPrimarySprite.Load("menu_ui:", m_upsellPrimarySprite);
}

void CompanionSprites::Unload()
{
    // The list holds pointers so that the members themselves are unloaded, not copies. A new
    // holder must be added here too.
    for (SpriteOnDemand* sprite : {&m_loadedBaseSprite, &m_loadedLogoSprite, &m_loadedTreatSprite, &m_loadedShareSprite,
                                   &m_loadedUpsellBackgroundSprite, &m_loadedUpsellPrimarySprite})
        sprite->Unload();
}

void CompanionSpriteDefinitions::UnloadAll()
{
    for (CompanionSprites& sprites : m_definitions)
        sprites.Unload();
}
