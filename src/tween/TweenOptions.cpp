#include "tween/TweenOptions.h"

#include <bit>

#include "engine/log/Log.h"
#include "tween/Tween.h"

namespace quib {

void TweenOptions::SetOverwrite(TweenOverwrite value) {
    using enum TweenOverwrite;
    auto isContradiction = [value](TweenOverwrite group) {
        return value != None && std::popcount(unsigned(value) & unsigned(group)) > 1;
    };
    auto warn = [this](std::string_view text) {
        if (Logs(TweenLogLevel::Warning)) LogWarning("{0}", text);
    };
    if (isContradiction(OnInitialize | OnStart))
        warn("TweenOverwrite must only contain one of OnInitialize or OnStart.");
    else if (isContradiction(Stop | Finish | Cancel))
        warn("TweenOverwrite must only contain one of Stop, Finish or Cancel.");
    else if (isContradiction(All | Overlapping))
        warn("TweenOverwrite must only contain one of All, Overlapping.");
    else if (value == Undefined)
        overwrite.reset();
    else
        overwrite = value;
}

bool TweenOptions::IsHeard(TweenEvent event) const {
    for (const TweenListener& listener : listeners.Now())
        if (listener.event == event) return true;
    return parent && parent->IsHeard(event);
}

void TweenOptions::Tell(const TweenEventArgs& args) const {
    static constexpr const char* places[] = {
        "Exception in Initialize event handler", "Exception in Start event handler",
        "Exception in Update event handler",     "Exception in Complete event handler",
        "Exception in Error event handler",
    };
    for (const TweenListener& listener : listeners.Now()) {
        if (listener.event != args.event || !listener.IsAlive()) continue;
        try {
            listener(args);
        } catch (...) {
            if (Logs(TweenLogLevel::Error)) LogCurrentException(places[int(args.event)]);
        }
    }
    if (parent) parent->Tell(args);
}

}  // namespace quib
