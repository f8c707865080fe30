#include "engine/picture/RegisterTypes.h"

#include "engine/assets/AssetKinds.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/particles/TrailRenderer.h"
#include "engine/picture/BillboardRenderer.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/picture/LineRenderer.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/Shader.h"
#include "engine/picture/ShaderSet.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/picture/TerrainRenderer.h"
#include "engine/picture/WorldLook.h"
#include "engine/picture/effects/Bloom.h"
#include "engine/picture/effects/Blur.h"
#include "engine/picture/effects/ColourGrading.h"
#include "engine/picture/effects/NightVision.h"
#include "engine/picture/effects/ScreenOverlay.h"
#include "engine/picture/effects/Vignette.h"

namespace engine
{

void RegisterPictureTypes()
{
    TypeRegistry::Add<BillboardRenderer, Camera, Light, LineRenderer, LodGroup, LodGroup::Level, MeshRenderer,
                      SkinnedMeshRenderer>();
    TypeRegistry::Add<Glare, Grade, SceneLook, ShaderSet, ShaderSet::Variant, TerrainRenderer, Tint, WorldLook>();
    TypeRegistry::Add<Bloom, Blur, ColourGrading, NightVision, ScreenOverlay, Vignette>();
    TypeRegistry::Add<ParticleRange, ParticleSystem, TrailRenderer>();
    AssetKinds::Add("mesh", Mesh::StaticType());
    AssetKinds::Add("png", Texture::StaticType());
    AssetKinds::Add("glsl", Shader::StaticType());
    AssetKinds::Add("material", Material::StaticType());
}

} // namespace engine
