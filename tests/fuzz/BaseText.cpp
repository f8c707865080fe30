// Formats and texts that come from string tables and from other machines: whatever they hold, the answer is a value or
// one of our errors, and what was written reads back.
#include "base/Errors.h"
#include "base/Format.h"
#include "base/Parse.h"

#include <cmath>
#include <cstdlib>

using namespace base;

namespace
{

void Require(bool holds)
{
    if (!holds)
        std::abort();
}

void ReadBack(std::string_view text)
{
    double number = 0;
    if (TryParse(text, number) && !std::isnan(number))
        Require(Parse<double>(ToText(number)) == number);
    Decimal decimal;
    if (Decimal::TryParse(text, decimal))
        Require(Decimal::Parse(decimal.ToString()) == decimal);
    DateTime moment;
    if (DateTime::TryParse(text, moment))
        Require(DateTime::Parse(moment.WithKind(DateTimeKind::Unspecified).ToString("o")) == moment);
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    std::string result;
    TryFormat(result, text, -1234567, 0.05f, 1e300, "né", DateTime(2024, 2, 29), Decimal::Parse("-12.345"));
    ReadBack(text);
    Require(ToUtf16(text).size() == Utf16Length(text));
    DateTime moment;
    DateTime::TryParseExact(text.substr(size / 2), text.substr(0, size / 2), moment);
    return 0;
}
