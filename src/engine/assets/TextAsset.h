#pragma once

#include "engine/assets/BulkAsset.h"

#include <string>

namespace engine
{

/// A file of text as its author wrote it.
class TextAsset final : public BulkAsset
{
    ENGINE_TYPE_PLAIN(TextAsset, BulkAsset)

public:
    const std::string& Text() const
    {
        Need();
        return m_text;
    }

protected:
    void ReadBulk(std::span<const std::byte> file) override
    {
        m_text.assign(reinterpret_cast<const char*>(file.data()), file.size());
    }
    void DropBulk() override { m_text = {}; }

private:
    std::string m_text;
};

} // namespace engine
