/*
 * Makes the picture's types known in two tables. TypeRegistry receives the components, effects and
 * records, while AssetKinds ties the name of a kind of asset to the type that stands for it.
 * Registration is written out type by type, which is why the headers of them all are included
 * here.
 */
#include "engine/picture/RegisterTypes.h"

#include "engine/assets/AssetKinds.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/particles/Shelter.h"
#include "engine/particles/TrailRenderer.h"
#include "engine/picture/BillboardRenderer.h"
#include "engine/picture/Camera.h"
#include "engine/picture/ContactShade.h"
#include "engine/picture/Light.h"
#include "engine/picture/LineRenderer.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/picture/Pattern.h"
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
    // Kept in alphabetical order, with nested types right after the one that holds them, so a gap
    // is easy to spot.
    TypeRegistry::Add<BillboardRenderer>();
    TypeRegistry::Add<Bloom>();
    TypeRegistry::Add<Blur>();
    TypeRegistry::Add<Camera>();
    TypeRegistry::Add<ColourGrading>();
    TypeRegistry::Add<ContactShade>();
    TypeRegistry::Add<ContactShade::Spot>();
    TypeRegistry::Add<Glare>();
    TypeRegistry::Add<Grade>();
    TypeRegistry::Add<Light>();
    TypeRegistry::Add<LineRenderer>();
    TypeRegistry::Add<LodGroup>();
    // A record inside a component has an entry of its own: LodGroup keeps a list of these levels,
    // and adding the group does not name them.
    TypeRegistry::Add<LodGroup::Level>();
    TypeRegistry::Add<MeshRenderer>();
    TypeRegistry::Add<NightVision>();
    TypeRegistry::Add<ParticleRange>();
    TypeRegistry::Add<ParticleSystem>();
    TypeRegistry::Add<Pattern>();
    TypeRegistry::Add<SceneLook>();
    TypeRegistry::Add<ScreenOverlay>();
    TypeRegistry::Add<ShaderSet>();
    TypeRegistry::Add<ShaderSet::Variant>();
    TypeRegistry::Add<Shelter>();
    TypeRegistry::Add<SkinnedMeshRenderer>();
    TypeRegistry::Add<TerrainRenderer>();
    TypeRegistry::Add<Tint>();
    TypeRegistry::Add<TrailRenderer>();
    TypeRegistry::Add<Vignette>();
    TypeRegistry::Add<WorldLook>();

    // Mesh, Texture, Shader and Material are entered only as asset kinds, while Pattern stands in
    // both tables.
    AssetKinds::Add("mesh", Mesh::StaticType());
    AssetKinds::Add("png", Texture::StaticType());
    // A kind apart from "png", though a Pattern is a Texture as well: its constructor sets the
    // wrap to repeat, so the kind decides how the texture goes on at its edges.
    AssetKinds::Add("pattern", Pattern::StaticType());
    AssetKinds::Add("glsl", Shader::StaticType());
    AssetKinds::Add("material", Material::StaticType());
}

} // namespace engine
