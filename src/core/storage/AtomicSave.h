#pragma once

#include <fstream>
#include <string>
#include <utility>

namespace Brenzo::Core
{

/// Writes a file so that readers see the old content or the new, and never half of it: the bytes go into a sibling,
/// which takes the file's place in `Dispose`. What was there before stays beside it as ".bak".
class AAtomicSave
{
public:
    /// A save that ends without `Dispose`, as when writing it raised an error, leaves the file as it was.
    virtual ~AAtomicSave();
    AAtomicSave(const AAtomicSave&) = delete;
    AAtomicSave& operator=(const AAtomicSave&) = delete;

    /// A FileError when the disk refuses; the file is then as it was.
    void Dispose();

protected:
    explicit AAtomicSave(std::string destinationPath);

    std::ofstream m_stream;

private:
    std::string TemporaryPath() const { return m_destinationPath + ".tmp"; }

    const std::string m_destinationPath;
    bool m_isDisposed = false;
};

class AtomicSaveBinary final : public AAtomicSave
{
public:
    explicit AtomicSaveBinary(std::string destinationPath) : AAtomicSave(std::move(destinationPath)) {}
    std::ostream& BinaryStream() { return m_stream; }
};

/// In UTF-8, without a byte-order mark.
class AtomicSaveText final : public AAtomicSave
{
public:
    explicit AtomicSaveText(std::string destinationPath) : AAtomicSave(std::move(destinationPath)) {}
    std::ostream& StreamWriter() { return m_stream; }
};

} // namespace Brenzo::Core
