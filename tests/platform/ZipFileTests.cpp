/*
 * Packs archives in memory with libzip and reads them back through ZipFile, so that the reader is
 * checked against bytes it had no part in making. Pack returns the finished archive as a string,
 * which a test may damage before handing it over. Unpack turns a failed extraction into nullopt,
 * which keeps it apart from an entry that is merely empty.
 */
#include "platform/packs/ZipFile.h"

#include <gmock/gmock.h>
#include <zip.h>

#include <optional>
#include <sstream>

namespace
{

struct Packed
{
    std::string name;
    std::string content;
    zip_int32_t method = ZIP_CM_DEFLATE;
};

/// As any other program packs it.
std::string Pack(const std::vector<Packed>& files, const std::string& comment = "")
{
    zip_error_t error;
    zip_source_t* memory = zip_source_buffer_create(nullptr, 0, 0, &error);
    // zip_close gives up the archive's hold on the source, so a second reference is taken here to
    // read the bytes afterwards; zip_source_free below drops it.
    zip_source_keep(memory);
    zip_t* archive = zip_open_from_source(memory, ZIP_TRUNCATE, &error);
    for (const Packed& file : files)
    {
        // libzip neither copies nor frees these buffers and reads them at zip_close, so the files
        // must live until then.
        const auto index = static_cast<zip_uint64_t>(zip_file_add(
            archive, file.name.c_str(), zip_source_buffer(archive, file.content.data(), file.content.size(), 0), 0));
        zip_set_file_compression(archive, index, file.method, 0);
    }
    zip_set_archive_comment(archive, comment.data(), static_cast<zip_uint16_t>(comment.size()));
    EXPECT_EQ(zip_close(archive), 0);
    zip_source_open(memory);
    zip_source_seek(memory, 0, SEEK_END);
    std::string bytes(static_cast<size_t>(zip_source_tell(memory)), '\0');
    zip_source_seek(memory, 0, SEEK_SET);
    zip_source_read(memory, bytes.data(), bytes.size());
    zip_source_free(memory);
    return bytes;
}

std::optional<std::string> Unpack(ZipFile& archive, size_t entry)
{
    std::ostringstream output;
    return archive.Extract(archive.Entries.at(entry), output) ? std::optional(output.str()) : std::nullopt;
}

std::string LongText()
{
    std::string text;
    for (int i = 0; i < 40000; ++i)
        text += std::to_string(i * 7919 % 10007);
    return text;
}

TEST(ZipFile, ReadsWhatOthersPacked)
{
    const std::string inner = Pack({{"wrong.txt", "inner"}});
    for (const std::string& comment : {std::string(), std::string("made by hand")})
    {
        // Stored, the inner archive keeps its own directory and end record readable within the
        // outer bytes, where a careless search could find them.
        ZipFile archive(Pack({{"inner.zip", inner, ZIP_CM_STORE}, {"road.txt", LongText()}, {"none", ""}}, comment));
        ASSERT_EQ(archive.Entries.size(), 3u) << "not those of the archive within";
        EXPECT_EQ(archive.Entries[1].FileName, "road.txt");
        EXPECT_EQ(Unpack(archive, 0), inner);
        EXPECT_EQ(Unpack(archive, 1), LongText());
        EXPECT_EQ(Unpack(archive, 2), "");
    }
}

TEST(ZipFile, ADamagedOneGivesWhatItCan)
{
    EXPECT_TRUE(ZipFile("").Entries.empty());
    EXPECT_TRUE(ZipFile(std::string(100, 'x')).Entries.empty());

    const std::string whole = Pack({{"a", LongText()}, {"b", "short", ZIP_CM_STORE}});
    std::string bytes = whole;
    bytes.replace(200, 2000, 2000, '\xFF'); // within the first file
    ZipFile archive(bytes);
    ASSERT_EQ(archive.Entries.size(), 2u);
    EXPECT_EQ(Unpack(archive, 0), std::nullopt);
    EXPECT_EQ(Unpack(archive, 1), "short");

    bytes = whole;
    // Without a comment the end record is the last 22 bytes, and this is the top byte of its
    // little-endian directory offset: 0x7F there means over two billion.
    bytes[bytes.size() - 3] = '\x7F'; // the directory lies beyond the end
    EXPECT_TRUE(ZipFile(bytes).Entries.empty());
}

} // namespace
