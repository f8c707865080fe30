#include "Frame.glsl"

// What has a halo, flat in its colour, less with the distance.
VARYING float vFade;
VARYING vec2 vTexture;
#pass Solid depthWrite=off
#vertex
#include "Hidden/GhostGlowVertex.glsl"
#fragment
uniform vec4 _GhostGlowColor;
out vec4 result;

void main()
{
    result = vec4(_GhostGlowColor.rgb * vFade, 1.0);
}

#pass CutOut depthWrite=off
#vertex
#include "Hidden/GhostGlowVertex.glsl"
#fragment
uniform vec4 _GhostGlowColor;
uniform sampler2D _AlphaCutoutTex;
uniform float _GlowCutoff;
out vec4 result;

void main()
{
    if (texture(_AlphaCutoutTex, vTexture).a < _GlowCutoff)
        discard;
    result = vec4(_GhostGlowColor.rgb * vFade, 1.0);
}
