/*
 * Offers the answer's bytes as text, where ShortText gives nothing for failed requests and bodies
 * above 256 KB.
 */
#include "HttpRequest.h"

#include "engine/data/Unicode.h"

namespace engine
{
std::string HttpRequest::Text() const { return std::string(WithoutMark({reinterpret_cast<const char*>(body.data()), body.size()})); }

std::string HttpRequest::ShortText() const
{
    constexpr std::size_t largest = 256 * 1024;
    return error.empty() && body.size() <= largest ? Text() : std::string();
}
}
