/*
 * Reads the project's own sources as text and checks two rules: which folders a header may include
 * from, and that files named in comments exist. SourcesIn lists the files, and Find pulls folder
 * or file names out of their text. Both need SOURCE_FOLDER to be the root of the sources, given as
 * a string literal.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <regex>
#include <set>
#include <sstream>

#include "engine/base/Files.h"

// What a reader of the sources relies on, and no compiler checks.
namespace {

namespace fs = std::filesystem;

std::vector<fs::path> SourcesIn(const char* folder) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(fs::path(SOURCE_FOLDER) / folder)) {
        const fs::path extension = entry.path().extension();
        if (extension == ".h" || extension == ".cpp") files.push_back(entry.path());
    }
    return files;
}

// All that the first group of the expression finds.
std::vector<std::string> Find(const std::string& text, const std::regex& expression) {
    // Copies, because callers pass a temporary text that is gone before they use the result.
    std::vector<std::string> found;
    for (std::sregex_iterator match(text.begin(), text.end(), expression), end; match != end; ++match)
        found.push_back((*match)[1]);
    return found;
}

TEST(Sources, IncludeNoHigherFolderInHeaders) {
    // The guide lists the folders in their order.
    const std::string guide = engine::ReadFile(SOURCE_FOLDER "/docs/guide.md").value();
    const size_t first = guide.find("layers, the lowest first:");
    ASSERT_NE(first, guide.npos);
    // The list ends at the first full stop followed by a space.
    const auto folders = Find(guide.substr(first, guide.find(". ", first) - first), std::regex("`(\\w+)`"));
    // With an empty list the loops below would check nothing and pass.
    ASSERT_GT(folders.size(), 10u);
    // The place in the guide's list, 0 for the lowest. A folder that is not listed gets the size
    // of the list.
    const auto heightOf = [&](const std::string& folder) {
        return std::ranges::find(folders, folder) - folders.begin();
    };
    const std::regex include("#include \"(\\w+)/");
    for (const std::string& folder : folders) {
        for (const fs::path& file : SourcesIn(("src/" + folder).c_str())) {
            if (file.extension() != ".h") continue;
            // A header at height 2 may include from heights 0 to 2, but not from 3. Unlisted
            // folders are let through.
            for (const std::string& other : Find(engine::ReadFile(file).value(), include))
                EXPECT_TRUE(heightOf(other) <= heightOf(folder) || heightOf(other) == long(folders.size()))
                    << file << " includes " << other;
        }
    }
}

TEST(Sources, CommentsNameOnlyFilesThatExist) {
    std::vector<fs::path> files;
    for (const char* folder : {"src", "content", "server", "editor", "tests", "bench"})
        std::ranges::move(SourcesIn(folder), std::back_inserter(files));
    std::set<std::string> names;
    for (const fs::path& file : files) {
        fs::path name;  // under each part of its path
        // For src/core/A.h this adds A.h, core/A.h, src/core/A.h and so on up to the root, so a
        // comment may give as much of the path as it likes.
        for (fs::path path = file; path.has_filename(); path = path.parent_path())
            names.insert((name = name.empty() ? path.filename() : path.filename() / name).generic_string());
    }
    const std::regex named("([\\w/]*\\w\\.(?:h|cpp))\\b");
    for (const fs::path& file : files) {
        std::istringstream lines(engine::ReadFile(file).value());
        for (std::string line; std::getline(lines, line);) {
            // The space is part of the search, so the slashes of a web address do not start a
            // comment.
            const size_t comment = line.find("// ");
            if (comment == line.npos) continue;
            for (const std::string& name : Find(line.substr(comment), named))
                EXPECT_TRUE(names.contains(name)) << file << " speaks of " << name;
        }
    }
}

}  // namespace
