#include "Guid.h"

#include <random>

namespace engine
{
std::string NewGuid()
{
    std::random_device device;
    std::string guid = "xxxxxxxx-xxxx-4xxx-vxxx-xxxxxxxxxxxx"; // 4: made by chance; v: 8 to b
    for (char& c : guid)
        if (c == 'x' || c == 'v')
            c = "0123456789abcdef"[c == 'x' ? device() & 15 : 8 | (device() & 3)];
    return guid;
}
}
