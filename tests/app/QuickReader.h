#pragma once

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"
#include "story/comics/ComicManager.h"
#include "story/dialogue/DialogueSystem.h"

namespace quib {

/// Reads all dialogues in the player's place: logs them, continues, and takes the first answer or the one in
/// `answer`.
class QuickReader : public Component, public DialogueView {
public:
    /// Replaces the dialogue windows, as soon as there are any.
    static void ReplaceWindows() {
        DialogueSystem* system = DialogueSystem::Instance();
        if (!system || system->Get<QuickReader>()) return;
        system->Runner().SetViews({&system->Owner().Add<QuickReader>()});
    }

    void RunLine(const DialogueLine& line, LineAnswer finished) override {
        LogInfo("{0}", line.text.text);
        if (secondsPerLine > 0)
            Start(Read(std::move(finished)));
        else
            finished();
    }
    void RunOptions(std::span<const DialogueOption> options, OptionAnswer selected) override {
        const DialogueOption* chosen = nullptr;
        int left = answer;
        for (const DialogueOption& option : options)
            if (option.isAvailable && left-- >= 0) chosen = &option;
        if (chosen) selected(chosen->id);
    }

    static inline float secondsPerLine = 0;
    static inline int answer = 0;  // index among the available answers; the last one if too high
    static inline bool readsComics = true;

protected:
    void OnFrame() override {
        if (!readsComics) return;
        if (!comics) comics = World::Current().scenes.FindFirst<ComicManager>();
        if (comics) comics->NextImg();
    }

private:
    Routine Read(LineAnswer finished) {
        co_await Wait::ForUnscaledSeconds(secondsPerLine);
        finished();
    }

    Ref<ComicManager> comics;

    BOOST_DESCRIBE_CLASS(QuickReader, (Component), (), (), ())
};

}  // namespace quib
