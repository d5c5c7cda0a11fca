#pragma once

#include <gtest/gtest.h>

#include <unistd.h>

#include <filesystem>

/// A new file for a world, which is deleted at the end of the test.
struct WorldFile {
    explicit WorldFile(const std::string& name)
        : path(std::filesystem::path(testing::TempDir()) / (name + "-" + std::to_string(getpid()) + ".sqlite"))
    {
        remove();
    }
    ~WorldFile() { remove(); }
    void remove() const
    {
        for (const char* suffix : {"", "-wal", "-shm"}) std::filesystem::remove(path.string() + suffix);
    }

    const std::filesystem::path path;
};
