#pragma once
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

/// A new, empty folder that goes with the test.
struct TemporaryFolder {
    std::filesystem::path path;

    TemporaryFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "wrenchvale-test-XXXXXX").string();
        if (!mkdtemp(name.data())) throw std::runtime_error("No temporary folder");
        path = name;
    }
    ~TemporaryFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
};
