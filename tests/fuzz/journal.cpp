// Any bytes where the save should be: damaged, or signed by someone who knows the key.

#include "core/application/Application.h"
#include "core/platform/StorageFolders.h"
#include "core/storage/JournalFormat.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/log/Log.h"

#include <filesystem>
#include <fstream>
#include <unistd.h>

using namespace Brenzo::Core::Storage;

namespace
{

/// The length of each record's items stands before them. Their signatures are right, so that what they say is done.
ByteBuffer SignRecords(std::span<const uint8_t> input)
{
    const HmacSha1 hmac(KeyValueStorage::RecordKey);
    ByteBuffer file;
    file.Add(std::string_view("KV\1\0", Journal::HeaderLength));
    for (int32_t number = 0; !input.empty(); ++number)
    {
        const size_t length = std::min<size_t>(input[0], input.size() - 1);
        ByteBuffer record;
        record.Add(RecordMarker);
        record.Add(input.subspan(1, length));
        record.Add(std::string_view("@12345678"));
        const HmacSha1::Hash hash = SignRecord(hmac, record.Bytes(), number);
        record.Add(HashMarker);
        record.Add(hash);
        record.Add(EndMarker);
        file.Add(record.Bytes());
        input = input.subspan(1 + length);
    }
    return file;
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("cold-mile-fuzz-" + std::to_string(getpid()));
    static int runs = 0;
    if (size == 0)
        return 0;
    if (runs == 0)
    {
        std::filesystem::create_directories(folder);
        engine::Log::SetEcho(false);
        platform::StorageFolders::SetCurrent({.persistentData = folder, .internal = {}, .external = {}});
        std::atexit([] {
            KeyValueStorage::Dispose();
            std::filesystem::remove_all(folder);
        });
    }

    const std::span input(data + 1, size - 1);
    const ByteBuffer records = data[0] % 2 == 1 ? SignRecords(input) : ByteBuffer();
    const std::span<const uint8_t> file = data[0] % 2 == 1 ? records.Bytes() : input;
    const std::string path = folder / "input";
    std::ofstream(path, std::ios::binary).write(reinterpret_cast<const char*>(file.data()), std::ssize(file));

    Journal(path, KeyValueStorage::RecordKey).ExecuteCommands();
    KeyValueStorage::Clear();
    if (++runs % 1000 == 0)
        Brenzo::Core::Application::ApplicationPaused().Raise(true); // or the store's own journal would fill the disk
    return 0;
}
