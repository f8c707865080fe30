#include "engine/picture/RegisterTypes.h"

#include "engine/assets/AssetKinds.h"
#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/Shader.h"

namespace engine
{

void RegisterPictureTypes()
{
    AssetKinds::Add("mesh", Mesh::StaticType());
    AssetKinds::Add("png", Texture::StaticType());
    AssetKinds::Add("glsl", Shader::StaticType());
    AssetKinds::Add("material", Material::StaticType());
}

} // namespace engine
