#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <string>

#include "content/builder/Work.h"
#include "engine/base/Files.h"
#include "support/TestFolder.h"

namespace builder {
namespace {

// A picture belongs to the sources that the compiler has read, even if they have been edited since.
TEST(Work, IsReusedOnlyForTheSourcesThatWereCompiled) {
    TestFolder folder;
    setenv("XDG_CACHE_HOME", std::string(folder / "cache").c_str(), 1);
    const std::string now = folder / "now", before = folder / "before", made = folder / "made.txt";
    const auto write = [](const std::string& place, const std::string& text) {
        std::filesystem::create_directories(place + "/art");
        engine::WriteFile(place + "/art/House.cpp", text);
    };
    // Acts as a program that was built from the first text, while the sources hold the second.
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
    MakeOnce(Sources(now, before).Hash({"art"}), made,
             [] { FAIL() << "made again, though nothing has changed"; });
    EXPECT_EQ(engine::ReadFile(made), "blue house");
    unsetenv("XDG_CACHE_HOME");
}

}  // namespace
}  // namespace builder
