// Published curves that bring light of any strength between black and white.
uniform vec4 Tones;          // which one, exposure (of eyes that adapt the most), middle grey, white
uniform float ToneTableRange; // light at the end of the table
uniform sampler2D ToneTable; // of a curve drawn by hand; for eyes that adapt what they are used to

float Brightness(vec3 light)
{
    return max(dot(light, vec3(0.2126, 0.7152, 0.0722)), 1e-5);
}

vec3 Filmic(vec3 x)
{
    return (x * (0.15 * x + 0.05) + 0.004) / (x * (0.15 * x + 0.5) + 0.06) - 0.02 / 0.3;
}

vec3 Toned(vec3 light)
{
    int curve = int(Tones.x + 0.5);
    float brightness = Brightness(light);
    if (curve == 1)
        return light * (brightness / (1.0 / Tones.y + brightness) / brightness);
    if (curve == 2)
        return light * (texture(ToneTable, vec2(brightness / ToneTableRange, 0.5)).r / brightness);
    if (curve == 3)
        return Filmic(light * Tones.y * 2.0) / Filmic(vec3(11.2));
    if (curve == 4)
        return 1.0 - exp2(-light * Tones.y);
    if (curve == 5)
    {
        vec3 x = max(light * Tones.y * 0.5 - 0.004, 0.0);
        x = (x * (6.2 * x + 0.5)) / (x * (6.2 * x + 1.7) + 0.06);
        return pow(x, vec3(2.2)); // this one knows about screens
    }
    vec2 usedTo = texelFetch(ToneTable, ivec2(0), 0).xy;
    float scale = min(Tones.z / (usedTo.x + 0.001), Tones.y);
    float white = curve == 7 ? max(usedTo.y * scale, 1.0) : Tones.w;
    float scaled = brightness * scale;
    return light * (scaled * (1.0 + scaled / (white * white)) / (1.0 + scaled) / brightness);
}
