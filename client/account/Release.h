#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The released game: a folder with a list of its files, and "paths.txt" with the address of newer releases.

/// The installed game's folder; paths in the file list are relative to it.
std::filesystem::path installedFolder();
/// The address of the folder with newer releases; it ends with a "/". Empty if this game has no release server; there
/// is nothing to update then.
std::string releaseServer();
/// Returns the address in the text of "paths.txt", in the form of releaseServer().
std::string readReleaseServer(const std::string& text);
/// Returns the text of a release's file without its line ends, which depend on the system where it was written.
std::string withoutLineEnds(std::string text);
inline constexpr const char* kGameProgram = "bin/pomerium";  // relative to the folder
/// The program that installs a new release, relative to the folder; empty if there is none.
std::string patcherProgram();

struct ReleaseFile {
    std::string path;
    std::string md5;
};
/// Reads a list with a line for each file: its path, a tab and its checksum. Returns none for a damaged list, or for
/// one with a path outside the game's folder.
std::optional<std::vector<ReleaseFile>> readFileList(std::string_view text);

struct ReleaseNews {
    bool needsToUpdate = false;
    std::vector<ReleaseFile> patcherFiles;  // to be downloaded first, since the patcher can't replace itself
};
/// Adds `file` to the news if the installed file has another checksum. `installedMd5` is empty if the file is missing.
void addIfChanged(const ReleaseFile& file, const std::string& installedMd5, const std::string& patcher,
                  ReleaseNews& news);
