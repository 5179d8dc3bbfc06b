#pragma once

#include "engine/objects/Component.h"
#include "game/flow/DialoguePlayer.h"
#include "story/script/DialogueRunner.h"

namespace quib {

/// Writes dialogues into the log and takes the first answer, until there are bubbles for them.
class DialogueLog : public Component, public DialoguePlayer, public DialogueView {
public:
    Routine Play(DialogueReference dialogue, Skip skip, bool isAtTop) override;
    std::optional<bool> Answer() const override { return answer; }
    Multicast<std::string>& OnNodeComplete() override { return onNodeComplete; }

    float secondsPerLine = 0;

    void RunLine(const DialogueLine& line, LineAnswer finished) override;
    void RunOptions(std::span<const DialogueOption> options, OptionAnswer selected) override;

protected:
    void OnCreated() override;

private:
    Routine Read(LineAnswer finished);
    void NodeCompleted(const std::string_view& node) { onNodeComplete(std::string(node)); }

    // The commands of the scripts. All but one are about what is seen.
    void Return(bool value) { answer = value; }
    void IgnoreFlag(bool) {}
    void IgnoreWord(std::string) {}
    void IgnorePlace(std::string, std::string) {}
    void IgnoreWindow(std::string, bool) {}
    void Ignore() {}

    Ref<DialogueRunner> runner;
    std::optional<bool> answer;
    Multicast<std::string> onNodeComplete;

    BOOST_DESCRIBE_CLASS(DialogueLog, (Component), (secondsPerLine), (), ())
};

}  // namespace quib
