#include "engine/base/KeptFolder.h"

#include <gtest/gtest.h>
#include <poll.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>
#include <utility>

#include "engine/base/Console.h"
#include "engine/base/Random.h"
#include "support/FailingDisk.h"
#include "support/FullDisk.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

using game::FailingDisk;
using Fails = FailingDisk::Fails;

class KeptFolderTest : public testing::Test {
protected:
    KeptFolderTest() {
        Console::SetPrinting(false);
        Clear();
    }
    ~KeptFolderTest() override {
        fs::remove_all(path);
        Console::SetPrinting(true);
    }

    void Clear() {
        fs::remove_all(path);
        Start();
    }
    void Start() { KeptFolder::Load(path); }
    void Write(const std::string& a, const std::string& b) { folder.Write({{"a.json", a}, {"b.json", b}}); }
    std::string Text(const char* name) { return folder.Read(name).value_or("-"); }
    std::string Both() { return Text("a.json") + " " + Text("b.json"); }
    // Overwrites the file in place, as a failing disk does: other names of the same file are damaged, too.
    void Damage(const std::string& name, const std::string& text) const {
        std::ofstream(path + "/" + name, std::ios::trunc) << text;
        if (text == "gone") fs::remove(path + "/" + name);
    }

    // In memory if possible, where thousands of files cost nothing.
    const std::string path =
        (fs::exists("/dev/shm") ? "/dev/shm/" : testing::TempDir()) + "kept-" + std::to_string(getpid());
    KeptFolder& folder = KeptFolder::At(path);
};

TEST_F(KeptFolderTest, GoesBackToItsLastCopyWhenFilesAreDamaged) {
    const struct {
        std::vector<const char*> Damaged;
        const char* Result;
        bool IsIncomplete;
    } cases[] = {
        {{}, "a2 b1", false},
        {{"b.json"}, "a2 b1", false},  // its copy has the same text
        {{"a.json"}, "a1 b1", false},  // some seconds are lost, which the server may not have either
        {{"a.json", "b.json"}, "a1 b1", false},
        {{"files.index"}, "a1 b1", false},
        {{"files.copy"}, "a2 b1", false},
        {{"a.json", "files.copy"}, "- b1", true},
        {{"files.index", "files.copy"}, "a2 b1", true},
    };
    for (const auto& [damaged, result, isIncomplete] : cases) {
        for (const char* text : {"", "a3", "a", "{}", "gone"}) {
            Clear();
            Write("a1", "b1");
            folder.Copy(Durable::No)();
            Write("a2", "b1");
            for (const char* name : damaged)
                Damage(name, text);
            // Without both lists the files count as if somebody had put them there by hand.
            const bool isUnknown = damaged.size() == 2 && !fs::exists(path + "/files.index") &&
                                   !fs::exists(path + "/files.copy");
            const std::string what = std::string(damaged.empty() ? "nothing" : damaged[0]) + ": " + text;
            for (const char* when : {"", ", at the next start"}) {
                Start();
                EXPECT_EQ(Both(), result) << what << when;
                EXPECT_EQ(folder.IsIncomplete(), isIncomplete && !isUnknown) << what << when;
            }
            folder.Settle();
            Write("a4", "b4");
            Start();
            EXPECT_FALSE(folder.IsIncomplete()) << what;
            EXPECT_EQ(Both(), "a4 b4") << what;
        }
    }
}

// The copy helps only while it is whole itself.
TEST_F(KeptFolderTest, AFileThatIsDamagedDuringTheGameComesFromTheCopy) {
    Write("a1", "b1");
    folder.Copy(Durable::No)();
    Damage("a.json", "a9");
    EXPECT_EQ(Both(), "a1 b1");
    std::string copy = ReadFile(path + "/files.copy").value();
    copy.replace(copy.find("a1"), 2, "a9");
    Damage("files.copy", copy);
    EXPECT_EQ(Both(), "- b1");
}

// Lets each operation fail, once or for good, in a save and in the start after it. After a successful save
// the new files are there, after a failed one the old ones, and the folder knows when something is lost.
TEST_F(KeptFolderTest, LosesNothingWhicheverOperationFails) {
    const auto prepare = [&](bool isInPlace) {
        Clear();
        Write("a1", "b1");
        folder.Copy(Durable::No)();
        std::optional<FailingDisk> disk;
        if (!isInPlace) disk.emplace(path, 9, Fails::ForGood);  // as soon as the save counts
        Write("a2", "b2");
    };
    // False when the save has no such operation.
    const auto save = [&](int operation, Fails how, std::string& expected) {
        const FailingDisk disk(path, operation, how);
        expected = "a2 b2";
        try {
            Write("a3", "b3");
            expected = "a3 b3";
        } catch (const std::system_error&) {
        }
        return disk.HasFailed();
    };
    int tried = 0;
    for (const bool isInPlace : {true, false}) {
        for (const Fails inSave : {Fails::Once, Fails::ForGood}) {
            for (const Fails inStart : {Fails::Once, Fails::ForGood}) {
                bool hasSaveFailed = true;
                for (int i = 0; hasSaveFailed; ++i) {
                    bool hasStartFailed = true;
                    for (int j = 0; hasStartFailed; ++j, ++tried) {
                        SCOPED_TRACE(testing::Message() << isInPlace << i << (inSave == Fails::Once) << ' '
                                                        << j << (inStart == Fails::Once));
                        prepare(isInPlace);
                        std::string expected;
                        hasSaveFailed = save(i, inSave, expected);
                        ASSERT_EQ(Both(), expected);
                        std::string found;
                        {
                            const FailingDisk disk(path, j, inStart);
                            Start();
                            found = Both();
                            hasStartFailed = disk.HasFailed();
                        }
                        if (inStart == Fails::Once) {
                            ASSERT_EQ(found, expected);
                            ASSERT_FALSE(folder.IsIncomplete());
                        } else if (found != expected) {
                            // When nothing can be read any more, the game knows that at its start, or as soon
                            // as it asks for a file. At best it still reads the copy.
                            ASSERT_TRUE(folder.IsIncomplete() || found.find('-') != std::string::npos ||
                                        found == "a1 b1")
                                << found;
                        }
                        const bool isWhole = Both() == expected;
                        if (j % 2 == 0 && isWhole) {  // the game goes on
                            folder.Write({{"a.json", "a4"}});
                            expected.replace(0, 2, "a4");
                        }
                        Start();
                        ASSERT_EQ(Both(), expected);
                        ASSERT_FALSE(folder.IsIncomplete());
                    }
                }
            }
        }
    }
    EXPECT_GT(tried, 500);
}

// A file that was not flushed may be new, old, empty or gone after a power cut, whatever the others are.
TEST_F(KeptFolderTest, APowerCutLosesOnlyWhatCameAfterTheCopy) {
    const std::vector<std::string> names{"a.json", "b.json", "files.index"};
    const size_t states = 4;  // of each: new, old, empty, gone
    for (size_t state = 0; state < states * states * states; ++state) {
        Clear();
        Write("a1", "b1");
        std::map<std::string, std::string> old;
        for (const std::string& name : names)
            old[name] = *ReadFile(path + "/" + name);
        Write("a2", "b2");
        folder.Copy(Durable::No)();
        Write("a3", "b3");
        size_t rest = state;
        for (const std::string& name : names) {
            const std::string damage[] = {*ReadFile(path + "/" + name), old[name], "", "gone"};
            Damage(name, damage[rest % states]);
            rest /= states;
        }
        Start();
        EXPECT_EQ(Both(), state == 0 ? "a3 b3" : "a2 b2") << state;
        EXPECT_FALSE(folder.IsIncomplete()) << state;
    }
}

TEST_F(KeptFolderTest, TheCopyGrowsByWhatHasChangedAndIsWrittenAnewNowAndThen) {
    const std::string large(500'000, 'x');
    Write("a", large);
    folder.Copy(Durable::No)();
    uintmax_t last = 0, largest = 0;
    bool isWrittenAnew = false;
    for (int i = 0; i < 30; ++i) {
        const std::string a = std::to_string(i) + std::string(100'000, 'y');
        Write(a, large);
        std::optional<game::FullDisk> full;
        if (i % 5 == 0) full.emplace(50'000);
        if (full) {
            EXPECT_THROW(folder.Copy(Durable::No)(), std::system_error);
        }
        full.reset();
        folder.Copy(Durable::No)();
        EXPECT_TRUE(folder.IsCopied());
        const uintmax_t size = fs::file_size(path + "/files.copy");
        isWrittenAnew |= size < last;
        largest = std::max(largest, size);
        last = size;
        fs::remove(path + "/files.index");
        Start();
        ASSERT_EQ(Text("a.json"), a);
        ASSERT_EQ(Text("b.json"), large);
    }
    EXPECT_TRUE(isWrittenAnew);
    EXPECT_LT(largest, 3'000'000);

    Damage("files.copy", "");
    folder.Write({{"a.json", "a"}});
    EXPECT_ANY_THROW(folder.Copy(Durable::No)()) << "it does not have the other file any more";
    folder.Copy(Durable::No)();
    Damage("files.index", "");
    Start();
    EXPECT_EQ(Text("a.json"), "a");
    EXPECT_EQ(Text("b.json"), large);
}

TEST_F(KeptFolderTest, WritesAllFilesOrNone) {
    Write("a1", "b1");
    for (const rlim_t room : {0, 100, 300}) {
        const game::FullDisk full(room);
        EXPECT_THROW(Write("a2", std::string(400, 'x')), std::system_error);
        EXPECT_EQ(Both(), "a1 b1");
    }
    Start();
    EXPECT_EQ(Both(), "a1 b1");

    fs::remove(path + "/a.json");
    fs::create_directories(path + "/a.json/in the way");
    Write("a2", "b2");
    EXPECT_EQ(Both(), "a2 b2");
    Start();
    EXPECT_EQ(Both(), "a2 b2");
}

// The next start knows that the server has more, unless something was saved after all.
TEST_F(KeptFolderTest, KnowsWhatItCouldNotSave) {
    Write("a1", "b1");
    for (const bool isSavedLater : {false, true}) {
        {
            const game::FullDisk full;
            EXPECT_THROW(Write("a2", "b2"), std::system_error);
            folder.SayOutdated(folder.LastSave());
        }
        if (isSavedLater) Write("a3", "b3");
        Start();
        EXPECT_EQ(folder.IsIncomplete(), !isSavedLater);
        folder.Settle();
    }
    const FailingDisk disk(path, 0, Fails::ForGood);
    EXPECT_THROW(folder.SayOutdated(folder.LastSave()), std::system_error);
}

// The game is killed at any moment after its first save, while some of its writes fail.
TEST_F(KeptFolderTest, FilesOfOneSaveStayTogetherWhenTheGameIsKilled) {
    int last = 0, hasWritten[2];
    ASSERT_EQ(pipe(hasWritten), 0);
    for (int life = 0; life < 60; ++life) {
        const pid_t child = fork();
        if (child == 0) {
            Start();
            bool isTold = false;
            for (int i = last + 1;; ++i) {
                const std::string text = std::to_string(i);
                const std::string filler(size_t(i % 7) * 3000, ' ');
                std::optional<game::FullDisk> full;
                if (i % 3 == 0) full.emplace(i % 20'000);
                try {
                    Write(text + filler, filler + text);
                    if (!std::exchange(isTold, true) && write(hasWritten[1], "", 1) != 1) _exit(1);
                    if (i % 5 == 0) folder.Copy(Durable::No)();
                } catch (const std::exception&) {
                }
            }
        }
        pollfd told{hasWritten[0], POLLIN, 0};
        char byte;
        const bool isWritten = poll(&told, 1, 30'000) == 1 && read(hasWritten[0], &byte, 1) == 1;
        std::this_thread::sleep_for(std::chrono::microseconds(Random::Shared().Int(0, 20'000)));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        ASSERT_TRUE(isWritten);
        Start();
        EXPECT_FALSE(folder.IsIncomplete());
        const int a = std::atoi(Text("a.json").c_str()), b = std::atoi(Text("b.json").c_str());
        EXPECT_EQ(a, b);
        EXPECT_GT(a, last);
        last = a;
    }
    close(hasWritten[0]);
    close(hasWritten[1]);
}

TEST_F(KeptFolderTest, WhatIsDeletedStaysSo) {
    Write("a1", "b1");
    folder.Copy(Durable::No)();
    folder.Delete("a.json");
    Start();
    EXPECT_EQ(Both(), "- b1");

    folder.DeleteAll();
    EXPECT_TRUE(fs::is_empty(path));
    Start();
    EXPECT_EQ(Both(), "- -");

    // Whichever operation fails while all is deleted; then the next start finishes it.
    for (const Fails how : {Fails::Once, Fails::ForGood}) {
        bool hasFailed = true;
        for (int i = 0; hasFailed; ++i) {
            SCOPED_TRACE(i);
            Clear();
            Write("a1", "b1");
            folder.Copy(Durable::No)();
            Write("a2", "b2");
            {
                const FailingDisk disk(path, i, how);
                folder.DeleteAll();
                hasFailed = disk.HasFailed();
            }
            Write("a3", "b3");  // the game still runs, and tries to save
            Start();
            ASSERT_EQ(Both(), "- -");
            ASSERT_FALSE(folder.IsIncomplete());
            folder.Write({{"b.json", "b4"}});
            Start();
            ASSERT_EQ(Both(), "- b4");
            Damage("files.index", "");
            Start();
            ASSERT_EQ(Text("a.json"), "-");
        }
    }
}

}  // namespace
}  // namespace engine
