#pragma once

#include <string>

/// Blocked until every Block has had its Unblock.
class HXSemafor
{
public:
    explicit HXSemafor(std::string name = "default") : Name(std::move(name)) {}

    std::string Name;

    bool IsBlocked() const { return semafor > 0; }
    void Block() { ++semafor; }
    void Unblock() { semafor -= semafor > 0; }

private:
    int semafor = 0;
};
