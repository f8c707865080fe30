#pragma once

#include "base/Errors.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>

namespace Brenzo::Core::Storage
{

/// The disk refused: full, read-only, failing, or the file is not there. Never said of what a file contains.
class FileError : public base::Error
{
public:
    using Error::Error;
};

/// An open file, and the operations on closed ones that a save is made of. Every failure is a FileError.
class File
{
public:
    static File OpenToRead(const std::string& path);
    /// Makes the file, or empties the one that is there.
    static File Create(const std::string& path);
    /// What is written goes behind what is there.
    static File OpenToAppend(const std::string& path);

    File(File&& other) noexcept;
    File& operator=(File&& other) noexcept;
    ~File();

    uint64_t Size() const;
    /// Reads until the bytes are filled or the file ends, and tells how many it read.
    size_t Read(std::span<uint8_t> bytes);
    void Write(std::span<const uint8_t> bytes);
    /// In the place of one that is there; the next write goes on at the end.
    void Replace(uint64_t position, uint8_t byte);
    /// Returns when the file would outlive a power loss.
    void Sync();
    void Close();

    /// None when there is no such file.
    static std::optional<uint64_t> SizeOf(const std::string& path);
    static bool Exists(const std::string& path) { return SizeOf(path).has_value(); }
    /// Replaces the file at the new path in one step.
    static void Move(const std::string& from, const std::string& to);
    /// Afterwards the content is found under both paths; the new one is replaced in one step.
    static void Copy(const std::string& from, const std::string& to);
    static void Cut(const std::string& path, uint64_t size);
    /// Having no such file is fine.
    static void Delete(const std::string& path);

    enum class Operation
    {
        Open,
        Read,
        Write,
        Sync,
        Move,
        Copy,
        Cut,
        Delete,
    };
    /// Called before each operation. Tests play a failing disk by raising a FileError from it.
    static inline std::function<void(Operation operation, const std::string& path)> s_onOperation;

private:
    File(const std::string& path, int flags);
    static void Announce(Operation operation, const std::string& path);

    std::string m_path;
    int m_handle = -1;
};

} // namespace Brenzo::Core::Storage
