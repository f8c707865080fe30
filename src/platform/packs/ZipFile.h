#pragma once

#include <cstdint>
#include <iosfwd>
#include <memory>
#include <string>
#include <vector>

/// Reads ZIP archives of which nobody knows whether they are whole: a damaged one has fewer entries, or none.
class ZipFile
{
public:
    enum class Compression : uint16_t
    {
        Store = 0,
        Deflate = 8,
        Invalid = 0xFFFF, // any other
    };
    struct Entry
    {
        Compression Mode = Compression::Invalid;
        uint32_t Offset = 0; // of its own header
        uint32_t CompressedSize = 0;
        uint32_t UncompressedSize = 0;
        std::string FileName;
    };

    explicit ZipFile(std::string bytes);
    explicit ZipFile(std::unique_ptr<std::istream> archive);
    ~ZipFile();

    /// True when all of it was written.
    bool Extract(const Entry& entry, std::ostream& output);

    std::vector<Entry> Entries;

private:
    void ReadEntries();
    /// Less at the end of the archive.
    std::string Read(size_t length);
    void GoTo(uint64_t place);
    void Skip(uint32_t length);
    bool Copy(uint32_t length, std::ostream& output);
    bool Inflate(uint32_t length, std::ostream& output);

    std::unique_ptr<std::istream> m_archive;
};
