#include "world/storage/OperatorFiles.h"

#include "base/Files.h"
#include "base/Texts.h"

#include <fstream>

namespace fs = std::filesystem;

namespace {

/// Renames a full file to "NAME-1", after the older ones have each moved to the next number. Returns false when the
/// file can't be moved.
bool moveAside(const fs::path& file, int maxFiles)
{
    const auto numberedFile = [&](int number) {
        fs::path full = file;
        return full.replace_filename(file.stem().string() + "-" + std::to_string(number) + file.extension().string());
    };
    std::error_code error;
    for (int number = maxFiles - 1; number > 1; --number)  // renaming fails where there is no file yet
        fs::rename(numberedFile(number - 1), numberedFile(number), error);
    fs::rename(file, numberedFile(1), error);
    return !error;
}

/// Removes the oldest file of a full folder.
void makeRoom(const fs::path& folder, size_t maxFiles)
{
    std::error_code error;
    size_t numFiles = 0;
    fs::path oldest;
    auto oldestTime = fs::file_time_type::max();
    for (const auto& file : fs::directory_iterator(folder, error)) {
        ++numFiles;
        const auto time = file.last_write_time(error);
        if (error || time >= oldestTime) continue;
        oldestTime = time;
        oldest = file.path();
    }
    if (numFiles >= maxFiles) fs::remove(oldest, error);
}

}

bool appendForOperator(const fs::path& file, const std::string& text, std::uintmax_t maxBytes, int maxFiles)
{
    std::error_code error;
    const std::uintmax_t size = fs::file_size(file, error);
    if (!error && size > maxBytes && !moveAside(file, maxFiles)) return false;
    std::ofstream messages(file, std::ios::app);
    messages << text;
    messages.close();
    return bool(messages);
}

bool writeForOperator(const fs::path& file, const std::string& text, size_t maxFiles)
{
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    if (!fs::exists(file, error)) makeRoom(file.parent_path(), maxFiles);
    return save(file, bytesOf(text));
}

std::string readFromOperator(const fs::path& file) { return replaced(contentOf(file), "\r", ""); }
