#keywords MASKED
#order Overlay

// Letters that come and go one after the other: see SmartTextFadeFX.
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
layout(location = 3) in vec3 aLetter; // its place in the text, 0 to 1; and this corner's from its middle
uniform mat4 CanvasToClip;
uniform vec4 MaskArea;
uniform vec4 _fadeRange; // front and slope of those that go, then of those that come
uniform float _fadeInScale;
uniform float _fadeOutScale;
uniform float _slideGap;

void main()
{
    float gone = 1.0 - clamp((aLetter.x - _fadeRange.x) * _fadeRange.y, 0.0, 1.0);
    float missing = clamp((aLetter.x - _fadeRange.z) * _fadeRange.w, 0.0, 1.0);
    vec3 position = aPosition;
    position.xy += aLetter.yz * (_fadeInScale * missing + _fadeOutScale * gone);
    position.x += _slideGap * (missing - gone);
    gl_Position = CanvasToClip * vec4(position, 1.0);
    vColour = aColour;
    vColour.a *= (1.0 - gone) * (1.0 - missing);
    vTexture = aTexture;
#if MASKED
    vMask = (position.xy - MaskArea.xy) / MaskArea.zw;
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
