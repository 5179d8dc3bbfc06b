#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <span>
#include <sstream>

#include "app/player/PlayerTest.h"
#include "app/player/SimplePlayer.h"
#include "battle/flow/foresight/Foresight.h"
#include "engine/data/Preferences.h"

namespace quib {
namespace {

/// Measures how hard the levels are: six players go through them, 20 times each. Prints the results beside
/// the chapter's goals. Not a test: `tools/levels` runs it.
class LevelReport : public PlayerTest {
protected:
    enum Kind { Good, Blind, Straight, Runner, Stander, Idle, kindCount };
    static constexpr const char* names[] = {"good", "blind", "straight", "runner", "stander", "idle"};

    static std::unique_ptr<Player> MakePlayer(int kind, uint64_t seed) {
        if (kind <= Blind) return std::make_unique<SkilledPlayer>(seed, kind == Good);
        return std::make_unique<SimplePlayer>(SimplePlayer::Kind(kind - Straight));
    }

    /// PLAYERS can select some.
    static bool IsAsked(int kind) {
        const char* asked = std::getenv("PLAYERS");
        return !asked || std::string(asked).find(names[kind]) != std::string::npos;
    }

    /// FIRST=7 TRIES=1 plays only the seventh try.
    static int FirstTry() {
        const char* first = std::getenv("FIRST");
        return first ? std::atoi(first) : 1;
    }

    Result Play(BattleLevel& level, int kind, uint64_t seed) {
        run->world.random.Seed(seed);
        EnterLevel(level);
        if (kind != Good) run->world.scenes.FindFirst<Foresight>()->SetEnabled(false);  // nobody looks
        return PlayLevel(*MakePlayer(kind, seed), kind <= Straight ? 25 : 15);
    }

    /// The summary of several tries.
    struct Score {
        explicit Score(std::span<const Result> results) : tries(int(results.size())) {
            for (const Result& result : results) {
                if (result.end != End::Won) lost += " " + std::to_string(FirstTry() + &result - &results[0]);
                hangs += result.end == End::Hangs;
                if (result.end != End::Won) continue;
                ++won;
                hitpoints += result.hitpoints;
                harm += result.harm;
                fewest = std::min(fewest, result.turns);
                most = std::max(most, result.turns);
            }
        }
        int Percent() const { return won * 100 / tries; }
        int HitpointsLeft() const { return won > 0 ? hitpoints / won : 0; }
        std::string Text() const {
            if (won == 0) return hangs > 0 ? "HANGS" : "-";
            std::string text = std::to_string(Percent()) + " % in " + std::to_string(fewest);
            if (most > fewest) text += "-" + std::to_string(most);
            return text + ", " + std::to_string(HitpointsLeft());
        }

        std::string lost;  // the numbers of the lost tries
        int tries = 0, won = 0, hangs = 0;
        int hitpoints = 0, harm = 0, fewest = 1000,
            most = 0;  // of the tries that were won
    };

    /// A chapter's intended difficulty. A compass, not a law: a puzzle that hurts nobody may be its best
    /// level.
    struct Goal {
        int hitpoints;  // roughly what the good player should have left
        int blind;      // how often the blind player may win, in percent
    };
    static Goal GoalOf(const std::string& chapter) {
        static const std::map<std::string, Goal> goals{
            {"tutorial", {85, 100}}, {"vorn", {65, 70}},  {"time", {59, 60}},  {"gear", {55, 45}},
            {"quandril", {64, 60}},  {"hell", {60, 55}},  {"slime", {42, 35}}, {"ghost", {52, 40}},
            {"spy", {45, 25}},       {"bonus", {50, 40}},
        };
        return goals.at(chapter);
    }

    /// Such as "vorn-4", from the chapter "vorn".
    static std::string NameOf(const BattleLevel& level) {
        return std::filesystem::path(level.blueprint.path).stem().string();
    }
    static std::string ChapterOf(const BattleLevel& level) {
        const std::string name = NameOf(level);
        return name.substr(0, name.find('-'));
    }

    /// What should be fixed in the level.
    static std::string Remarks(const BattleLevel& level, std::span<const Score> scores) {
        std::string remarks;
        auto remark = [&](bool isTrue, const std::string& text) {
            if (isTrue) remarks += (remarks.empty() ? "" : "; ") + text;
        };
        const std::string chapter = ChapterOf(level);
        const bool isFirst = chapter == "tutorial", isKind = isFirst || chapter == "vorn";
        remark(IsAsked(Good) && scores[Good].Percent() < 90, "the good one loses" + scores[Good].lost);
        remark(scores[Good].most > 15, "long");
        remark(!isFirst && scores[Idle].won + scores[Stander].won > 0, "can be waited for");
        remark(!isKind && scores[Runner].won > 0, "can be run through");
        return remarks;
    }

    /// Each try runs in a process of its own, several at once, and with its own saved game, so that they
    /// can't affect each other.
    std::vector<Result> PlayAll(std::span<const Ref<BattleLevel>> levels, int tries) {
        const size_t count = levels.size() * kindCount * tries;
        const size_t size = count * sizeof(Result);
        void* shared = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        const std::span results(static_cast<Result*>(shared), count);
        const char* wanted = std::getenv("JOBS");
        const int atOnce = wanted ? std::atoi(wanted) : 4;
        std::fflush(stdout);
        int running = 0;
        for (size_t i = 0; i < count; ++i) {
            const int kind = int(i / tries % kindCount);
            if (!IsAsked(kind)) continue;
            if (running == atOnce && wait(nullptr) > 0) --running;
            ++running;
            if (fork() != 0) continue;
            run->world.Part<Preferences>().SetFolder(home + "/" + std::to_string(i));
            results[i] = Play(*levels[i / tries / kindCount], kind, FirstTry() + i % tries);
            std::fflush(stdout);
            _exit(0);
        }
        while (wait(nullptr) > 0) {
        }
        std::vector<Result> all(results.begin(), results.end());
        munmap(shared, size);
        return all;
    }

    std::string Measure(std::span<const Ref<BattleLevel>> levels, int tries) {
        const std::vector<Result> results = PlayAll(levels, tries);
        std::ostringstream table;
        auto cell = [&](const std::string& text, size_t width) {
            table << " " << text << std::string(width - std::min(width, text.size()), ' ') << " |";
        };
        table << "|            |";
        for (const char* name : names)
            cell(name, 16);
        table << " harm | to be mended |\n|---|---|---|---|---|---|---|---|---|\n";
        int hitpoints = 0, blind = 0;
        for (size_t i = 0; i < levels.size(); ++i) {
            std::vector<Score> scores;
            for (int kind = 0; kind < kindCount; ++kind)
                scores.emplace_back(std::span(results).subspan((i * kindCount + kind) * tries, tries));
            table << "|";
            cell(NameOf(*levels[i]), 10);
            for (int kind = 0; kind < kindCount; ++kind)
                cell(IsAsked(kind) ? scores[kind].Text() : "", 16);
            cell(std::to_string(scores[Good].harm / std::max(scores[Good].won, 1)), 4);
            cell(Remarks(*levels[i], scores), 12);
            table << "\n";
            hitpoints += scores[Good].HitpointsLeft();
            blind += scores[Blind].Percent();
        }
        const int count = int(levels.size());
        const Goal goal = GoalOf(ChapterOf(*levels.front()));
        table << "\nIn " << tries << " tries each the good one keeps " << hitpoints / count
              << " hitpoints, where the chapter wants about " << goal.hitpoints << ". The blind one wins "
              << blind / count << " %, of at most " << goal.blind << ".\n";
        return table.str();
    }

    /// Replaces the chapter's old section.
    static void Write(const std::string& chapter, const std::string& text) {
        const char* path = "tests/app/player/levels.md";
        std::stringstream old;
        old << std::ifstream(path).rdbuf();
        std::string all = old.str();
        const std::string heading = "## " + chapter + "\n";
        if (all.find(heading) == all.npos) all += "\n" + heading;
        const size_t start = all.find(heading);
        const size_t end = std::min(all.find("\n## ", start), all.size());
        all.replace(start, end - start, heading + "\n" + text);
        std::ofstream(path) << all;
    }
};

TEST_F(LevelReport, MeasuresTheChosenLevels) {
    const char* wantedTries = std::getenv("TRIES");
    const int tries = wantedTries ? std::atoi(wantedTries) : 20;
    EnterBedroom();
    run->world.Part<Preferences>().SetFolder("");  // so that the tries don't share a saved game
    for (const Ref<BattleChapter>& chapter : Catalog::Current().Settings()->chapters) {
        std::vector<Ref<BattleLevel>> levels;
        for (const Ref<BattleLevel>& level : chapter->levels)
            if (IsWanted(*level)) levels.push_back(level);
        if (levels.empty()) continue;
        const std::string text = Measure(levels, tries);
        std::printf("\n%s", text.c_str());
        std::fflush(stdout);
        if (levels.size() == chapter->levels.size() && !std::getenv("PLAYERS"))
            Write(ChapterOf(*levels.front()), text);
    }
    EndGame();
}

}  // namespace
}  // namespace quib
