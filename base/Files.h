#pragma once

#include "base/Bytes.h"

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

/// Returns false if the file can't be written.
[[nodiscard]] inline bool save(const std::filesystem::path& file, std::span<const uint8_t> content)
{
    std::ofstream stream(file, std::ios::binary);
    stream.write(reinterpret_cast<const char*>(content.data()), std::streamsize(content.size()));
    return bool(stream.flush());
}
