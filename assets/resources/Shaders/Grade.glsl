#include "Develop.glsl"

// How much darker the picture is there than in its middle, from 0 to 1.
float Corners(vec2 pixel)
{
    vec2 fromMiddle = (pixel * PictureSize.zw - 0.5) * vec2(1.15, 1.0);
    return GradeCurve.w * clamp(dot(fromMiddle, fromMiddle) * 2.6 - 0.15, 0.0, 1.0);
}

float GradeNoise(vec2 pixel)
{
    float noise = fract(52.9829189 * fract(dot(pixel, vec2(0.06711056, 0.00583715)) + GradeLights.w));
    return (noise - 0.5) * GradeShadows.w;
}

// From linear light to what a screen shows.
vec3 Grade(vec3 light, vec2 pixel)
{
    return Developed(light * (1.0 - Corners(pixel))) + GradeNoise(pixel);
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

// As if there had been less light before it was developed: what is dark loses more.
vec3 DarkerInCorners(vec3 shown)
{
    return shown * (1.0 - Corners(gl_FragCoord.xy) * (1.12 - 0.84 * shown));
}

// For light that was developed at the corners of its triangle: only what differs from pixel to pixel is left to do.
vec4 ShownDeveloped(vec3 shown)
{
    return vec4(DarkerInCorners(shown) + GradeNoise(gl_FragCoord.xy), 1.0);
}
