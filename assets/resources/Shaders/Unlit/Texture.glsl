#keywords GRADED
#default _MainTex_ST 1 1 0 0
#tag RenderType Opaque
#include "Frame.glsl"

// A picture that shines by itself: screens, signs.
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
    vec3 picture = texture(_MainTex, vTexture).rgb;
    result = Shown(picture * picture);
}
