/*
 * Checks how corners are gathered into a mesh with several parts, and how materials are reused.
 * The builder collects quads for each part and hands them over in FillMesh. MaterialPool lends
 * materials out and takes them back, while SharedMaterial keeps one copy for a material and its
 * texture.
 */
#include "base/Errors.h"
#include "text/TextFixture.h"
#include "text/mesh/MaterialPool.h"
#include "text/mesh/SubmeshVertexHelper.h"

#include "engine/picture/Shader.h"

#include <gmock/gmock.h>

namespace
{

TEST(SubmeshBuilder, GivesEachPartItsOwnCorners)
{
    SubmeshVertexHelper builder;
    builder.Clear(5);
    builder.AddUIVertexQuad({}, 2);
    // Has to drop the quad added before, or the last part would not be empty below.
    builder.Clear(3);
    std::array<engine::CanvasVertex, 4> quad;
    for (const size_t subMesh : {0u, 1u, 0u})
    {
        // x is 1, 2 and 3 in turn, so part 0 gets the quads with 1 and 3. Its second quad begins
        // at corner 4, and each part counts its corners from 0.
        ++quad[0].position.x;
        builder.AddUIVertexQuad(quad, subMesh);
    }
    engine::ControlMesh mesh;
    builder.FillMesh(mesh);
    ASSERT_EQ(mesh.Parts().size(), 3u);
    EXPECT_THAT(mesh.Parts()[0].indices, testing::ElementsAre(0, 1, 2, 2, 3, 0, 4, 5, 6, 6, 7, 4));
    EXPECT_EQ(mesh.Parts()[0].corners[4].position.x, 3.0f);
    EXPECT_EQ(mesh.Parts()[1].corners.at(0).position.x, 2.0f);
    EXPECT_THAT(mesh.Parts()[2].indices, testing::IsEmpty());

    while (builder.currentVertCount() < 64999)
        builder.AddVert({});
    // 64999 corners still fit; one more is refused, and the mesh is left without parts.
    EXPECT_NO_THROW(builder.FillMesh(mesh));
    builder.AddVert({});
    EXPECT_THROW(builder.FillMesh(mesh), base::ArgumentError);
    EXPECT_TRUE(mesh.Parts().empty());
}

TEST_F(TextTest, MaterialsAreMadeOnce)
{
    const engine::Shader& shader = *engine::Resources::Load<engine::Shader>("Shaders/TextFade");
    std::unique_ptr<engine::Material> material = MaterialPool::Get(shader);
    const engine::Material* first = material.get();
    MaterialPool::Release(std::move(material));
    EXPECT_NE(MaterialPool::Get(engine::Shader::BuiltIn("Copy")).get(), first);
    material = MaterialPool::Get(shader);
    EXPECT_EQ(material.get(), first);

    const engine::Material& copy = SharedMaterial::Get(*material, m_font->Atlas());
    EXPECT_EQ(&SharedMaterial::Get(*material, m_font->Atlas()), &copy);
    EXPECT_EQ(material->Values().GetTexture("_MainTex"), nullptr);
    // The next Get has to make a new copy, yet the earlier one is still read below and keeps its
    // texture.
    SharedMaterial::Clear();
    EXPECT_NE(&SharedMaterial::Get(*material, m_font->Atlas()), &copy);
    EXPECT_EQ(copy.Values().GetTexture("_MainTex"), &m_font->Atlas());
}

} // namespace
