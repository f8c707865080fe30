/*
 * Shares a list of shaders among helper processes through one block of shared memory. Add collects
 * tasks, and Start copies them into a Sheet together with the quality and the wind, then spawns
 * helpers that receive the sheet as their standard input. In each of them Help claims tasks
 * through `next` and counts them in `done`, which Progress reads on the starting side. SetProgram
 * and Add therefore have to come before Start, and both programs must agree on the layout of
 * Sheet.
 */
#include "engine/picture/ShaderCompilers.h"

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/picture/Shader.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <sstream>

namespace engine
{

namespace
{

constexpr size_t MostTasks = 256;
constexpr int MostProcesses = 8;
constexpr int MemoryForEach = 512; // megabytes that the machine has; a fifth of it is used

std::filesystem::path g_program;

/// It reads the sheet, and keeps its words to itself: what does not compile is reported by whoever draws it.
pid_t StartHelper(int sheet)
{
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    // The copy made by dup2 is not closed on exec, although the original descriptor is, so the
    // helper still has the sheet.
    posix_spawn_file_actions_adddup2(&files, sheet, STDIN_FILENO);
    posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
    posix_spawn_file_actions_addopen(&files, STDERR_FILENO, "/dev/null", O_WRONLY, 0);
    // posix_spawn takes pointers to writable characters, hence the local copies.
    std::string program = g_program.string();
    std::string option(ShaderCompilers::Option);
    const std::array<char*, 3> arguments = {program.data(), option.data(), nullptr};
    pid_t helper = 0;
    const int error = posix_spawn(&helper, program.c_str(), &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    // posix_spawn returns its error instead of setting errno; 0 stands for no helper.
    return error == 0 ? helper : 0;
}

} // namespace

struct ShaderCompilers::Sheet
{
    PictureQuality quality;
    Vector4 wind;
    // The next task to claim. It may run past `count`, as each helper raises it once more before
    // it stops.
    std::atomic<uint32_t> next;
    std::atomic<uint32_t> done;
    uint32_t count;
    std::array<Task, MostTasks> tasks;
};

std::shared_ptr<ShaderCompilers::Sheet> ShaderCompilers::Open(int file)
{
    void* memory = mmap(nullptr, sizeof(Sheet), PROT_READ | PROT_WRITE, MAP_SHARED, file, 0);
    if (memory == MAP_FAILED)
        return nullptr;
    // Unmaps instead of deleting, since the memory came from mmap. The mapping outlives the
    // descriptor, which Start closes.
    return {static_cast<Sheet*>(memory), [](Sheet* sheet) { munmap(sheet, sizeof(Sheet)); }};
}

void ShaderCompilers::SetProgram(std::filesystem::path program)
{
    g_program = std::move(program);
}

ShaderCompilers::~ShaderCompilers()
{
    // Makes the next claim of each helper fail. A task already begun is still finished, and
    // nothing waits for it here.
    if (m_sheet)
        m_sheet->next = m_sheet->count;
}

void ShaderCompilers::Add(const Shader& shader, std::span<const std::string> keywords, ShaderUse use)
{
    std::string words;
    for (const std::string& keyword : keywords)
        words += keyword + ' ';
    Task task{.shader = {}, .keywords = {}, .use = use};
    const std::string name = shader.Path();
    // The comparisons leave room for the closing zero that Help relies on: a name of 63 characters
    // fits into the 64, one of 64 does not.
    if (m_tasks.size() == MostTasks || name.size() >= task.shader.size() || words.size() >= task.keywords.size())
        return; // it is compiled when it is warmed up
    std::ranges::copy(name, task.shader.begin());
    std::ranges::copy(words, task.keywords.begin());
    m_tasks.push_back(task);
}

std::shared_ptr<Operation> ShaderCompilers::Start()
{
    const bool isOfUse = Device::Get().drawsInSoftware && !g_program.empty() && !m_tasks.empty();
    const int file = isOfUse ? memfd_create("shaders", MFD_CLOEXEC) : -1;
    if (file < 0)
        return nullptr;
    // The file grows by zeros, so `next` and `done` start at 0 without being written.
    if (ftruncate(file, sizeof(Sheet)) == 0)
        m_sheet = Open(file);
    std::vector<pid_t> helpers;
    if (m_sheet)
    {
        static constexpr ShaderValueId Wind("_Wind");
        // The sheet has to be complete before the first helper starts, because that one reads it
        // straight away.
        m_sheet->quality = Picture::Quality();
        m_sheet->wind = Picture::GlobalValues().GetVector(Wind);
        m_sheet->count = static_cast<uint32_t>(m_tasks.size());
        std::ranges::copy(m_tasks, m_sheet->tasks.begin());
        const Device::Facts& device = Device::Get();
        // With 8 cores and 2048 megabytes this is min(8, 4, 8) = 4. Below 512 megabytes it is 0,
        // and the loop still starts one.
        const int most = std::min({device.cores, device.memoryMegabytes / MemoryForEach, MostProcesses});
        for (int i = 0; i < std::max(most, 1); ++i)
            if (const pid_t helper = StartHelper(file))
                helpers.push_back(helper);
    }
    close(file);
    if (helpers.empty())
        return nullptr;
    // Waiting also reaps the helpers, so none stays behind as a zombie, and the operation ends
    // with the last of them.
    return Engine::InBackground([helpers] {
        for (const pid_t helper : helpers)
            waitpid(helper, nullptr, 0);
    });
}

float ShaderCompilers::Progress() const
{
    return m_sheet ? static_cast<float>(m_sheet->done) / static_cast<float>(m_sheet->count) : 0.0f;
}

int ShaderCompilers::Help()
{
    const std::shared_ptr<Sheet> sheet = Open(STDIN_FILENO);
    if (!sheet)
        return EXIT_FAILURE;
    EngineSettings settings;
    settings.display = EngineSettings::Display::OffScreen;
    const Engine engine(settings);
    // Taken over before the first task, so that shaders are compiled under the settings of the
    // process that wants them.
    Picture::Quality() = sheet->quality;
    Picture::GlobalValues().Set("_Wind", sheet->wind);
    // The atomic increment gives each helper an index of its own. With 3 tasks and two helpers,
    // the values 3 and 4 end the loops.
    for (uint32_t next = sheet->next++; next < sheet->count; next = sheet->next++)
    {
        const Task& task = sheet->tasks[next];
        std::vector<std::string> keywords;
        std::istringstream words(task.keywords.data());
        for (std::string word; words >> word;)
            keywords.push_back(word);
        const bool isOverPicture = task.use == ShaderUse::OverPicture;
        if (const auto* shader = Assets::Find<Shader>(task.shader.data()))
            Picture::WarmUp(*shader, keywords, isOverPicture ? ShaderUse::OverPicture : ShaderUse::Rare);
        // Counted even when the shader was not found, so that Progress can still reach 1.
        ++sheet->done;
    }
    return EXIT_SUCCESS;
}

} // namespace engine
