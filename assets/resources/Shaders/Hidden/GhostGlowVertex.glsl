#include "Vertex.glsl"
uniform vec4 _GlowFogParam;

void main()
{
    vec3 place = ReadPlace();
    vFade = clamp(distance(place, Eye.xyz) * _GlowFogParam.z + _GlowFogParam.w, 0.0, 1.0);
    vTexture = aTexture;
    gl_Position = InPicture(mix(place, Eye.xyz, 0.01)); // just before its own depth
}
