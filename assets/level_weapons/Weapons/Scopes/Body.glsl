#include "Frame.glsl"

// Red: somebody is there. Green: how much that face turns to the eye.
#pass Colour depthTest=Always depthWrite=off
VARYING float vFacing;
#vertex
#include "Vertex.glsl"

void main()
{
    Corner corner = ReadCorner();
    vFacing = abs(dot(corner.normal, normalize(corner.place - Eye.xyz)));
    gl_Position = InPicture(corner.place);
}

#fragment
out vec4 result;

void main()
{
    result = vec4(1.0, vFacing * vFacing * vFacing * 0.35, 0.0, 1.0);
}
