// A smaller picture that knows how far out of focus it is, blurred both ways, and laid over what is not sharp.
#pass Smaller cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
#include "Hidden/Focus.glsl"
uniform sampler2D _MainTex;

void main()
{
    result = vec4(texture(_MainTex, vPlace).rgb, OutOfFocus());
}

#pass Blur cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
uniform sampler2D _MainTex;
uniform vec4 _Offsets;
in vec2 vPlace;
out vec4 result;

// What is sharp must not bleed into what is not.
void main()
{
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    for (int tap = -3; tap <= 3; ++tap)
    {
        vec4 near = texture(_MainTex, vPlace + _Offsets.xy * float(tap));
        float weight = exp(-float(tap * tap) * 0.18) * (near.a + 0.02);
        sum += near * weight;
        weights += weight;
    }
    result = sum / weights;
}

#pass Compose cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
#include "Hidden/Focus.glsl"
uniform sampler2D _MainTex;
uniform sampler2D _LowRez;

void main()
{
    vec4 soft = texture(_LowRez, vPlace);
    result = vec4(mix(texture(_MainTex, vPlace).rgb, soft.rgb, smoothstep(0.0, 0.6, OutOfFocus())), 1.0);
}

#pass ShowFocus cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
#include "Hidden/Focus.glsl"

void main()
{
    result = vec4(vec3(OutOfFocus()), 1.0);
}
