/*
 * Writes go to a sibling file; Dispose syncs it to disk, copies the present file to ".bak" and
 * moves the sibling into place. A save destroyed before that deletes the sibling.
 */
#include "core/storage/AtomicSave.h"

#include "core/storage/File.h"

#include <filesystem>

namespace Brenzo::Core
{

using Storage::File;
using Storage::FileError;

AAtomicSave::AAtomicSave(std::string destinationPath) : m_destinationPath(std::move(destinationPath))
{
    m_stream.open(TemporaryPath(), std::ios::binary | std::ios::trunc);
    if (!m_stream)
        throw FileError("Cannot open " + TemporaryPath());
}

AAtomicSave::~AAtomicSave()
{
    if (m_isDisposed)
        return;
    m_stream.close();
    std::error_code ignored;
    std::filesystem::remove(TemporaryPath(), ignored);
}

void AAtomicSave::Dispose()
{
    if (m_isDisposed)
        return;
    // Closing writes out what the stream still buffers, so a full disk may show only in the check
    // after it.
    m_stream.close();
    if (!m_stream)
        throw FileError("Cannot write " + TemporaryPath());
    File::OpenToAppend(TemporaryPath()).Sync(); // else a power loss could leave an empty file under the final name
    if (File::Exists(m_destinationPath))
        File::Copy(m_destinationPath, m_destinationPath + ".bak");
    File::Move(TemporaryPath(), m_destinationPath);
    // Set last, so that after an error in an earlier step the destructor still deletes the
    // sibling.
    m_isDisposed = true;
}

} // namespace Brenzo::Core
