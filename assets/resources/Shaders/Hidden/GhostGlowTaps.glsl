uniform sampler2D _MainTex;
uniform float _Spread;
in vec2 vPlace;
out vec4 result;

vec4 Around(float texels)
{
    vec2 away = texels * _Spread / vec2(textureSize(_MainTex, 0));
    vec2 across = vec2(away.x, -away.y);
    return 0.25 * (texture(_MainTex, vPlace + away) + texture(_MainTex, vPlace - away) +
                   texture(_MainTex, vPlace + across) + texture(_MainTex, vPlace - across));
}
