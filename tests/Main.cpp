#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <string>

// The tests name all files from the repository's folder. So they can be started from anywhere.
int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    std::filesystem::current_path(REPOSITORY);
    // A killed run with the same number may have left its game there.
    std::filesystem::remove_all(testing::TempDir() + "tidewick-" + std::to_string(getpid()));
    return RUN_ALL_TESTS();
}
