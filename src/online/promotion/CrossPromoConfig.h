#pragma once

#include "engine/assets/Asset.h"

#include <string>

namespace Brenzo::Core
{

class CrossPromo;

/// Where to ask for promotions, and what to tell of the player.
class CrossPromoConfig final : public engine::DataAsset
{
    ENGINE_TYPE(CrossPromoConfig, engine::DataAsset)

public:
    CrossPromoConfig();

    std::string GetUrl(const CrossPromo& crosspromo);
    /// "de"; without it, the language that the game shows when the first address is made.
    void SetLanguage(const std::string& language);

    std::string UrlBase; // up to the name of this game
    std::string UrlOptions = "&sessions={0}&last_id={1}&platform={2}&hardware={3}&version={4}&resolution={5}x{6}"
                             "&seconds_since_last={7}&os_version={8}&locale={9}&xpromo_version=2&language={10}";

private:
    std::string m_currentLanguage;
};

} // namespace Brenzo::Core
