#keywords GRADED
#default _MainTex_ST 1 1 0 0
#tag RenderType Opaque
#include "Frame.glsl"

// For developers: how finely a thing's texture is drawn. Blue wastes what nobody sees, green is right, red is coarse.
#pass Colour

VARYING vec2 vTexture;

#vertex
#include "Vertex.glsl"
uniform vec4 _MainTex_ST;
void main()
{
    gl_Position = InPicture(ReadPlace());
    vTexture = aTexture * _MainTex_ST.xy + _MainTex_ST.zw;
}

#fragment
#include "Grade.glsl"
uniform sampler2D _MainTex;
out vec4 result;
void main()
{
    vec2 size = vec2(textureSize(_MainTex, 0));
    vec2 texels = max(abs(dFdx(vTexture * size)), abs(dFdy(vTexture * size)));
    float detail = log2(max(max(texels.x, texels.y), 1e-4)); // 0: a texel for each pixel
    vec3 colour = size.x < 2.0 ? vec3(0.12) : vec3(clamp(-detail * 0.5, 0.0, 1.0), clamp(1.0 - abs(detail) * 0.5, 0.0, 1.0), clamp(detail * 0.5, 0.0, 1.0));
    result = Shown(colour);
}
