#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The game as it was released: a folder with a list of its files. "paths.txt" in it names the server that has newer
// ones.

/// Where the installed game lies; the list names its files from here.
std::filesystem::path installedFolder();
/// Ends with a "/". Empty: nobody publishes releases of this game, and it opens at once.
std::string releaseServer();
/// The program that puts a new release in place, from the folder; empty: there is none.
std::string patcherProgram();

/// Programs come only from where nobody else can put something in: encrypted, or from this machine.
bool isSafeSource(std::string_view address);

struct ReleaseFile {
    std::string path, md5;
};
/// None for a damaged list, or one that would write outside the game's folder.
std::optional<std::vector<ReleaseFile>> readFileList(std::string_view text);

struct ReleaseNews {
    bool needsToUpdate = false;
    std::vector<ReleaseFile> patcherFiles;  // they are brought first: the patcher can't exchange itself
};
/// Adds what one file tells. `md5` is that of the installed one, empty where there is none.
void compare(const ReleaseFile& file, const std::string& md5, const std::string& patcher, ReleaseNews& news);
