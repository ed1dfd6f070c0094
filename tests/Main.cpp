#include <gtest/gtest.h>

#include <filesystem>

// The tests name all files from the repository's folder. So they can be started from anywhere.
int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    std::filesystem::current_path(REPOSITORY);
    return RUN_ALL_TESTS();
}
