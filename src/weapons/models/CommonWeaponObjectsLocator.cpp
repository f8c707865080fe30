/*
 * Holds references set in content, with no behaviour of its own.
 */
#include "weapons/models/CommonWeaponObjectsLocator.h"

#include "engine/picture/Renderer.h"
#include "engine/types/TypeBuilder.h"

void CommonWeaponObjectsLocator::Describe(engine::TypeBuilder<CommonWeaponObjectsLocator>& type)
{
    // Content knows these under m_ names that differ from the members', so renaming a member must
    // leave the text as it is.
    type.Field("m_root", &CommonWeaponObjectsLocator::Root)
        .Field("m_muzzleFlashLocator", &CommonWeaponObjectsLocator::MuzzleFlashLocator)
        .Field("m_bulletRenderers", &CommonWeaponObjectsLocator::BulletRenderers);
}
