#keywords MASKED
#order Overlay

// Controls show the colours that their author chose: nothing here is lit, fogged or graded.
#pass Colour blend=Alpha cull=None depthTest=Always depthWrite=off

VARYING vec4 vColour;
VARYING vec2 vTexture;
#if MASKED
VARYING vec2 vMask;
#endif

#vertex
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aColour;
layout(location = 2) in vec2 aTexture;
uniform mat4 CanvasToClip;
uniform vec4 MaskArea;

void main()
{
    gl_Position = CanvasToClip * vec4(aPosition, 1.0);
    vColour = aColour;
    vTexture = aTexture;
#if MASKED
    vMask = (aPosition.xy - MaskArea.xy) / MaskArea.zw;
#endif
}

#fragment
uniform sampler2D _MainTex;
uniform sampler2D Mask;
out vec4 result;

void main()
{
    result = texture(_MainTex, vTexture) * vColour;
#if MASKED
    result.a *= texture(Mask, vMask).a;
#endif
}
