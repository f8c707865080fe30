#pragma once

#include <cstddef>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

/// Reads a file into memory in the background. Dropped before its end, the reading stops by itself.
class WholeFileRead
{
public:
    explicit WholeFileRead(std::filesystem::path file);
    ~WholeFileRead();

    float Progress() const; // 0 to 1
    bool Completed() const;
    // Once completed:
    const std::string& Error() const; // empty when all went well
    std::vector<std::byte> TakeData() const;

private:
    struct Shared;
    std::shared_ptr<Shared> m_shared;
};
