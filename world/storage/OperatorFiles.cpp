#include "world/storage/OperatorFiles.h"

#include "base/Files.h"
#include "base/Texts.h"

#include <fstream>

namespace {

/// Renames a full file to "NAME-1", after the older ones have each moved to the next number. Returns false when the
/// file can't be moved.
bool moveAside(const std::filesystem::path& file, int maxFiles)
{
    const auto numberedFile = [&](int number) {
        std::filesystem::path full = file;
        return full.replace_filename(file.stem().string() + "-" + std::to_string(number) + file.extension().string());
    };
    std::error_code error;
    for (int number = maxFiles - 1; number > 1; --number)  // renaming fails where there is no file yet
        std::filesystem::rename(numberedFile(number - 1), numberedFile(number), error);
    std::filesystem::rename(file, numberedFile(1), error);
    return !error;
}

/// Removes the oldest file of a full folder.
void makeRoom(const std::filesystem::path& folder, size_t maxFiles)
{
    std::error_code error;
    size_t numFiles = 0;
    std::filesystem::path oldest;
    auto oldestTime = std::filesystem::file_time_type::max();
    for (const auto& file : std::filesystem::directory_iterator(folder, error)) {
        ++numFiles;
        const auto time = file.last_write_time(error);
        if (error || time >= oldestTime) continue;
        oldestTime = time;
        oldest = file.path();
    }
    if (numFiles >= maxFiles) std::filesystem::remove(oldest, error);
}

}

bool appendForOperator(const std::filesystem::path& file, const std::string& text, std::uintmax_t maxBytes,
                       int maxFiles)
{
    std::error_code error;
    const std::uintmax_t size = std::filesystem::file_size(file, error);
    if (!error && size > maxBytes && !moveAside(file, maxFiles)) return false;
    std::ofstream messages(file, std::ios::app);
    messages << text;
    messages.close();
    return bool(messages);
}

bool writeForOperator(const std::filesystem::path& file, const std::string& text, size_t maxFiles)
{
    std::error_code error;
    std::filesystem::create_directories(file.parent_path(), error);
    if (!std::filesystem::exists(file, error)) makeRoom(file.parent_path(), maxFiles);
    return save(file, bytesOf(text));
}

std::string readFromOperator(const std::filesystem::path& file) { return replaced(contentOf(file), "\r", ""); }
