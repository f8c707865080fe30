/*
 * Registers the fields of the category list and of its entries under the names by which the
 * engine's type system knows them.
 */
#include "core/log/DebugCategories.h"

#include "engine/types/TypeBuilder.h"

namespace Brenzo::Core::Logging
{

void DebugCategories::Describe(engine::TypeBuilder<DebugCategories>& type)
{
    type.Field("categories", &DebugCategories::categories);
}

void DebugCategories::Category::Describe(engine::TypeBuilder<Category>& type)
{
    type.Field("name", &Category::name).Field("color", &Category::color).Field("log", &Category::log);
}

} // namespace Brenzo::Core::Logging
