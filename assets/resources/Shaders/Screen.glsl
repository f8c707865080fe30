// The vertex stage of passes over a whole picture: one triangle that covers it.
out vec2 vPlace;
void main()
{
    vPlace = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    gl_Position = vec4(vPlace * 2.0 - 1.0, 0.0, 1.0);
}
