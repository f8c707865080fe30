/*
 * Packs assets into zip bundles and reads them back. BundleWriter collects files in a sorted map,
 * and Finish adds an index with names, types and a content hash and hands out the archive as
 * bytes. ZipBundle::Open checks the checksum if one is given, opens the archive and lets ReadIndex
 * note where each entry lies; ReadBytes then unpacks one entry on demand. A writer given an
 * earlier bundle takes over packed files from it, so that bundle has to live until Finish has
 * closed the new archive.
 */
#include "engine/assets/ZipBundle.h"

#include "base/Errors.h"
#include "base/Hex.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/Folders.h"
#include "engine/data/Binary.h"

#include <openssl/evp.h>
#include <zip.h>
#include <zlib.h>

#include <algorithm>

namespace engine
{

namespace
{

constexpr const char* IndexName = "bundle";
constexpr uint64_t LargestFile = 256ull << 20; // bytes, unpacked

[[noreturn]] void Fail(const std::string& why)
{
    throw base::FormatError(why);
}

struct ArchiveError
{
    ArchiveError() { zip_error_init(&error); }
    ~ArchiveError() { zip_error_fini(&error); }
    std::string Text() { return zip_error_strerror(&error); }
    zip_error_t error;
};

/// The library notes in its first call what an archive has to be capable of. A second thread that came meanwhile would
/// hear that it may not write.
void PrepareLibrary()
{
    [[maybe_unused]] static const bool isPrepared = [] {
        zip_discard(zip_open_from_source(zip_source_buffer_create(nullptr, 0, 0, nullptr), ZIP_TRUNCATE, nullptr));
        return true;
    }();
}

// Takes over the source: on success the archive owns it, and on failure it is freed here before
// the throw. The result is never null.
zip* OpenArchive(zip_source_t* source, int flags)
{
    PrepareLibrary();
    ArchiveError error;
    zip* archive = source ? zip_open_from_source(source, flags, &error.error) : nullptr;
    if (!archive)
    {
        zip_source_free(source);
        Fail(error.Text());
    }
    return archive;
}

/// Packing again what is packed hardly makes it smaller, and the first frame of a start waits for the letters.
bool IsStoredAsItIs(std::string_view file)
{
    return file.ends_with(".png") || file.ends_with(".sound") || file.ends_with(".font");
}

/// A file of another archive, still packed.
zip_source_t* PackedSource(zip_t* target, zip_t* from, uint64_t index)
{
#if LIBZIP_VERSION_MAJOR > 1 || LIBZIP_VERSION_MINOR >= 10
    return zip_source_zip_file(target, from, index, ZIP_FL_COMPRESSED, 0, -1, nullptr);
#else
    return zip_source_zip(target, from, index, 0, 0, -1);
#endif
}

void Check(std::span<const std::byte> bytes, uint32_t checksum)
{
    if (checksum != 0 && Checksum(bytes) != checksum)
        Fail("its checksum is wrong");
}

} // namespace

uint32_t Checksum(std::span<const std::byte> bytes)
{
    return static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

std::string ContentHashOf(std::span<const std::byte> bytes)
{
    // SHA-256 gives 32 bytes, of which the first 16 are kept; at two digits each they make the 32
    // digits of the hash.
    unsigned char digest[EVP_MAX_MD_SIZE];
    if (!EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_sha256(), nullptr))
        throw base::InvalidOperationError("SHA-256 is not available.");
    return base::ToHex(std::span(digest, 16));
}

std::shared_ptr<const ZipBundle> ZipBundle::Open(const std::filesystem::path& file, uint32_t checksum)
{
    if (checksum != 0)
    {
        const std::optional<std::string> bytes = ReadWholeFile(file);
        if (!bytes)
            Fail("it cannot be read");
        Check(std::as_bytes(std::span(*bytes)), checksum);
    }
    // The constructor is private, which rules out make_shared. From here on the destructor closes
    // the archive, also when ReadIndex throws.
    const std::shared_ptr<ZipBundle> bundle(new ZipBundle);
    ArchiveError error;
    bundle->m_archive = OpenArchive(zip_source_file_create(file.c_str(), 0, -1, &error.error), ZIP_RDONLY);
    bundle->ReadIndex();
    return bundle;
}

std::shared_ptr<const ZipBundle> ZipBundle::Open(std::vector<std::byte> bytes, uint32_t checksum)
{
    Check(bytes, checksum);
    const std::shared_ptr<ZipBundle> bundle(new ZipBundle);
    // The bytes move into the bundle before the source is made, because the source points at them
    // and does not copy. They must stay unchanged as long as the archive is open.
    bundle->m_bytes = std::move(bytes);
    ArchiveError error;
    bundle->m_archive = OpenArchive(
        zip_source_buffer_create(bundle->m_bytes.data(), bundle->m_bytes.size(), 0, &error.error), ZIP_RDONLY);
    bundle->ReadIndex();
    return bundle;
}

ZipBundle::~ZipBundle()
{
    // m_archive is null when OpenArchive threw. Discarding closes without writing, and m_bytes is
    // still alive here, since members go after the destructor's body.
    if (m_archive)
        zip_discard(m_archive);
}

void ZipBundle::ReadIndex()
{
    const zip_int64_t indexFile = zip_name_locate(m_archive, IndexName, 0);
    if (indexFile < 0)
        Fail("it is no bundle");
    const DataNode index = ParseBinary(ReadFile(static_cast<uint64_t>(indexFile)));
    m_name = index["name"].Text();
    m_contentHash = index["hash"].Text();
    for (const DataNode& dependency : index["dependencies"].Items())
        m_dependencies.push_back(dependency.Text());

    // The writer sorted both, so they are walked side by side.
    const DataNode::Map& types = index["types"].Entries();
    // This steps forward only on a match, so the files in the archive have to follow the order of
    // the map's keys.
    auto type = types.begin();
    const zip_int64_t count = zip_get_num_entries(m_archive, 0);
    for (zip_int64_t i = 0; i < count; ++i)
    {
        const char* name = zip_get_name(m_archive, static_cast<uint64_t>(i), ZIP_FL_ENC_RAW);
        // Entry numbers leave out the index, so they differ from archive positions behind it: with
        // "a.data", "bundle" and "c.png", m_files becomes {0, 2}, and ReadBytes(1) unpacks
        // position 2.
        if (i == indexFile || !name)
            continue;
        const bool isTyped = type != types.end() && type->key == name;
        zip_stat_t stat;
        const bool hasSize = zip_stat_index(m_archive, static_cast<uint64_t>(i), 0, &stat) == 0;
        AddEntry(name, isTyped ? type->value.Text() : std::string_view(), hasSize ? stat.size : 0);
        type += isTyped;
        m_files.push_back(static_cast<uint64_t>(i));
    }
}

std::vector<std::byte> ZipBundle::ReadBytes(size_t entry) const
{
    return ReadFile(m_files.at(entry));
}

std::vector<std::byte> ZipBundle::ReadFile(uint64_t index) const
{
    // Taken first and released last, so the file handle below is closed while the lock is still
    // held. The size is checked before anything is allocated: 9 packed bytes may claim at most (9
    // + 1) * 1100 = 11000.
    const std::scoped_lock lock(m_mutex);
    zip_stat_t stat;
    if (zip_stat_index(m_archive, index, 0, &stat) != 0 || !(stat.valid & ZIP_STAT_SIZE))
        Fail("it has no such file");
    // Packing never makes a file smaller than a thousandth, so a tiny file cannot claim all memory.
    if (stat.size > LargestFile || stat.size > (stat.comp_size + 1) * 1100)
        Fail("a file in it has an impossible size");

    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(m_archive, index, 0), zip_fclose);
    std::vector<std::byte> bytes(stat.size);
    size_t done = 0;
    zip_int64_t read = 1;
    while (file && read > 0 && done < bytes.size())
    {
        read = zip_fread(file.get(), bytes.data() + done, bytes.size() - done);
        done += static_cast<size_t>(std::max<zip_int64_t>(read, 0));
    }
    // Only reading past the end compares the checksum.
    std::byte beyond;
    // At the end of an intact file this read gives 0; 1 means that the file is longer than its
    // stated size, -1 that reading or the checksum failed.
    if (!file || done != bytes.size() || zip_fread(file.get(), &beyond, 1) != 0)
        Fail(std::string(stat.valid & ZIP_STAT_NAME ? stat.name : "a file in it") + " is damaged");
    return bytes;
}

zip_source* ZipBundle::PackedFile(zip* target, const std::string& file, std::span<const std::byte> bytes) const
{
    const zip_int64_t found = zip_name_locate(m_archive, file.c_str(), 0);
    const auto index = static_cast<uint64_t>(found);
    zip_stat_t stat;
    // The cheap comparisons come first: method, size and CRC-32 as the archive notes them. Equal
    // checksums do not prove equal bytes, so the file is then unpacked and compared in full.
    if (found < 0 || zip_stat_index(m_archive, index, 0, &stat) != 0 || stat.comp_method != ZIP_CM_DEFLATE ||
        stat.size != bytes.size() || stat.crc != Checksum(bytes))
        return nullptr;
    // A damaged file in the earlier bundle must not stop the new one; on null the writer packs its
    // own bytes.
    try
    {
        return std::ranges::equal(ReadFile(index), bytes) ? PackedSource(target, m_archive, index) : nullptr;
    }
    catch (const base::FormatError&)
    {
        return nullptr; // damaged
    }
}

BundleWriter::BundleWriter(std::string name, std::vector<std::string> dependencies)
    : m_name(std::move(name)), m_dependencies(std::move(dependencies))
{}

void BundleWriter::Add(std::string file, std::vector<std::byte> bytes)
{
    m_files[std::move(file)] = std::move(bytes);
}

void BundleWriter::Add(std::string file, const DataNode& data)
{
    if (file.ends_with("." + std::string(AssetKinds::Data)))
        m_types[file] = data["type"].Text();
    m_files[std::move(file)] = ToBinary(data);
}

void BundleWriter::TakeFrom(std::shared_ptr<const ZipBundle> earlier)
{
    m_earlier = std::move(earlier);
}

std::vector<std::byte> BundleWriter::Finish()
{
    DataNode index;
    index.Set("name", m_name);
    DataNode& dependencies = index.Set("dependencies", DataNode::List());
    for (const std::string& dependency : m_dependencies)
        dependencies.Append(dependency);
    DataNode& types = index.Set("types", DataNode::Map());
    for (const auto& [file, type] : m_types)
        types.Append(file, type);

    // The hash covers the index and then each file's name and own hash, in the map's order. It has
    // to be taken before "hash" is set and before the index joins m_files, or it would have to
    // contain itself.
    std::string all = ContentHashOf(ToBinary(index));
    for (const auto& [file, bytes] : m_files)
        all += file + '\n' + ContentHashOf(bytes);
    m_contentHash = ContentHashOf(std::as_bytes(std::span(all)));
    index.Set("hash", m_contentHash);
    m_files[IndexName] = ToBinary(index);

    ArchiveError error;
    zip_source_t* target = zip_source_buffer_create(nullptr, 0, 0, &error.error);
    zip* archive = OpenArchive(target, ZIP_TRUNCATE);
    // zip_close gives up the archive's hold on the target; this second one keeps the written bytes
    // readable until zip_source_free below.
    zip_source_keep(target);
    for (const auto& [file, bytes] : m_files)
    {
        zip_source_t* source =
            m_earlier && !IsStoredAsItIs(file) ? m_earlier->PackedFile(archive, file, bytes) : nullptr;
        // The buffer is not copied, and the library reads it in zip_close, so m_files must stay as
        // it is until then.
        if (!source)
            source = zip_source_buffer(archive, bytes.data(), bytes.size(), 0);
        const zip_int64_t added = zip_file_add(archive, file.c_str(), source, ZIP_FL_ENC_UTF_8);
        if (added < 0)
            Fail(file + ": " + zip_strerror(archive));
        constexpr uint32_t level = 6; // the highest takes three times as long, for a hundredth of the size
        zip_set_file_compression(archive, static_cast<uint64_t>(added),
                                 IsStoredAsItIs(file) ? ZIP_CM_STORE : ZIP_CM_DEFLATE, level);
        // A DOS date holds the day in the lowest 5 bits, the month in the next 4 and the years
        // since 1980 above: 0x21 is 1 << 5 | 1, so year 0, month 1, day 1.
        constexpr uint16_t firstOf1980 = 0x21; // the clock must not show in the output
        zip_file_set_dostime(archive, static_cast<uint64_t>(added), 0, firstOf1980, 0);
    }
    if (zip_close(archive) != 0)
        Fail(m_name + ": " + zip_strerror(archive));

    zip_stat_t stat;
    zip_source_open(target);
    zip_source_stat(target, &stat);
    std::vector<std::byte> packed(stat.size);
    zip_source_read(target, packed.data(), packed.size());
    zip_source_close(target);
    zip_source_free(target);
    return packed;
}

} // namespace engine
