#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <string>

// The tests name all files from the repository's folder, and read the English texts. So they can be started
// from anywhere.
int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    setenv("LANG", "C", 1);
    unsetenv("LANGUAGE");
    std::filesystem::current_path(REPOSITORY);
    // A killed run with the same number may have left its game there.
    std::filesystem::remove_all(testing::TempDir() + "tidewick-" + std::to_string(getpid()));
    return RUN_ALL_TESTS();
}
