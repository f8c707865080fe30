// A smaller picture that knows how far out of focus it is, spread by as much, and laid over what is not sharp.
#pass Smaller cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
#include "Hidden/Focus.glsl"
uniform sampler2D _MainTex;

void main()
{
    result = vec4(texture(_MainTex, vPlace).rgb, 0.5 + 0.5 * OutOfFocus());
}

#pass Spread cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
uniform sampler2D _MainTex;
uniform vec4 _Offsets; // to the rim of the largest disc
in vec2 vPlace;
out vec4 result;

const int Taps = 64;
const float GoldenAngle = 2.39996;

// Each place becomes a disc, the larger the less sharp it is. What is sharp must not bleed into what is not, nor what
// lies behind over what is in front of it.
void main()
{
    vec4 own = texture(_MainTex, vPlace);
    float ownReach = abs(2.0 * own.a - 1.0);
    vec3 sum = own.rgb;
    float inFront = 0.0;
    for (int tap = 0; tap < Taps; ++tap)
    {
        float away = sqrt((float(tap) + 0.5) / float(Taps));
        float angle = GoldenAngle * float(tap);
        vec4 other = texture(_MainTex, vPlace + away * vec2(cos(angle), sin(angle)) * _Offsets.xy);
        float reach = abs(2.0 * other.a - 1.0);
        if (other.a > own.a)
            reach = min(reach, ownReach);
        float covers = smoothstep(away - 0.1, away + 0.1, reach);
        sum += mix(sum / float(tap + 1), other.rgb, covers);
        inFront += other.a < 0.5 ? covers : 0.0;
    }
    result = vec4(sum / float(Taps + 1), inFront / float(Taps));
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
    float share = max(smoothstep(0.02, 0.12, abs(OutOfFocus())), smoothstep(0.02, 0.3, soft.a));
    result = vec4(mix(texture(_MainTex, vPlace).rgb, soft.rgb, share), 1.0);
}

#pass ShowFocus cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
#include "Hidden/Focus.glsl"

void main()
{
    result = vec4(vec3(abs(OutOfFocus())), 1.0);
}
