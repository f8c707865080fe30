#include "support/Folders.h"

std::filesystem::path SourceRoot()
{
    return SOURCE_ROOT;
}

std::filesystem::path BuildRoot()
{
    return BUILD_ROOT;
}
