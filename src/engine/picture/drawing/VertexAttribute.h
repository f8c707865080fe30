#pragma once

#include <GLES3/gl3.h>

#include <cstddef>

namespace engine
{

/// Tells the bound vertex array where a value lies in each vertex of the bound buffer. Bytes stand for 0 to 1.
template <typename Vertex>
void DescribeAttribute(GLuint location, GLint count, GLenum type, size_t offset)
{
    glEnableVertexAttribArray(location);
    glVertexAttribPointer(location, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                          reinterpret_cast<const void*>(offset));
}

} // namespace engine
