/*
 * Puts together web addresses from fixed bases and from what Parameters knows of the build and the
 * device; nothing is opened or requested here. The two game links carry the short name in lower
 * case, while the support link carries it form-escaped, among the other facts of the device.
 */
#include "core/config/Links.h"

#include "base/Format.h"
#include "base/Text.h"
#include "core/device/Parameters.h"
#include "engine/time/Time.h"
#include "engine/web/Web.h"

namespace Brenzo::Core
{

namespace
{

/// As in a submitted form: a blank is a plus sign.
std::string EscapeFormValue(std::string_view value)
{
    std::string escaped;
    for (size_t start = 0;;)
    {
        // For "a b" the pieces are "a" and "b", joined as "a+b". Without a further blank the count
        // is larger than what is left, so substr takes the rest.
        const size_t blank = value.find(' ', start);
        escaped += engine::Web::Escape(value.substr(start, blank - start));
        if (blank == std::string_view::npos)
            return escaped;
        escaped += '+';
        // After a blank at the very end, start equals the size, which substr still accepts.
        start = blank + 1;
    }
}

} // namespace

std::string Links::MoreGames()
{
    return base::Format(SERVICES_ADDRESS "/services/xpromo/moregames/{0}?games={1}", "play",
                        base::ToLowerAscii(Parameters::AppShortName()));
}

std::string Links::RateGame()
{
    return base::Format(SERVICES_ADDRESS "/services/links/play/{0}", base::ToLowerAscii(Parameters::AppShortName()));
}

bool Links::HasCustomerSupport()
{
    return !std::string_view(SUPPORT_ADDRESS).empty();
}

std::string Links::CustomerSupport(int64_t orbaltID)
{
    const std::string address = base::Format(
        SUPPORT_ADDRESS "?os={0}&osversion={1}&device={2}&locale={3}&appname={4}&bundleversion={5}&datetime={6}",
        EscapeFormValue(Parameters::OS()), EscapeFormValue(Parameters::OsVersion()),
        EscapeFormValue(Parameters::DeviceName()), EscapeFormValue(Parameters::Locale()),
        EscapeFormValue(Parameters::AppShortName()), EscapeFormValue(Parameters::AppVersion()),
        EscapeFormValue(base::ToText(engine::Time::Now(), "dd-MM-yyyy HH:mm")));
    // Zero is sent like any other number; only a negative one leaves the parameter out.
    return orbaltID < 0 ? address : address + base::Format("&currentid={0}", orbaltID);
}

std::string Links::GetExternalPageAddress(ExternalPageKey pageKey)
{
    return pageKey == ExternalPageKey::Campaign ? CAMPAIGN_ADDRESS : "";
}

} // namespace Brenzo::Core
