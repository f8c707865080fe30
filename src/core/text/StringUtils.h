#pragma once

#include "base/Format.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

/// Composite formatting, and text builders that keep their memory: texts are built in every frame.
class StringUtils
{
public:
    /// An empty builder, for exclusive use until it is pushed back. Each thread has builders of its own, so that work
    /// in the background may read JSON.
    static std::string Pop();
    static void Push(std::string&& builder);

    /// "{0}", "{0,2:00}"; an unmatched brace or a missing argument is a FormatError.
    template <typename... Arguments>
    static std::string Format(std::string_view format, const Arguments&... arguments)
    {
        return base::Format(format, arguments...);
    }
    static std::string Format(std::string_view format, std::span<const base::FormatArgument> arguments)
    {
        return base::FormatList(format, arguments);
    }

    /// "1,234,567"; a fraction is rounded to a whole number.
    template <typename Number>
        requires std::is_arithmetic_v<Number>
    static std::string FormatThousandSeperator(Number value)
    {
        return Format("{0:#,0}", value);
    }
};

/// Borrows a builder when it is first used and gives it back at the end of the block.
class SharedStringBuilderScope
{
public:
    SharedStringBuilderScope() = default;
    SharedStringBuilderScope(const SharedStringBuilderScope&) = delete;
    SharedStringBuilderScope& operator=(const SharedStringBuilderScope&) = delete;
    ~SharedStringBuilderScope() { Dispose(); }

    std::string& Builder()
    {
        if (!m_builder)
            m_builder = StringUtils::Pop();
        return *m_builder;
    }
    const std::string& ToString() { return Builder(); }
    void Dispose()
    {
        if (m_builder)
            StringUtils::Push(std::move(*m_builder));
        m_builder.reset();
    }

private:
    std::optional<std::string> m_builder;
};
