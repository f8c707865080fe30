#pragma once

#include "base/Errors.h"

#include <filesystem>

/// Keeps a second game out of the data folder: each would write its save over the other's. The lock is on the folder
/// itself, so it needs no right to write, and ends with the process however that ends.
class FolderLock
{
public:
    class TakenError : public base::Error
    {
    public:
        using Error::Error;
    };

    /// Throws TakenError when another game has the folder.
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int m_handle = -1;
};
