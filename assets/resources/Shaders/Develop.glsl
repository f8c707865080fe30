#include "Frame.glsl"

// A filmic curve and the screen's gamma in one: within a third of a step of 255 of
// pow((x (2.51 x + 0.03)) / (x (2.43 x + 0.59) + 0.14), 1 / 2.2), for one root and one division.
vec3 FilmicOfRoot(vec3 s)
{
    return min(s * (0.66646 + s * (1.198 + s * 14.08383)) / (1.0 + s * (1.26009 + s * (1.51453 + s * 13.83924))), 1.0);
}

vec3 Contrasted(vec3 x)
{
    return mix(x, x * x * (3.0 - 2.0 * x), GradeCurve.y);
}

// Contrast, and a tint for dark and bright.
vec3 Printed(vec3 x)
{
    float grey = dot(x, vec3(0.299, 0.587, 0.114));
    x = Contrasted(mix(vec3(grey), x, GradeCurve.z));
    return x + GradeShadows.rgb * ((1.0 - grey) * (1.0 - grey) * grey * 4.0) + GradeLights.rgb * (grey * grey);
}

// From linear light through exposure and the curve.
vec3 Developed(vec3 light)
{
    return Printed(FilmicOfRoot(sqrt(max(light * GradeCurve.x, 0.0))));
}
