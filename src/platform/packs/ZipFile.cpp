/*
 * Lists a ZIP archive from the directory at its end and unpacks single entries into a stream. The
 * constructor runs ReadEntries, which finds the end record, follows it to the central directory
 * and fills Entries; Extract later goes to the entry's own header and copies or inflates what
 * follows. All methods share the one read position of m_archive, so each job begins with GoTo and
 * then relies on reading in order.
 */
#include "platform/packs/ZipFile.h"

#include <zlib.h>

#include <algorithm>
#include <istream>
#include <ostream>
#include <sstream>
#include <string_view>

namespace
{

constexpr size_t MinEndRecordSize = 22;
// The 22 fixed bytes and a comment of at most 65535 make 65557, so the record has to start within
// that many bytes of the end.
constexpr size_t MaxEndRecordSize = 65557; // with the longest comment
constexpr size_t MinCentralDirectorySize = 46;
constexpr size_t MinFileHeaderSize = 30;
// None of the signatures holds a zero byte, so each view gets its full four characters from the
// literal.
constexpr std::string_view EndRecordSignature = "PK\5\6";
constexpr std::string_view CentralDictionaryHeaderSignature = "PK\1\2";
constexpr std::string_view FileHeaderSignature = "PK\3\4";
constexpr uint32_t ChunkSize = 65536;

// Reads a little-endian number from its last byte down: the bytes 34 12 (hex) give 0x12 first,
// then 0x1234. It gathers in 32 bits, so Number may have four bytes at most. Reading past the end
// throws, which is why callers check the length first.
template <typename Number>
Number NumberAt(std::string_view bytes, size_t place)
{
    uint32_t number = 0;
    for (size_t i = sizeof(Number); i-- > 0;)
        number = number << 8 | static_cast<uint8_t>(bytes.at(place + i));
    return static_cast<Number>(number);
}

// An entry with another method, such as 12, is still listed, but Extract returns false for it.
ZipFile::Compression ToMode(uint16_t method)
{
    const auto mode = static_cast<ZipFile::Compression>(method);
    const bool isKnown = mode == ZipFile::Compression::Store || mode == ZipFile::Compression::Deflate;
    return isKnown ? mode : ZipFile::Compression::Invalid;
}

} // namespace

ZipFile::ZipFile(std::string bytes) : ZipFile(std::make_unique<std::istringstream>(std::move(bytes))) {}

ZipFile::ZipFile(std::unique_ptr<std::istream> archive) : m_archive(std::move(archive))
{
    ReadEntries();
}

// Defined here because deleting the stream needs the full type, which the header only declares.
ZipFile::~ZipFile() = default;

std::string ZipFile::Read(size_t length)
{
    std::string bytes(length, '\0');
    m_archive->read(bytes.data(), static_cast<std::streamsize>(length));
    bytes.resize(static_cast<size_t>(m_archive->gcount()));
    return bytes;
}

void ZipFile::GoTo(uint64_t place)
{
    // A read past the end leaves the stream failed, and seekg does nothing on a failed stream, so
    // the flags go first.
    m_archive->clear();
    m_archive->seekg(static_cast<std::streamoff>(place));
}

void ZipFile::Skip(uint32_t length)
{
    m_archive->seekg(length, std::ios::cur);
}

void ZipFile::ReadEntries()
{
    m_archive->seekg(0, std::ios::end);
    // A failed tellg gives -1, which becomes a size of 0 and so an archive without entries.
    const auto size = static_cast<size_t>(std::max<std::streamoff>(m_archive->tellg(), 0));
    GoTo(size - std::min(size, MaxEndRecordSize));
    const std::string tail = Read(std::min(size, MaxEndRecordSize));
    if (tail.size() < MinEndRecordSize)
        return;
    // From the end: an archive within the archive has such a record too.
    const size_t record = tail.rfind(EndRecordSignature, tail.size() - MinEndRecordSize);
    if (record == std::string::npos)
        return;
    const uint64_t start = NumberAt<uint32_t>(tail, record + 16);
    // Added in 64 bits, as the sum of two 32-bit numbers could wrap.
    const uint64_t end = start + NumberAt<uint32_t>(tail, record + 12);
    GoTo(start);
    for (uint64_t place = start; place < end;)
    {
        // On a short or foreign header the loop stops, and the entries read so far remain.
        const std::string header = Read(MinCentralDirectorySize);
        if (header.size() < MinCentralDirectorySize || !header.starts_with(CentralDictionaryHeaderSignature) ||
            NumberAt<uint16_t>(header, 34) != 0) // on another disk
            return;
        const uint32_t nameLength = NumberAt<uint16_t>(header, 28);
        const uint32_t otherLength = NumberAt<uint16_t>(header, 30) + NumberAt<uint16_t>(header, 32);
        Entries.push_back({.Mode = ToMode(NumberAt<uint16_t>(header, 10)),
                           .Offset = NumberAt<uint32_t>(header, 42),
                           .CompressedSize = NumberAt<uint32_t>(header, 20),
                           .UncompressedSize = NumberAt<uint32_t>(header, 24),
                           .FileName = Read(nameLength)});
        Skip(otherLength);
        // Must advance by just what was read and skipped: a name of 8 bytes and nothing else makes
        // 46 + 8 = 54.
        place += MinCentralDirectorySize + nameLength + otherLength;
    }
}

bool ZipFile::Extract(const Entry& entry, std::ostream& output)
{
    GoTo(entry.Offset);
    const std::string header = Read(MinFileHeaderSize);
    if (header.size() < MinFileHeaderSize || !header.starts_with(FileHeaderSignature))
        return false;
    // The name and extra field are measured anew, since their lengths here may differ from those
    // in the central directory. The sizes come from the entry instead, because a local header may
    // leave them at zero.
    Skip(NumberAt<uint16_t>(header, 26) + NumberAt<uint16_t>(header, 28));
    if (entry.Mode == Compression::Store)
        return Copy(entry.UncompressedSize, output);
    return entry.Mode == Compression::Deflate && Inflate(entry.UncompressedSize, output);
}

bool ZipFile::Copy(uint32_t length, std::ostream& output)
{
    // 70000 bytes go as 65536 and then 4464. If the archive ends early, the result is false, but
    // what was written stays in the output.
    while (length > 0)
    {
        const std::string chunk = Read(std::min(length, ChunkSize));
        if (chunk.empty())
            return false;
        output << chunk;
        length -= static_cast<uint32_t>(chunk.size());
    }
    return output.good();
}

bool ZipFile::Inflate(uint32_t length, std::ostream& output)
{
    z_stream stream{};
    // The negative window size tells zlib to expect bare deflate data, as ZIP stores it.
    if (inflateInit2(&stream, -MAX_WBITS) != Z_OK) // without a header
        return false;
    std::string packed;
    std::string chunk(ChunkSize, '\0');
    for (int state = Z_OK; length > 0 && state == Z_OK;)
    {
        // Refills only when all input is used up, because next_in points into packed. The read may
        // run past this entry, which does no harm as deflate data marks its own end. At the end of
        // the archive the input stays empty, inflate can get no further and its error ends the
        // loop.
        if (stream.avail_in == 0)
        {
            packed = Read(ChunkSize);
            stream.next_in = reinterpret_cast<Bytef*>(packed.data());
            stream.avail_in = static_cast<uInt>(packed.size());
        }
        // Caps the output at what is still owed, so no more than the entry's size is written.
        const uint32_t wanted = std::min(length, ChunkSize);
        stream.next_out = reinterpret_cast<Bytef*>(chunk.data());
        stream.avail_out = wanted;
        state = inflate(&stream, Z_NO_FLUSH);
        const uint32_t made = wanted - stream.avail_out;
        output.write(chunk.data(), made);
        length -= made;
    }
    inflateEnd(&stream);
    return length == 0 && output.good();
}
