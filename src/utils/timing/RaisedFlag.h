#pragma once

/// Raises a flag for as long as some work goes on. However that ends, nobody may wait for it forever.
class RaisedFlag
{
public:
    explicit RaisedFlag(bool& flag) : m_flag(flag) { m_flag = true; }
    RaisedFlag(const RaisedFlag&) = delete;
    RaisedFlag& operator=(const RaisedFlag&) = delete;
    ~RaisedFlag() { m_flag = false; }

private:
    bool& m_flag;
};
