/*
 * Collects facts about the machine and its user, tells how it reaches the network, and opens
 * links. The facts are read once, on first use, and stay until Set replaces them. Reachability is
 * read from the system's route tables at each call unless SetInternet has fixed an answer.
 */
#include "engine/device/Device.h"

#include "engine/Engine.h"

#include <SDL.h>
#include <sys/utsname.h>

#include <cstdlib>
#include <fstream>
#include <sstream>
#include <thread>

namespace engine
{

namespace
{

std::string Variable(const char* name)
{
    const char* value = std::getenv(name);
    return value ? value : "";
}

std::vector<std::string> ReadLanguages()
{
    std::vector<std::string> languages;
    for (const char* variable : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"})
    {
        std::istringstream list(Variable(variable));
        for (std::string language; std::getline(list, language, ':');)
        {
            // Cuts off encoding and variant, so de_DE.UTF-8 becomes de-DE after the loop below.
            // Without either mark, the whole name stays.
            language = language.substr(0, language.find_first_of(".@"));
            for (char& c : language)
                c = c == '_' ? '-' : c;
            if (!language.empty() && language != "C" && language != "POSIX")
                languages.push_back(language);
        }
    }
    // Callers of this function can count on at least one language.
    if (languages.empty())
        languages.push_back("en-US");
    return languages;
}

int ReadMegahertz()
{
    std::ifstream file("/proc/cpuinfo");
    // Takes the first such line only. From "cpu MHz : 2400.5", atoi skips the blank and stops at
    // the point, giving 2400.
    for (std::string line; std::getline(file, line);)
        if (line.starts_with("cpu MHz"))
            return std::atoi(line.c_str() + line.find(':') + 1);
    return 0;
}

Device::Facts ReadFacts()
{
    Device::Facts facts;
    facts.languages = ReadLanguages();
    facts.cores = static_cast<int>(std::thread::hardware_concurrency());
    facts.megahertz = ReadMegahertz();
    facts.memoryMegabytes = SDL_GetSystemRAM();
    utsname system{};
    if (uname(&system) == 0)
    {
        facts.model = system.machine;
        facts.operatingSystem = std::string(system.sysname) + " " + system.release;
    }
    return facts;
}

Device::Facts& TheFacts()
{
    // Read on the first call, even when that call comes from Set.
    static Device::Facts facts = ReadFacts();
    return facts;
}

std::optional<Reachability> g_internet;
std::string g_lastLink;

/// A way out exists when some interface carries the default route.
Reachability ReadReachability()
{
    std::ifstream routes("/proc/net/route");
    std::string line;
    std::getline(routes, line); // the heads of the columns
    while (std::getline(routes, line))
    {
        std::istringstream columns(line);
        std::string interface, destination;
        columns >> interface >> destination;
        // The table is in hexadecimal, and a destination of zeros is the default route. The name
        // of its interface tells mobile links from others.
        if (destination == "00000000")
            return interface.starts_with("ww") || interface.starts_with("ppp") ? Reachability::Mobile
                                                                               : Reachability::Local;
    }
    std::ifstream routes6("/proc/net/ipv6_route");
    // A default route has a destination of zeros and a prefix length of 00. Entries on the
    // loopback interface lead nowhere outside and are passed over.
    while (std::getline(routes6, line))
        if (line.starts_with("00000000000000000000000000000000 00 ") && !line.ends_with(" lo"))
            return Reachability::Local;
    return Reachability::None;
}

} // namespace

const Device::Facts& Device::Get()
{
    return TheFacts();
}

void Device::Set(Facts facts)
{
    TheFacts() = std::move(facts);
}

Reachability Device::Internet()
{
    return g_internet ? *g_internet : ReadReachability();
}

void Device::SetInternet(std::optional<Reachability> reachability)
{
    g_internet = reachability;
}

bool Device::OpenLink(const std::string& address)
{
    // A refused address leaves the last link as it was.
    if (!address.starts_with("https://") && !address.starts_with("http://") && !address.starts_with("mailto:"))
        return false;
    g_lastLink = address;
    const bool window = Engine::Exists() && Engine::Instance().Settings().display == EngineSettings::Display::Window;
    // Without a window nothing is opened, yet the link counts as opened. SDL_OpenURL returns 0 on
    // success.
    return !window || SDL_OpenURL(address.c_str()) == 0;
}

const std::string& Device::LastOpenedLink()
{
    return g_lastLink;
}

} // namespace engine
