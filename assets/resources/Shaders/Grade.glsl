#include "Frame.glsl"

// A filmic curve and the screen's gamma in one: within a third of a step of 255 of
// pow((x (2.51 x + 0.03)) / (x (2.43 x + 0.59) + 0.14), 1 / 2.2), for one root and one division.
vec3 Filmic(vec3 light)
{
    vec3 s = sqrt(light);
    return min(s * (0.66646 + s * (1.198 + s * 14.08383)) / (1.0 + s * (1.26009 + s * (1.51453 + s * 13.83924))), 1.0);
}

// From linear light to what a screen shows: exposure, the curve, contrast, and a tint for dark and bright.
vec3 Grade(vec3 light, vec2 pixel)
{
    vec2 fromMiddle = (pixel * PictureSize.zw - 0.5) * vec2(1.15, 1.0);
    float vignette = 1.0 - GradeCurve.w * clamp(dot(fromMiddle, fromMiddle) * 2.6 - 0.15, 0.0, 1.0);
    vec3 x = Filmic(max(light * (GradeCurve.x * vignette), 0.0));

    float grey = dot(x, vec3(0.299, 0.587, 0.114));
    x = mix(vec3(grey), x, GradeCurve.z);
    x = mix(x, x * x * (3.0 - 2.0 * x), GradeCurve.y);
    x += GradeShadows.rgb * ((1.0 - grey) * (1.0 - grey) * grey * 4.0) + GradeLights.rgb * (grey * grey);
    float noise = fract(52.9829189 * fract(dot(pixel, vec2(0.06711056, 0.00583715)) + GradeLights.w));
    return x + (noise - 0.5) * GradeShadows.w;
}

// Without a pass over the finished picture, each surface is graded as it is drawn.
vec4 Shown(vec3 light)
{
#if GRADED
    return vec4(Grade(light, gl_FragCoord.xy), 1.0);
#else
    return vec4(light, 1.0);
#endif
}
