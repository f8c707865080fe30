#pragma once

#include "engine/picture/Picture.h"
#include "engine/routines/Routine.h"

#include <array>
#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine
{

/// Compiles shaders in other processes, one for each processor, so that the driver's cache has them when they are
/// warmed up here. A software driver takes a tenth of a second for each, and a level needs seventy.
class ShaderCompilers
{
public:
    /// The one to start; until it is named nobody helps. Given this option alone, it has to call Help.
    static void SetProgram(std::filesystem::path program);
    static constexpr std::string_view Option = "--compile-shaders";
    /// What such a process does, and its exit status.
    static int Help();

    ShaderCompilers() = default;
    ShaderCompilers(const ShaderCompilers&) = delete;
    ShaderCompilers& operator=(const ShaderCompilers&) = delete;
    /// Nobody begins another one.
    ~ShaderCompilers();

    /// As in Picture::WarmUp.
    void Add(const Shader& shader, std::span<const std::string> keywords, ShaderUse use);
    /// In the order in which they were added. None when nobody can help, or needs to.
    std::shared_ptr<Operation> Start();
    /// 0 to 1
    float Progress() const;

private:
    struct Task
    {
        std::array<char, 64> shader;
        std::array<char, 128> keywords; // with spaces between them
        ShaderUse use;
    };
    struct Sheet;
    static std::shared_ptr<Sheet> Open(int file);

    std::vector<Task> m_tasks;
    std::shared_ptr<Sheet> m_sheet; // which all processes see
};

} // namespace engine
