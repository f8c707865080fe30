#keywords GRADED
#default _MainTex_ST 1 1 0 0
#default _SpriteUV 0 0 0 0
#default _SpritePivot 0.5 0.5 0 0
#tag RenderType Opaque
#include "Frame.glsl"

// A picture that shines by itself: screens, signs. Tubes, whose picture has a place in "_SpriteUV", are dim far from its
// middle.
#pass Colour

VARYING vec2 vTexture;
VARYING vec2 vFromMiddle;

#vertex
#include "Vertex.glsl"
uniform vec4 _MainTex_ST;
uniform vec4 _SpriteUV; // size and place
uniform vec4 _SpritePivot;
void main()
{
    gl_Position = InPicture(ReadPlace());
    vTexture = aTexture * _MainTex_ST.xy + _MainTex_ST.zw;
    vFromMiddle = _SpriteUV.x > 0.0 ? (aTexture - _SpriteUV.zw) / _SpriteUV.xy - _SpritePivot.xy : vec2(0.0);
}

#fragment
#include "Grade.glsl"
uniform sampler2D _MainTex;
out vec4 result;
void main()
{
    vec3 picture = texture(_MainTex, vTexture).rgb;
    float dim = dot(vFromMiddle, vFromMiddle) * 4.0; // 1 at the middle of an edge, 2 in a corner
    result = Shown(picture * picture * (1.0 - 0.4 * dim * dim * 0.5));
}
