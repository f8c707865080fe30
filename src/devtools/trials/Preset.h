#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

/// Which files shaders are made of, by the shader's name:
///
///     { "ShaderMap": { "Lit": { "shaders": { "vertexShader": "Lit.vs", "fragmentShader": "Lit.fs" } } } }
class Preset
{
public:
    static constexpr std::string_view DEFAULT_VERTEX_SHADER = "DefaultVS.glsl";
    static constexpr std::string_view DEFAULT_FRAGMENT_SHADER = "DefaultFS.glsl";

    /// A file that cannot be read is a FileError, one of another form a FormatError.
    void Load(const std::string& path);
    std::string GetVertexShader(std::string_view shader) const;
    std::string GetFragmentShader(std::string_view shader) const;

private:
    struct Shader
    {
        std::string vertexShader;
        std::string fragmentShader;
    };
    std::map<std::string, Shader, std::less<>> shaderMap;
};
