#include "HttpRequest.h"

namespace engine
{
std::string HttpRequest::Text() const
{
    std::string_view text(reinterpret_cast<const char*>(body.data()), body.size());
    if (text.starts_with("\xef\xbb\xbf"))
        text.remove_prefix(3);
    return std::string(text);
}
}
