#pass Colour cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
uniform sampler2D _MainTex;
in vec2 vPlace;
out vec4 result;
void main()
{
    result = texture(_MainTex, vPlace);
}

#pass Depth cull=None depthTest=Always colourWrite=off
#vertex
#include "Screen.glsl"
#fragment
uniform sampler2D Depth;
void main()
{
    gl_FragDepth = texelFetch(Depth, ivec2(gl_FragCoord.xy), 0).r;
}
