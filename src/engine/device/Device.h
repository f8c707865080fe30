#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine
{

enum class Reachability
{
    None,
    Mobile, // pays by the byte
    Local,  // cable or wireless
};

/// What the game asks of the machine it runs on; for its folders see assets/Folders.h. Tests put other answers in
/// place.
class Device
{
public:
    struct Facts
    {
        std::vector<std::string> languages; // "de-AT", the liked best first
        int cores = 0;
        int megahertz = 0;
        int memoryMegabytes = 0;
        std::string model; // "x86_64 Linux 6.1"
        std::string operatingSystem;
        std::string graphicsName;     // what draws; set with the first picture
        bool drawsInSoftware = false; // the processor paints each pixel
    };
    static const Facts& Get();
    static void Set(Facts facts);

    static Reachability Internet();
    /// In place of the real answer; none brings it back.
    static void SetInternet(std::optional<Reachability> reachability);

    /// With the desktop's own programs. Only web and mail addresses are opened; anything else answers false.
    static bool OpenLink(const std::string& address);
    static const std::string& LastOpenedLink(); // for tests: without a window links are only noted
};

} // namespace engine
