#keywords GRADED
#order Transparent
#default _Color 1 1 1 1
#default _MainTex_ST 1 1 0 0
#include "Frame.glsl"

// Streaks of light on a running chain: out along the top of the bar, and back along its underside.
#pass Colour blend=Premultiplied depthWrite=off

VARYING vec3 vPlace;

#vertex
#include "Vertex.glsl"

void main()
{
    gl_Position = InPicture(ReadCorner().place);
    vPlace = aPosition;
}

#fragment
#include "Grade.glsl"
uniform vec4 _Color;
uniform vec4 _MainTex_ST;
out vec4 result;

const float BarMiddle = -0.022; // metres
const float StreakSpacing = 0.16;

void main()
{
    float along = sign(vPlace.y - BarMiddle) * vPlace.z / StreakSpacing;
    float streak = pow(fract(along - _MainTex_ST.w), 4.0);
    result = Shown(_Color.rgb * _Color.rgb) * (0.6 * streak);
}
