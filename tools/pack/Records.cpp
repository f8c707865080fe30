/*
 * Fills in records that start from another one. The file's own records are completed in the order
 * they are written, so each can build on inherited ones and on those above it. A value is
 * completed from the inside out, then merged over its start.
 */
#include "pack/Records.h"

#include "pack/Overrides.h"

using engine::DataNode;

namespace pack
{

Records::Records(DataNode inherited, const DataNode& own) : m_named(std::move(inherited))
{
    if (!own.IsNone() && !own.IsMap())
        FailAt(own, "\"records\" holds records by name");
    for (auto [name, record] : own.Entries())
    {
        if (!record.IsMap())
            FailAt(record, "a record is needed here");
        // Done before the name is set, so a record "Big" that starts from "Big" means the
        // inherited one.
        Complete(record);
        m_named.Set(name, Merge(m_named[name], record));
    }
}

void Records::Complete(DataNode& value, const DataNode* previous) const
{
    const DataNode* before = nullptr;
    for (DataNode& item : ItemsToChange(value))
    {
        // The item before is whole by now, so a chain of "previous" works.
        Complete(item, before);
        before = &item;
    }
    for (const DataNode::Entry& entry : value.Entries())
        Complete(value.At(entry.key));
    if (const DataNode* from = value.Find("from"))
    {
        const DataNode& start = Start(*from, previous);
        // Removed first, or the merge would carry it into the result.
        value.Remove("from");
        value = Merge(start, value);
    }
}

const DataNode& Records::Start(const DataNode& from, const DataNode* previous) const
{
    if (!from.IsText())
        FailAt(from, "\"from\" is \"previous\" or the name of one of the \"records\"");
    if (from.Text() == "previous")
    {
        if (!previous || !previous->IsMap())
            FailAt(from, "no record stands before this one in a list");
        return *previous;
    }
    if (const DataNode* named = m_named.Find(from.Text()))
        return *named;
    std::string known = "previous";
    for (const DataNode::Entry& entry : m_named.Entries())
        known += ", " + entry.key;
    FailAt(from, "there is no record '" + from.Text() + "' to start from, only: " + known);
}

} // namespace pack
