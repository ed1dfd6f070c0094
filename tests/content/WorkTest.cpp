#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <string>

#include "content/builder/Work.h"
#include "engine/base/Files.h"
#include "support/TestFolder.h"

namespace builder {
namespace {

// A picture is drawn by what the compiler read, not by what the sources have become since.
TEST(Work, IsKeptByTheSourcesThatTheProgramWasBuiltFrom) {
    TestFolder folder;
    setenv("XDG_CACHE_HOME", std::string(folder / "cache").c_str(), 1);
    const std::string now = folder / "now", before = folder / "before", made = folder / "made.txt";
    const auto write = [](const std::string& place, const std::string& text) {
        std::filesystem::create_directories(place + "/art");
        engine::WriteFile(place + "/art/House.cpp", text);
    };
    // As a program does it that was built from one text while the other one is there.
    const auto make = [&](const std::string& builtFrom, const std::string& present) {
        write(before, builtFrom);
        write(now, present);
        Sources sources(now, before);
        const uint64_t key = sources.Hash({"art"});
        MakeOnce(sources.WereEdited() ? std::nullopt : std::optional(key), made,
                 [&] { engine::WriteFile(made, builtFrom + " house"); });
        return engine::ReadFile(made).value();
    };
    EXPECT_EQ(make("red", "blue"), "red house");
    EXPECT_EQ(make("blue", "blue"), "blue house");
    EXPECT_EQ(make("red", "red"), "red house");

    write(before, "blue");
    write(now, "blue");
    MakeOnce(Sources(now, before).Hash({"art"}), made, [] { FAIL() << "it was made before"; });
    EXPECT_EQ(engine::ReadFile(made), "blue house");
    unsetenv("XDG_CACHE_HOME");
}

}  // namespace
}  // namespace builder
