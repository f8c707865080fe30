// The vertex stage of passes over a whole picture, or over what lies above LOWEST: one triangle that covers it.
#ifndef LOWEST
#define LOWEST 0.0
#endif
out vec2 vPlace;
void main()
{
    vPlace = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : LOWEST);
    gl_Position = vec4(vPlace * 2.0 - 1.0, 0.0, 1.0);
}
