/*
 * Parses a text once, on construction, into a RapidJSON tree, and serialises that tree afresh on
 * each Write.
 */
#include "rapidjson/RapidJson.h"

#include <cstdlib>
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

struct RapidJsonTree::Document : rapidjson::Document
{};

RapidJsonTree::RapidJsonTree(std::string_view text) : m_document(std::make_unique<Document>())
{
    m_document->Parse(text.data(), text.size());
    if (m_document->HasParseError())
        std::abort();
}

// Defaulted here because unique_ptr can delete a Document only where its definition is complete.
RapidJsonTree::~RapidJsonTree() = default;

std::string RapidJsonTree::Write() const
{
    rapidjson::StringBuffer buffer;
    rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
    m_document->Accept(writer);
    return std::string(buffer.GetString(), buffer.GetSize());
}
