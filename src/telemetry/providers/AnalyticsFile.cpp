/*
 * Appends each analytics event as one line of JSON to a file of limited size. CustomEvent builds
 * the line and refuses one that is too long, AppendLine moves a full file aside, and GrowingFile
 * writes the line whole or takes it back. Failures become a result, so callers see no file system
 * exception.
 */
#include "telemetry/providers/AnalyticsFile.h"

#include "core/json/JSON.h"
#include "engine/assets/Folders.h"
#include "engine/time/Time.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <exception>
#include <filesystem>
#include <utility>

using Brenzo::Core::JsonMap;

namespace
{

/// Open to add to, for its owner alone.
class GrowingFile
{
public:
    explicit GrowingFile(const std::filesystem::path& path)
        : m_file(open(path.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR))
    {}
    // A copy would close the same descriptor a second time.
    GrowingFile(const GrowingFile&) = delete;
    GrowingFile& operator=(const GrowingFile&) = delete;
    ~GrowingFile()
    {
        if (m_file >= 0)
            close(m_file);
    }

    int64_t Size() const
    {
        struct stat facts = {};
        // Gives 0 when the file couldn't be opened or examined.
        return m_file >= 0 && fstat(m_file, &facts) == 0 ? facts.st_size : 0;
    }
    /// All of it or, on a full disk, nothing.
    bool Append(const std::string& text)
    {
        const int64_t before = Size();
        const ssize_t written = m_file >= 0 ? write(m_file, text.data(), text.size()) : -1;
        if (written == static_cast<ssize_t>(text.size()))
            return true;
        // Cuts off a line that was written in part, or the next event would be joined to its
        // remains.
        if (written > 0) [[maybe_unused]]
            const int refused = ftruncate(m_file, before);
        return false;
    }

private:
    int m_file;
};

bool AppendLine(const std::string& line)
{
    const std::filesystem::path folder = engine::CacheFolder();
    const std::filesystem::path path = folder / AnalyticsFile::FileName;
    // On the first event there is no file yet; the error code keeps that from throwing and skips
    // the move.
    std::error_code missing;
    const auto size = static_cast<int64_t>(std::filesystem::file_size(path, missing));
    // With 1048500 bytes held, a line of 100 would pass the limit of 1048576, so the file is moved
    // first, replacing the previous one, and the line opens a new file.
    if (!missing && size + static_cast<int64_t>(line.size()) > AnalyticsFile::MostBytes)
        std::filesystem::rename(path, folder / AnalyticsFile::PreviousFileName);
    return GrowingFile(path).Append(line);
}

} // namespace

AnalyticsService::Result AnalyticsFile::CustomEvent(const std::string& name, const AnalyticEvent::Values& parameters)
{
    JsonMap values;
    for (const auto& [key, value] : parameters)
        values.Set(key, std::visit([](const auto& scalar) { return Brenzo::Core::JsonValue(scalar); }, value));
    const JsonMap event = {{"time", engine::Time::UtcNow().ToString("yyyy-MM-ddTHH:mm:ssZ")},
                           {"event", name},
                           {"parameters", std::move(values)}};
    const std::string line = Brenzo::Core::Json::Serialize(event) + "\n";
    // Not even an empty file could hold such a line, so it is refused before any file is touched.
    if (static_cast<int64_t>(line.size()) > MostBytes)
        return Result::SizeLimitReached;
    // Moving the file can throw; the event is then lost, but the game goes on.
    try
    {
        return AppendLine(line) ? Result::Ok : Result::AnalyticsDisabled;
    }
    catch (const std::exception&)
    {
        return Result::AnalyticsDisabled;
    }
}

// Writes nothing and ignores its arguments.
AnalyticsService::Result AnalyticsFile::Transaction(const std::string&, const base::Decimal&, const std::string&,
                                                    const std::string&, const std::string&)
{
    return Result::UnsupportedPlatform;
}
