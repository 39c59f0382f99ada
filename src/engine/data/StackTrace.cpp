/*
 * Turns the addresses on the call stack, and the names of types, into readable text with the help
 * of the C++ runtime's demangler.
 */
#include "StackTrace.h"

#include "Text.h"

#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <memory>

namespace engine
{
namespace
{
std::string Readable(const char* symbol)
{
    // The runtime allocates the name with malloc, hence free. If it returns null, the symbol is
    // used as it stands.
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(symbol, nullptr, nullptr, nullptr), &std::free);
    return name ? name.get() : symbol;
}
}

std::string StackTrace()
{
    void* frames[64];
    const int count = backtrace(frames, std::size(frames));
    std::string text;
    // Frame 0 is StackTrace itself.
    for (int i = 1; i < count; ++i)
    {
        Dl_info function{};
        // Functions that have no dynamic symbol, such as static ones, are left out.
        if (dladdr(frames[i], &function) && function.dli_sname)
            text += Readable(function.dli_sname) + "\n";
    }
    return text;
}

std::string ClassName(const std::type_info& type) { return ReplaceAll(Readable(type.name()), "::", "."); }
}
