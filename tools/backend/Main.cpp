/*
 * Runs the backend from the command line until SIGINT or SIGTERM. Options come in pairs of name
 * and value and are gathered into one Settings, which is handed to the server once the file limit
 * and the signal mask are set. The program ends with 2 when the options are wrong, with 1 when an
 * exception ends the run, and otherwise with 0.
 */
#include "backend/Server.h"

#include <charconv>
#include <csignal>
#include <cstdlib>
#include <iostream>
#include <sys/resource.h>

namespace
{

constexpr char Usage[] = "Usage: cold-mile-backend --database FILE --live FOLDER [--bundles FOLDER]\n"
                         "           [--host IPV4] [--port N] [--address URL] [--certificate PEM --private-key PEM]\n"
                         "           [--connections-per-address N]\n"
                         "Key and secret come from COLD_MILE_APP_KEY and COLD_MILE_APP_SECRET.\n";

std::string Environment(const char* name)
{
    const char* value = std::getenv(name);
    return value ? value : "";
}

// The whole text must be a number that fits the type: "80x" stops before its end, and an empty
// text or too large a value gives an error.
template <typename Number>
bool ReadNumber(std::string_view text, Number& number)
{
    const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    return error == std::errc() && end == text.end();
}

bool ReadOption(Backend::Settings& settings, std::string_view name, std::string_view value)
{
    if (name == "--port")
        return ReadNumber(value, settings.port);
    // emplace() makes the optional hold a value, so a given 0 stays distinct from an option left
    // out.
    if (name == "--connections-per-address")
        return ReadNumber(value, settings.connectionsPerAddress.emplace());
    if (name == "--database")
        settings.database = value;
    else if (name == "--live")
        settings.live = value;
    else if (name == "--bundles")
        settings.bundles = value;
    else if (name == "--host")
        settings.host = value;
    else if (name == "--address")
        settings.address = value;
    else if (name == "--certificate")
        settings.certificate = value;
    else if (name == "--private-key")
        settings.privateKey = value;
    else
        return false;
    return true;
}

} // namespace

int main(int count, char** arguments)
{
    Backend::Settings settings;
    settings.key = Environment("COLD_MILE_APP_KEY");
    settings.secret = Environment("COLD_MILE_APP_SECRET");
    // The program's own name makes the count odd when each option has its value: "--port 80" gives
    // 3.
    bool understood = count % 2 == 1;
    for (int at = 1; understood && at < count; at += 2)
        understood = ReadOption(settings, arguments[at], arguments[at + 1]);
    if (!understood || settings.database.empty() || settings.live.empty())
    {
        std::cerr << Usage;
        return 2;
    }

    // Each player takes a file, and the usual limit is one for old programs.
    rlimit files{};
    // The server works out its connection limit from this one, so it has to be raised first.
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);

    // Blocked before the server's thread exists, so that only sigwait sees them.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);
    try
    {
        // Lives to the end of this block: after a signal its destructor shuts it down before main
        // returns.
        const Backend::Server server(settings);
        std::cout << "Serving at " << server.Address() << std::endl;
        int received = 0;
        sigwait(&endings, &received);
    }
    catch (const std::exception& failure)
    {
        std::cerr << failure.what() << '\n';
        return 1;
    }
}
