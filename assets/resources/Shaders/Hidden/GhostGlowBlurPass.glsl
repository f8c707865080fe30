// From flat shapes to halos: down, up, less the shapes themselves, and over the picture.
#pass Downsample cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
#include "Hidden/GhostGlowTaps.glsl"

void main()
{
    result = Around(2.0);
}

#pass Upsample cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
#include "Hidden/GhostGlowTaps.glsl"

void main()
{
    result = Around(1.0);
}

#pass Combine cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
#include "Hidden/GhostGlowTaps.glsl"
uniform sampler2D _BloomTex;

void main()
{
    result = max(Around(1.0) - texture(_BloomTex, vPlace) * 0.8, 0.0);
}

#pass Add blend=Add cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
#include "Hidden/GhostGlowTaps.glsl"
uniform float _BloomIntensity;

void main()
{
    result = vec4(texture(_MainTex, vPlace).rgb * _BloomIntensity, 0.0);
}
