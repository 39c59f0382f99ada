#include "HttpRequest.h"

#include "engine/data/Unicode.h"

namespace engine
{
std::string HttpRequest::Text() const
{
    return std::string(WithoutMark({reinterpret_cast<const char*>(body.data()), body.size()}));
}
}
