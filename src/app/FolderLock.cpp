#include "app/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

FolderLock::FolderLock(const std::filesystem::path& folder)
{
    // A folder that cannot be made, or a disk that knows no locks, is no reason to keep the player out.
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    m_handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (m_handle < 0 || flock(m_handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK)
        return;
    close(m_handle);
    throw TakenError("the game is running already, with the save in " + folder.string());
}

FolderLock::~FolderLock()
{
    if (m_handle >= 0)
        close(m_handle);
}
