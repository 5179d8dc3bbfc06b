#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iterator>
#include <set>
#include <sstream>
#include <string>
#include <vector>

namespace quib {
namespace {

using Names = std::set<std::string, std::less<>>;

void ReadFiles(const std::string& folder, std::string_view ending,
               const std::function<void(const std::string& text, const std::string& name)>& read) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ending) continue;
        std::stringstream text;
        text << std::ifstream(file.path()).rdbuf();
        read(text.str(), file.path().stem());
    }
}

/// Collects all names that follow one of these words.
void AddNamesAfter(const std::string& text, const std::vector<std::string_view>& words, Names& names) {
    for (const std::string_view word : words)
        for (size_t at = text.find(word); at != text.npos; at = text.find(word, at)) {
            const size_t begin = at += word.size();
            while (at < text.size() && (std::isalnum(text[at]) || text[at] == '_'))
                ++at;
            names.insert(text.substr(begin, at - begin));
        }
}

/// Every component of the game and its tools is used somewhere: in a level, a room, a menu, or a test scene.
/// Remove unused components, or give them a place.
TEST(EverythingIsUsedTest, EachComponentIsUsed) {
    Names components, used, createdByThemselves, includedByOthers;
    for (const char* layer : {"src/ui", "src/battle", "src/story", "src/adventure", "src/workshop"})
        ReadFiles(layer, ".cpp",
                  [&](auto& text, auto&) { AddNamesAfter(text, {"REGISTER_COMPONENT("}, components); });
    ASSERT_GT(components.size(), 200u) << "they aren't found any more";
    ReadFiles("content", ".json", [&](auto& text, auto&) { AddNamesAfter(text, {"\"class\": \""}, used); });
    for (const char* ending : {".cpp", ".h"})
        ReadFiles("src", ending, [&](const std::string& text, const std::string& name) {
            // created by the code itself, or base classes
            Names created, paths;
            AddNamesAfter(text, {"Add<", "ConfigureComponent<", "AddNewBuff<", "CreateBuff<"}, created);
            if (created.erase(name) > 0) createdByThemselves.insert(name);
            used.merge(created);
            AddNamesAfter(text, {"/"}, paths);
            paths.erase(name);
            includedByOthers.merge(paths);
            for (size_t at = text.find("BOOST_DESCRIBE_CLASS("); at != text.npos;
                 at = text.find("BOOST_DESCRIBE_CLASS(", at + 1))
                AddNamesAfter(text.substr(at, text.find(')', at) - at), {", ("}, used);
        });
    // A buff creates itself. That only counts if somebody can ask for it.
    std::ranges::set_intersection(createdByThemselves, includedByOthers, std::inserter(used, used.end()));
    std::string idle;
    for (const std::string& name : components)
        if (!used.contains(name)) idle += name + "\n";
    EXPECT_EQ(idle, "");
}

}  // namespace
}  // namespace quib
