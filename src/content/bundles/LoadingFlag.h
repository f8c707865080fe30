#pragma once

/// Raises a flag for as long as a load goes on. However that ends, nobody may wait for it forever.
class LoadingFlag
{
public:
    explicit LoadingFlag(bool& isLoading) : m_isLoading(isLoading) { m_isLoading = true; }
    LoadingFlag(const LoadingFlag&) = delete;
    LoadingFlag& operator=(const LoadingFlag&) = delete;
    ~LoadingFlag() { m_isLoading = false; }

private:
    bool& m_isLoading;
};
