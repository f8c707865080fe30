/*
 * Keeps the strings that each thread has given back on a stack for reuse.
 */
#include "core/text/StringUtils.h"

#include <vector>

namespace
{

thread_local std::vector<std::string> s_sharedStringBuilders;

} // namespace

std::string StringUtils::Pop()
{
    if (s_sharedStringBuilders.empty())
        return {};
    std::string builder = std::move(s_sharedStringBuilders.back());
    s_sharedStringBuilders.pop_back();
    return builder;
}

void StringUtils::Push(std::string&& builder)
{
    // Pop hands builders out as they are, so they must be emptied here.
    builder.clear();
    s_sharedStringBuilders.push_back(std::move(builder));
}
