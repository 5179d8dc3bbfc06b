/*
 * Walks up the call stack, looks up a symbol for each address and writes the readable names, from
 * the first caller outside the log up to main.
 */
#include "engine/log/StackTrace.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <cstdlib>
#include <string_view>

namespace engine {

/// "quib::Lamp::Shine(float)" becomes "Lamp::Shine".
static std::string ShortName(const char* symbol) {
    // Null if the symbol isn't a mangled name, as with "main". Otherwise the buffer is malloc'ed,
    // so it is copied and then freed.
    char* readable = abi::__cxa_demangle(symbol, nullptr, nullptr, nullptr);
    std::string name = readable ? readable : symbol;
    std::free(readable);
    for (std::string_view space : {"quib::", "engine::", "(anonymous namespace)::"})
        for (size_t at = name.find(space); at != name.npos; at = name.find(space))
            name.erase(at, space.size());
    // Cuts the parameters. "(anonymous namespace)::" had to go before, or its parenthesis would
    // end the name.
    return name.substr(0, name.find('('));
}

static bool IsOfTheLog(std::string_view name) {
    for (std::string_view inner : {"StackTrace", "Log", "Check", "Multicast", "ListenerList", "ErrorHandler"})
        if (name.find(inner) != name.npos) return true;
    return false;
}

std::string StackTrace() {
    constexpr int deepest = 40, mostLines = 12;
    void* calls[deepest];
    const int count = backtrace(calls, deepest);
    std::string trace;
    for (int i = 0, lines = 0; i < count && lines < mostLines; ++i) {
        Dl_info place{};
        if (dladdr(calls[i], &place) == 0 || !place.dli_sname) continue;
        const std::string name = ShortName(place.dli_sname);
        // Only leading calls are skipped: a Multicast further out stays in the trace.
        if (lines == 0 && IsOfTheLog(name)) continue;
        trace += (lines++ > 0 ? "\nat " : "at ") + name;
        if (name == "main") break;
    }
    return trace;
}

}  // namespace engine
