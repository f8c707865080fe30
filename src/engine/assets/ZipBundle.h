#pragma once

#include "engine/assets/BundleFile.h"

#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <span>

struct zip;
struct zip_source;

namespace engine
{

/// A bundle as it ships: a zip archive, one file for each asset, and "bundle" with what concerns them all.
class ZipBundle final : public BundleFile
{
public:
    /// A missing or damaged file, or one with another checksum (0: any), is a FormatError.
    static std::shared_ptr<const ZipBundle> Open(const std::filesystem::path& file, uint32_t checksum = 0);
    static std::shared_ptr<const ZipBundle> Open(std::vector<std::byte> bytes, uint32_t checksum = 0);
    ~ZipBundle() override;

    std::vector<std::byte> ReadBytes(size_t entry) const override;

private:
    friend class BundleWriter;
    ZipBundle() = default;
    void ReadIndex();
    std::vector<std::byte> ReadFile(uint64_t index) const;
    /// A compressed file for another archive; none unless it holds these bytes.
    zip_source* PackedFile(zip* target, const std::string& file, std::span<const std::byte> bytes) const;

    mutable std::mutex m_mutex; // the archive serves one reader at a time
    zip* m_archive = nullptr;
    std::vector<std::byte> m_bytes; // of one opened from memory
    std::vector<uint64_t> m_files;  // where each entry lies in the archive
};

/// Writes a bundle; the same content gives the same bytes.
class BundleWriter
{
public:
    BundleWriter(std::string name, std::vector<std::string> dependencies);

    void Add(std::string file, std::vector<std::byte> bytes);
    /// A data asset, template, scene, or any other described asset.
    void Add(std::string file, const DataNode& data);

    /// Compressing takes longest: files that an earlier bundle holds with the same bytes are copied from there.
    void TakeFrom(std::shared_ptr<const ZipBundle> earlier);

    std::vector<std::byte> Finish();
    /// Of the finished bundle.
    const std::string& ContentHash() const { return m_contentHash; }

private:
    std::string m_name;
    std::vector<std::string> m_dependencies;
    std::map<std::string, std::string> m_types; // of data assets
    std::map<std::string, std::vector<std::byte>> m_files;
    std::shared_ptr<const ZipBundle> m_earlier;
    std::string m_contentHash;
};

/// CRC-32, as zip tools print it.
uint32_t Checksum(std::span<const std::byte> bytes);
/// 32 hexadecimal digits.
std::string ContentHashOf(std::span<const std::byte> bytes);

} // namespace engine
