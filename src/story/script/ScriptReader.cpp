#include "story/script/ScriptReader.h"

#include <algorithm>
#include <unordered_map>

#include "story/script/LineReader.h"
#include "story/script/ScriptSource.h"
#include "story/script/SpokenLineReader.h"

namespace quib {
namespace {

class ScriptReader {
public:
    ScriptReader(const std::string& file, ScriptSource& source) : source(source) { script->file = file; }

    std::shared_ptr<const Script> Read() {
        while (source.GoToNextLine())
            ReadLine(source.Line());
        if (part != Part::Outside) Complete();
        if (script->nodes.empty() && !hasComplained) source.Expect(1, 1, "title: and the name of a node");
        ConnectJumps();
        return script;
    }

private:
    enum class Part { Outside, Header, Body };

    /// The branches of an <<if>>, or the answers of a choice.
    struct Block {
        bool isChoice = false;
        size_t indent = 0;  // of the arrows
        int line = 0, column = 0;
        bool hadElse = false;
        int next = -1;            // step that still needs the next branch as its target
        std::vector<int> ends{};  // steps that still need the end of the block as their target
    };

    struct Jump {
        int step;
        std::string node;
        int line, column;
    };

    void ReadLine(std::string_view line) {
        constexpr size_t longest = 4000;
        if (line.size() > longest) return source.Expect(longest, "a shorter line");
        const size_t indent = line.find_first_not_of(" \t");
        if (indent == line.npos || line.substr(indent).starts_with("//")) return;
        constexpr std::string_view title = "title:";
        if (line.starts_with(title)) {
            if (part != Part::Outside) Complete();
            return BeginNode(title.size());
        }
        switch (part) {
            case Part::Outside:
                if (!hasComplained) source.Expect(0, "title: and the name of a node");
                hasComplained = true;
                break;
            case Part::Header:
                part = Part::Body;
                if (line == "---") break;
                source.Expect(0, "---");
                [[fallthrough]];
            case Part::Body: line == "===" ? EndNode() : ReadStatement(indent); break;
        }
    }

    void BeginNode(size_t place) {
        constexpr size_t longest = 100;
        const std::string_view line = source.Line();
        place = std::min(line.find_first_not_of(" \t", place), line.size());
        const std::string name(line.substr(place, longest));
        if (name.empty() || place + longest < line.size())
            source.Expect(place, "a name for the node, of 100 letters at most");
        auto [known, isNew] = nodes.try_emplace(name, int(script->nodes.size()));
        if (!isNew)
            source.Expect(place, "another name, for that of the node in line " +
                                     std::to_string(script->nodes[known->second].line));
        script->nodes.push_back({name, int(script->steps.size()), source.Number()});
        part = Part::Header;
    }

    /// Ends a node that has no === of its own, before the next node or the end of the file.
    void Complete() {
        source.Expect(0, part == Part::Body ? "=== at the end of a node" : "---");
        EndNode();
    }

    void EndNode() {
        CloseBlocks(0);
        AddStep({ScriptStep::Kind::End});
        part = Part::Outside;
        hasComplained = false;
    }

    void ReadStatement(size_t indent) {
        const std::string_view text = source.Line().substr(indent);
        const bool isOption = text.starts_with("->");
        CloseFinishedAnswers(indent, isOption);
        if (isOption)
            ReadOption(indent);
        else if (text.starts_with("<<"))
            ReadCommand(indent);
        else
            AddStep({ScriptStep::Kind::Line, AddLine(ReadSpokenLine(source, indent, SpokenLineKind::Line))});
    }

    /// An answer ends at the first line that isn't indented more than its arrow.
    void CloseFinishedAnswers(size_t indent, bool isOption) {
        for (size_t i = 0; i < blocks.size(); ++i) {
            if (!blocks[i].isChoice || blocks[i].indent < indent) continue;
            const bool isNextAnswer = isOption && blocks[i].indent == indent;
            return CloseBlocks(isNextAnswer ? i + 1 : i);
        }
    }

    void ReadOption(size_t indent) {
        SpokenLine spoken = ReadSpokenLine(source, indent + 2, SpokenLineKind::Option);
        const int condition = spoken.condition ? AddExpression(std::move(*spoken.condition)) : -1;
        const int line = AddLine(std::move(spoken));
        if (blocks.empty() || !blocks.back().isChoice || blocks.back().indent != indent)
            blocks.push_back({.isChoice = true, .indent = indent});
        else
            EndBranch(blocks.back());
        blocks.back().next = AddStep({ScriptStep::Kind::Option, line, -1, condition});
    }

    int AddLine(SpokenLine spoken) {
        std::string& name = spoken.line.name;
        if (name.empty())
            name = script->nodes.back().name + "/" + spoken.words;
        else if (lineNames.contains(name))
            source.Expect(0, "another name than #line:" + name + ", which a line has already");
        MakeUnique(name);
        spoken.line.node = int(script->nodes.size()) - 1;
        script->lines.push_back(std::move(spoken.line));
        return int(script->lines.size()) - 1;
    }

    void MakeUnique(std::string& name) {
        const std::string wanted = name;
        int& count = lineNames[wanted];
        while (++count > 1) {
            name = wanted + " (" + std::to_string(count) + ")";
            if (lineNames.try_emplace(name, 1).second) break;
        }
    }

    // Commands

    void ReadCommand(size_t indent) {
        const std::string_view line = source.Line();
        const bool hasEnd = line.ends_with(">>");
        LineReader reader(hasEnd ? line.substr(0, std::max(line.size() - 2, indent + 2)) : line);
        reader.GoTo(indent + 2);
        const std::string_view name = reader.TakeName();
        if (name == "if")
            OpenIf(reader, indent);
        else if (name == "elseif" || name == "else" || name == "endif")
            ReadIfBranch(name, reader, indent);
        else if (name == "set")
            ReadSet(reader);
        else if (name == "jump")
            ReadJump(reader);
        else if (name == "stop")
            AddStep({ScriptStep::Kind::End});
        else if (name.empty())
            reader.Fail("a command");
        else
            ReadOtherCommand(name, reader, indent);
        if (!reader.IsAtEnd()) reader.Fail(">>");
        source.Report(reader);
        if (!hasEnd && !reader.HasFailed()) source.Expect(line.size(), ">>");
    }

    void OpenIf(LineReader& reader, size_t indent) {
        constexpr size_t deepest = 50;
        if (blocks.size() >= deepest) return reader.Fail(indent, "fewer <<if>> within each other");
        Block block{.line = source.Number(), .column = source.ColumnOf(indent)};
        block.next = AddStep({ScriptStep::Kind::Unless, ReadExpression(reader)});
        blocks.push_back(std::move(block));
    }

    void ReadIfBranch(std::string_view name, LineReader& reader, size_t indent) {
        if (blocks.empty() || blocks.back().isChoice) return reader.Fail(indent, "an <<if>> before this");
        Block& block = blocks.back();
        if (name == "endif") return CloseBlock();
        if (block.hadElse) return reader.Fail(indent, "<<endif>> after the <<else>>");
        EndBranch(block);
        block.hadElse = name == "else";
        if (!block.hadElse) block.next = AddStep({ScriptStep::Kind::Unless, ReadExpression(reader)});
    }

    void ReadSet(LineReader& reader) {
        std::string variable = reader.TakeVariable();
        if (!reader.Take("to") && !reader.Take("=")) return reader.Fail("to and a value");
        const int value = ReadExpression(reader);
        if (reader.HasFailed()) return;
        script->variables.push_back(std::move(variable));
        AddStep({ScriptStep::Kind::Set, value, int(script->variables.size()) - 1});
    }

    void ReadJump(LineReader& reader) {
        if (reader.IsAtEnd()) return reader.Fail("the name of a node");
        jumps.push_back({AddStep({ScriptStep::Kind::Jump}), std::string(reader.Rest()), source.Number(),
                         source.ColumnOf(reader.Place())});
        reader.GoTo(reader.Place() + reader.Rest().size());
    }

    void ReadOtherCommand(std::string_view name, LineReader& reader, size_t indent) {
        ScriptCommand command{std::string(name), {}, source.Number(), source.ColumnOf(indent)};
        while (!reader.IsAtEnd())
            command.arguments.push_back(reader.Rest()[0] == '"' ? reader.TakeQuoted()
                                                                : std::string(reader.TakeWord()));
        if (reader.HasFailed()) return;
        script->commands.push_back(std::move(command));
        AddStep({ScriptStep::Kind::Command, int(script->commands.size()) - 1});
    }

    // Steps

    int AddStep(ScriptStep step) {
        script->steps.push_back(step);
        return int(script->steps.size()) - 1;
    }

    void EndBranch(Block& block) {
        block.ends.push_back(AddStep({ScriptStep::Kind::GoTo}));
        SetTargetHere(block.next);
    }

    void SetTargetHere(int& step) {
        if (step >= 0) script->steps[step].target = int(script->steps.size());
        step = -1;
    }

    void CloseBlock() {
        Block block = std::move(blocks.back());
        blocks.pop_back();
        if (block.isChoice) {
            EndBranch(block);
            AddStep({ScriptStep::Kind::Choice});
        }
        SetTargetHere(block.next);
        for (int& end : block.ends)
            SetTargetHere(end);
    }

    /// Closes the innermost blocks until `count` are left.
    void CloseBlocks(size_t count) {
        while (blocks.size() > count) {
            const Block& last = blocks.back();
            if (!last.isChoice) source.Expect(last.line, last.column, "<<endif>> for this <<if>>");
            CloseBlock();
        }
    }

    void ConnectJumps() {
        for (const Jump& jump : jumps) {
            auto node = nodes.find(jump.node);
            if (node == nodes.end())
                source.Expect(jump.line, jump.column, "the name of a node of this file");
            else
                script->steps[jump.step].index = node->second;
        }
    }

    /// Returns -1, which counts as false, if the expression has a mistake.
    int ReadExpression(LineReader& reader) {
        Expression expression = source.ReadExpression(reader, ">>");
        return reader.HasFailed() ? -1 : AddExpression(std::move(expression));
    }

    int AddExpression(Expression expression) {
        script->expressions.push_back(std::move(expression));
        return int(script->expressions.size()) - 1;
    }

    std::shared_ptr<Script> script = std::make_shared<Script>();
    ScriptSource& source;
    std::unordered_map<std::string, int> nodes;
    std::unordered_map<std::string, int> lineNames;  // how many lines have wanted each name
    std::vector<Jump> jumps;
    std::vector<Block> blocks;  // the open ones

    Part part = Part::Outside;
    bool hasComplained = false;  // about text outside of nodes
};

}  // namespace

std::shared_ptr<const Script> ReadScript(std::string file, std::string_view text,
                                         std::vector<std::string>& mistakes) {
    ScriptSource source(file, text, mistakes);
    return ScriptReader(file, source).Read();
}

}  // namespace quib
