#pragma once

#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>

/// Returns the whole content of a file; an empty text if it can't be read.
inline std::string contentOf(const std::filesystem::path& file)
{
    std::ostringstream text;
    text << std::ifstream(file, std::ios::binary).rdbuf();  // unlike an iterator, it doesn't throw for a folder
    return text.str();
}
