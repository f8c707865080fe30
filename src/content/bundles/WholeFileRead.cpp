#include "content/bundles/WholeFileRead.h"

#include "engine/Engine.h"

#include <algorithm>
#include <atomic>
#include <fstream>

/// Between the reading thread and the main one.
struct WholeFileRead::Shared
{
    void Read(const std::filesystem::path& file);

    std::atomic<float> progress = 0.0f;
    std::atomic<bool> isStopped = false;
    std::atomic<bool> isCompleted = false;
    std::vector<std::byte> data; // the main thread's once completed
    std::string error;
};

void WholeFileRead::Shared::Read(const std::filesystem::path& file)
{
    constexpr size_t Chunk = 1 << 20;
    std::error_code missing;
    const uintmax_t size = std::filesystem::file_size(file, missing);
    std::ifstream stream(file, std::ios::binary);
    if (missing || !stream)
    {
        error = "the file cannot be opened";
        return;
    }
    data.resize(size);
    for (size_t read = 0; read < size && !isStopped; progress = static_cast<float>(read) / static_cast<float>(size))
    {
        const size_t part = std::min(Chunk, size - read);
        if (!stream.read(reinterpret_cast<char*>(data.data()) + read, static_cast<std::streamsize>(part)))
        {
            error = "the file cannot be read";
            return;
        }
        read += part;
    }
}

WholeFileRead::WholeFileRead(std::filesystem::path file) : m_shared(std::make_shared<Shared>())
{
    engine::Engine::InBackground([shared = m_shared, file = std::move(file)] {
        try
        {
            shared->Read(file);
        }
        catch (const std::exception& error)
        {
            shared->error = error.what();
        }
        shared->isCompleted = true;
    });
}

WholeFileRead::~WholeFileRead()
{
    m_shared->isStopped = true;
}

float WholeFileRead::Progress() const
{
    return m_shared->progress;
}

bool WholeFileRead::Completed() const
{
    return m_shared->isCompleted;
}

const std::string& WholeFileRead::Error() const
{
    return m_shared->error;
}

std::vector<std::byte> WholeFileRead::TakeData() const
{
    return std::move(m_shared->data);
}
