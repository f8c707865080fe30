#include "Frame.glsl"

// From linear light to what a screen shows: exposure, a filmic curve, contrast, and a tint for dark and bright.
vec3 Grade(vec3 light, vec2 pixel)
{
    vec2 fromMiddle = (pixel * PictureSize.zw - 0.5) * vec2(1.15, 1.0);
    float vignette = 1.0 - GradeCurve.w * smoothstep(0.25, 0.95, length(fromMiddle) * 1.25);
    vec3 x = max(light, 0.0) * (GradeCurve.x * vignette);
    x = clamp((x * (2.51 * x + 0.03)) / (x * (2.43 * x + 0.59) + 0.14), 0.0, 1.0);
    x = pow(x, vec3(1.0 / 2.2));

    float grey = dot(x, vec3(0.299, 0.587, 0.114));
    x = mix(vec3(grey), x, GradeCurve.z);
    x = mix(x, x * x * (3.0 - 2.0 * x), GradeCurve.y);
    x += GradeShadows.rgb * ((1.0 - grey) * (1.0 - grey) * grey * 4.0) + GradeLights.rgb * (grey * grey);
    // Half a step of noise keeps long gradients from falling into bands.
    float noise = fract(52.9829189 * fract(dot(pixel, vec2(0.06711056, 0.00583715))));
    return x + (noise - 0.5) / 255.0;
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
