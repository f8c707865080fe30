#pragma once

#include <string>
#include <vector>

/// Hands out numbers by chance, each as often as its share says, before any comes again. The profile keeps how many of
/// each are left, so a restart does not change anybody's luck.
class StoredShuffleBag
{
public:
    struct Entry
    {
        int value;
        int share;       // how often it comes in a cycle
        std::string key; // in the profile
    };

    /// What is left; a new cycle, which is stored at once, when nothing is.
    void Load(std::vector<Entry> entries);
    /// 0 when there is nothing to hand out. What was taken comes again unless the bag is stored.
    int Take();
    void Store() const;

private:
    void RefillWhenEmpty();

    std::vector<Entry> m_entries;
    std::vector<int> m_left; // the next one last
};
