#include "engine/base/KeptFolder.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/base/Random.h"
#include "support/FullDisk.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

class KeptFolderTest : public testing::Test {
protected:
    KeptFolderTest() { fs::remove_all(path); }
    ~KeptFolderTest() override { fs::remove_all(path); }

    std::string Text(const char* name) const { return folder.Read(name).value_or("-"); }
    std::string Both() const { return Text("a.json") + " " + Text("b.json"); }
    // In place, as a failing disk does it: whatever shares the file's bytes is damaged, too.
    void Damage(const std::string& name, const std::string& text) const {
        std::ofstream(path + "/" + name, std::ios::trunc) << text;
    }

    const std::string path = testing::TempDir() + "kept-" + std::to_string(getpid());
    KeptFolder folder{path};
};

TEST_F(KeptFolderTest, GoesBackAsAWholeAndTells) {
    const struct {
        std::vector<const char*> Damaged;
        const char* Result;
        bool IsIncomplete;
    } cases[] = {
        {{}, "a2 b1", false},
        {{"b.json"}, "a2 b1", false},  // its copy is as new as it was
        {{"a.json"}, "a1 b1", true},
        {{"a.json", "b.json"}, "a1 b1", true},
        {{"files.index"}, "a1 b1", true},
        {{"files.copy"}, "a2 b1", false},
        {{"a.json", "files.copy"}, "- b1", true},
        {{"files.index", "files.copy"}, "a2 b1", true},
    };
    for (const auto& [damaged, result, isIncomplete] : cases) {
        for (const char* text : {"", "a3", "a", "{}", "gone"}) {
            fs::remove_all(path);
            EXPECT_TRUE(folder.Write({{"a.json", "a1"}, {"b.json", "b1"}}));
            folder.Copy()();
            EXPECT_FALSE(folder.Write({{"a.json", "a2"}}));
            for (const char* name : damaged) {
                Damage(name, text);
                if (text == std::string_view("gone")) fs::remove(path + "/" + name);
            }
            // Without both the files are like any that somebody has put there.
            const bool isUnknown = damaged.size() == 2 && !fs::exists(path + "/files.index") &&
                                   !fs::exists(path + "/files.copy");
            folder.Mend();
            const std::string what = std::string(damaged.empty() ? "nothing" : damaged[0]) + ": " + text;
            EXPECT_EQ(Both(), result) << what;
            EXPECT_EQ(folder.IsIncomplete(), isIncomplete && !isUnknown) << what;
            KeptFolder(path).Mend();
            EXPECT_EQ(folder.IsIncomplete(), isIncomplete && !isUnknown) << what << ", at the next start";
            folder.Settle();
            EXPECT_FALSE(folder.IsIncomplete()) << what;
        }
    }
}

TEST_F(KeptFolderTest, WritesAllFilesOrNone) {
    folder.Write({{"a.json", "a1"}, {"b.json", "b1"}});
    for (const rlim_t room : {0, 100, 300}) {
        const game::FullDisk full(room);
        EXPECT_THROW(folder.Write({{"a.json", "a2"}, {"b.json", std::string(400, 'x')}}), std::system_error);
        EXPECT_EQ(Both(), "a1 b1");
    }
    folder.Mend();
    EXPECT_EQ(Both(), "a1 b1");

    fs::remove(path + "/a.json");
    fs::create_directories(path + "/a.json/in the way");
    folder.Write({{"a.json", "a2"}, {"b.json", "b2"}});
    EXPECT_EQ(Both(), "a2 b2");
}

// It may be killed at any moment, and any write may fail.
TEST_F(KeptFolderTest, KeepsWhatBelongsTogether) {
    int last = 0;
    for (int life = 0; life < 60; ++life) {
        const pid_t child = fork();
        if (child == 0) {
            folder.Mend();
            for (int i = last + 1;; ++i) {
                const std::string text = std::to_string(i);
                const std::string filler(size_t(i % 7) * 3000, ' ');
                std::optional<game::FullDisk> full;
                if (i % 3 == 0) full.emplace(i % 20'000);
                try {
                    folder.Write({{"a.json", text + filler}, {"b.json", filler + text}});
                    if (i % 5 == 0) folder.Copy()();
                } catch (const std::exception&) {
                }
            }
        }
        std::this_thread::sleep_for(std::chrono::microseconds(Random::Shared().Int(500, 20'000)));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        folder.Mend();
        EXPECT_FALSE(folder.IsIncomplete());
        const int a = std::atoi(Text("a.json").c_str()), b = std::atoi(Text("b.json").c_str());
        EXPECT_EQ(a, b);
        EXPECT_GE(a, last);
        last = a;
    }
    EXPECT_GT(last, 0);
}

TEST_F(KeptFolderTest, WhatIsDeletedStaysSo) {
    folder.Write({{"a.json", "a1"}, {"b.json", "b1"}});
    folder.Copy()();
    folder.Delete("a.json");
    folder.Mend();
    EXPECT_EQ(Both(), "- b1");

    // Killed when a file was gone.
    fs::rename(path + "/files.index", path + "/files.deleting");
    fs::remove(path + "/files.copy");
    folder.Mend();
    EXPECT_TRUE(fs::is_empty(path));
    EXPECT_FALSE(folder.IsIncomplete());
}

}  // namespace
}  // namespace engine
