/*
 * Builds the address for a promotion request from the game's short name, facts about the device
 * and the history kept by CrossPromo. The language is looked up on the first call and kept until
 * SetLanguage replaces it.
 */
#include "online/promotion/CrossPromoConfig.h"

#include "base/Format.h"
#include "base/Text.h"
#include "core/config/SystemLanguageHeaderMappings.h"
#include "core/device/Parameters.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/types/TypeBuilder.h"
#include "engine/web/Web.h"
#include "online/promotion/CrossPromo.h"
#include "text/Localisation.h"

namespace Brenzo::Core
{

CrossPromoConfig::CrossPromoConfig() : UrlBase(SERVICES_ADDRESS "/xpromo/?games[]=") {}

void CrossPromoConfig::Describe(engine::TypeBuilder<CrossPromoConfig>& type)
{
    type.Field("UrlBase", &CrossPromoConfig::UrlBase).Field("UrlOptions", &CrossPromoConfig::UrlOptions);
}

std::string CrossPromoConfig::GetUrl(const CrossPromo& crosspromo)
{
    if (m_currentLanguage.empty())
        SetLanguage(SystemLanguageHeaderMappings::GetCodeFromHeaderString(Localisation::GetCurrentHeader()));
    using engine::Web;
    // The arguments must stay in the order of the numbers in UrlOptions: width 1920 and height
    // 1080 fill {5} and {6} as "resolution=1920x1080". The joined text is the format string, so
    // braces in UrlBase or the short name would count as placeholders too.
    return base::Format(UrlBase + Parameters::AppShortName() + UrlOptions, Parameters::SessionCount(),
                        crosspromo.PreviousPromo(), Web::Escape(Parameters::OS()),
                        Web::Escape(engine::Device::Get().model), Web::Escape(Parameters::AppVersion()),
                        engine::Screen::Width(), engine::Screen::Height(), crosspromo.DiffTime(),
                        Web::Escape(Parameters::OsVersion()), Parameters::Locale(), m_currentLanguage);
}

void CrossPromoConfig::SetLanguage(const std::string& language)
{
    // Lower case whatever the source, so "DE" is sent as "de".
    m_currentLanguage = base::ToLowerAscii(language);
}

} // namespace Brenzo::Core
