uniform sampler2D _CameraDepthTexture;
uniform vec4 _DepthRange;  // near, far
uniform vec4 _CurveParams; // y: how deep the sharp part is, z: aperture, w: where it is, both as shares of far
in vec2 vPlace;
out vec4 result;

// From -1, far in front of what is sharp, to 1, far behind it.
float OutOfFocus()
{
    float depth = texture(_CameraDepthTexture, vPlace).r;
    float share = _DepthRange.x / (_DepthRange.y - depth * (_DepthRange.y - _DepthRange.x));
    float away = share - _CurveParams.w;
    return sign(away) * clamp((abs(away) - _CurveParams.y) * _CurveParams.z * 8.0, 0.0, 1.0);
}
