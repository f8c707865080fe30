#keywords GRADED CURRENT DISRUPT
#order Transparent
#default _Color 1 1 1 1
#default _Strength 3 0 0 0
#default _MainTex_ST 1 1 0 0
#include "Frame.glsl"

// What weapons lay over a body. Plain, it is soot that spreads behind a line of embers as _Threshold falls from 1.1 to
// 0. CURRENT: bright veins that crawl. DISRUPT: light that breaks out in spots as _Cutoff falls to 0, and shines through
// all of the body at −1; _DisplaceStrength lifts it off, towards the eye.
#pass Colour lod=399 blend=Premultiplied depthWrite=off
#define Wave(p) sin(p)
#include "Hidden/SecondSkinPass.glsl"

// For weak devices, which work out a sine much slower than a zigzag.
#pass Colour blend=Premultiplied depthWrite=off
#define Wave(p) (abs(fract((p) * 0.159155 - 0.25) * 2.0 - 1.0) * 2.0 - 1.0)
#include "Hidden/SecondSkinPass.glsl"
