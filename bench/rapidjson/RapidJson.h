#pragma once

#include <memory>
#include <string>
#include <string_view>

/// The yardstick of the JSON benchmark, behind plain functions because its headers need compiler flags of their own.
class RapidJsonTree
{
public:
    explicit RapidJsonTree(std::string_view text);
    ~RapidJsonTree();

    std::string Write() const;

private:
    struct Document;
    std::unique_ptr<Document> m_document;
};
