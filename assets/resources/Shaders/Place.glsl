// Where a vertex is: all that a shadow needs to know of it.
#keywords SKINNED BLENDED
#include "Frame.glsl"

layout(location = 0) in vec3 aPosition;
#if SKINNED
layout(location = 5) in uvec4 aBones;
layout(location = 6) in vec4 aWeights;
layout(std140) uniform Bones
{
    vec4 BoneRows[3 * 128]; // from the mesh as it was made to the world
};
#endif
// One for each instance: its placement, row by row.
layout(location = 8) in vec4 aRow0;
layout(location = 9) in vec4 aRow1;
layout(location = 10) in vec4 aRow2;

#if SKINNED
// Most models are stiff parts, and a vertex follows one bone.
void ReadRows(out vec4 row0, out vec4 row1, out vec4 row2)
{
    int bone = int(aBones.x) * 3;
    row0 = BoneRows[bone];
    row1 = BoneRows[bone + 1];
    row2 = BoneRows[bone + 2];
#if BLENDED
    row0 *= aWeights.x;
    row1 *= aWeights.x;
    row2 *= aWeights.x;
    for (int i = 1; i < 4; ++i)
    {
        bone = int(aBones[i]) * 3;
        row0 += BoneRows[bone] * aWeights[i];
        row1 += BoneRows[bone + 1] * aWeights[i];
        row2 += BoneRows[bone + 2] * aWeights[i];
    }
#endif
}
#else
void ReadRows(out vec4 row0, out vec4 row1, out vec4 row2)
{
    row0 = aRow0;
    row1 = aRow1;
    row2 = aRow2;
}
#endif

vec3 ReadPlace()
{
    vec4 row0, row1, row2;
    ReadRows(row0, row1, row2);
    vec4 position = vec4(aPosition, 1.0);
    return vec3(dot(row0, position), dot(row1, position), dot(row2, position));
}
