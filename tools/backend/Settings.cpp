/*
 * Fills in what a backend inside the game needs and leaves the rest at its defaults, among them
 * port 0.
 */
#include "backend/Settings.h"

#include "backend/Crypto.h"

namespace Backend
{

Settings Settings::Embedded(std::filesystem::path database, std::filesystem::path live)
{
    Settings settings;
    settings.database = std::move(database);
    settings.live = std::move(live);
    settings.key = RandomToken();
    settings.secret = RandomToken();
    settings.embedded = true;
    return settings;
}

} // namespace Backend
