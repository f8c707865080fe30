/*
 * Turns the system's file calls into a class that owns one open handle and raises a FileError when
 * a call fails. An opening path goes through the private constructor, reads and writes then loop
 * until the whole span is done, and the handle is given back by Close or the destructor. Announce
 * runs ahead of the system call, so a hook that raises an error leaves the disk as it was. Copy
 * builds on the other operations to put a finished file in place.
 */
#include "core/storage/File.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>
#include <vector>

namespace Brenzo::Core::Storage
{

namespace
{

constexpr mode_t OwnerOnly = S_IRUSR | S_IWUSR;

// Must follow the failed call directly, for the reason in the message is taken from errno.
[[noreturn]] void Fail(const char* action, const std::string& path)
{
    throw FileError(std::string("Cannot ") + action + " " + path + ": " + std::strerror(errno));
}

/// Repeats a call that a signal interrupted.
template <typename Call>
auto Retry(Call call)
{
    auto result = call();
    while (result < 0 && errno == EINTR)
        result = call();
    return result;
}

} // namespace

File File::OpenToRead(const std::string& path)
{
    return File(path, O_RDONLY);
}

File File::Create(const std::string& path)
{
    return File(path, O_WRONLY | O_CREAT | O_TRUNC);
}

File File::OpenToAppend(const std::string& path)
{
    File file(path, O_WRONLY); // with O_APPEND, Replace would write at the end too
    if (lseek(file.m_handle, 0, SEEK_END) < 0)
        Fail("find the end of", path);
    return file;
}

File::File(const std::string& path, int flags) : m_path(path)
{
    Announce(Operation::Open, path);
    // The mode counts just when O_CREAT makes a new file. O_CLOEXEC keeps the handle out of
    // programs that this process starts.
    m_handle = Retry([&] { return open(path.c_str(), flags | O_CLOEXEC, OwnerOnly); });
    if (m_handle < 0)
        Fail("open", path);
}

// The source is left with -1, so its destructor doesn't close the handle that moved here.
File::File(File&& other) noexcept : m_path(std::move(other.m_path)), m_handle(std::exchange(other.m_handle, -1)) {}

File& File::operator=(File&& other) noexcept
{
    // The file held before isn't closed here; it passes to the other object and closes with that.
    std::swap(m_path, other.m_path);
    std::swap(m_handle, other.m_handle);
    return *this;
}

File::~File()
{
    if (m_handle >= 0)
        close(m_handle);
}

uint64_t File::Size() const
{
    struct stat status;
    if (fstat(m_handle, &status) < 0)
        Fail("measure", m_path);
    return static_cast<uint64_t>(status.st_size);
}

size_t File::Read(std::span<uint8_t> bytes)
{
    Announce(Operation::Read, m_path);
    size_t count = 0;
    // A read may give less than was asked for, so it goes on behind what has come until nothing
    // more comes.
    while (count < bytes.size())
    {
        const ssize_t got = Retry([&] { return read(m_handle, bytes.data() + count, bytes.size() - count); });
        if (got < 0)
            Fail("read", m_path);
        if (got == 0)
            break;
        count += static_cast<size_t>(got);
    }
    return count;
}

void File::Write(std::span<const uint8_t> bytes)
{
    Announce(Operation::Write, m_path);
    while (!bytes.empty())
    {
        const ssize_t written = Retry([&] { return write(m_handle, bytes.data(), bytes.size()); });
        if (written < 0)
            Fail("write", m_path);
        bytes = bytes.subspan(static_cast<size_t>(written));
    }
}

// pwrite leaves the handle's own position alone, which is why the next Write still goes on where
// the last one ended.
void File::Replace(uint64_t position, uint8_t byte)
{
    Announce(Operation::Write, m_path);
    if (Retry([&] { return pwrite(m_handle, &byte, 1, static_cast<off_t>(position)); }) < 0)
        Fail("write", m_path);
}

void File::Sync()
{
    Announce(Operation::Sync, m_path);
    if (Retry([&] { return fsync(m_handle); }) < 0)
        Fail("secure", m_path);
}

// The handle is given up before the result is looked at, so the destructor can't close the same
// number again. For that reason an interrupted close isn't repeated either.
void File::Close()
{
    // Some file systems tell of a failed write only now.
    if (close(std::exchange(m_handle, -1)) < 0 && errno != EINTR)
        Fail("close", m_path);
}

std::optional<uint64_t> File::SizeOf(const std::string& path)
{
    struct stat status;
    if (stat(path.c_str(), &status) == 0)
        return static_cast<uint64_t>(status.st_size);
    // ENOTDIR means that a part of the path is a file, so nothing can be there. Other reasons,
    // such as a lack of rights, don't prove absence and are raised.
    if (errno == ENOENT || errno == ENOTDIR)
        return std::nullopt;
    Fail("look for", path);
}

void File::Move(const std::string& from, const std::string& to)
{
    Announce(Operation::Move, from);
    if (rename(from.c_str(), to.c_str()) < 0)
        Fail("move", from);
}

void File::Copy(const std::string& from, const std::string& to)
{
    Announce(Operation::Copy, from);
    const std::string unfinished = to + ".tmp";
    File source = OpenToRead(from);
    try
    {
        File target = Create(unfinished);
        std::vector<uint8_t> chunk(1 << 18);
        while (const size_t count = source.Read(chunk))
            target.Write(std::span(chunk).first(count));
        // Has to come before the move, or a power loss could leave the new path with content that
        // had not reached the disk.
        target.Sync();
        target.Close();
        Move(unfinished, to);
    }
    catch (const FileError&)
    {
        unlink(unfinished.c_str()); // on a full disk it would take the room that the next write needs
        throw;
    }
}

void File::Cut(const std::string& path, uint64_t size)
{
    Announce(Operation::Cut, path);
    if (Retry([&] { return truncate(path.c_str(), static_cast<off_t>(size)); }) < 0)
        Fail("shorten", path);
}

void File::Delete(const std::string& path)
{
    Announce(Operation::Delete, path);
    if (unlink(path.c_str()) < 0 && errno != ENOENT)
        Fail("delete", path);
}

void File::Announce(Operation operation, const std::string& path)
{
    if (s_onOperation)
        s_onOperation(operation, path);
}

} // namespace Brenzo::Core::Storage
