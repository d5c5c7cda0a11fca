#pragma once

#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>

/// Returns the whole content of a file; an empty text if it can't be read.
inline std::string contentOf(const std::filesystem::path& file)
{
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}
