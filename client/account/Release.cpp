#include "client/account/Release.h"

#include "base/Files.h"
#include "base/Find.h"
#include "base/Resources.h"
#include "base/Texts.h"
#include "base/ValueAt.h"

#include <algorithm>
#include <ranges>

namespace fs = std::filesystem;

namespace {

constexpr size_t kShortestPath = 5;  // characters; shorter entries name no file of the game

bool staysInside(const fs::path& path) { return path.is_relative() && !contains(path, fs::path("..")); }

}

fs::path installedFolder()
{
    // An installed game keeps its data in "share/pomerium".
    const fs::path dataFolder = Resources::programFolder();
    const bool isInstalled = dataFolder.parent_path().filename() == "share";
    return isInstalled ? dataFolder.parent_path().parent_path() : dataFolder;
}

std::string releaseServer() { return readReleaseServer(contentOf(installedFolder() / "paths.txt")); }

std::string readReleaseServer(const std::string& text)
{
    // The file may name the list of the server's files instead of their folder.
    std::string address = replaced(withoutLineEnds(text), "fileList.txt", "");
    if (!address.empty() && !address.ends_with('/')) address += '/';
    return address;
}

std::string withoutLineEnds(std::string text)
{
    std::erase_if(text, [](char c) { return c == '\n' || c == '\r'; });
    return text;
}

std::string patcherProgram()
{
    const std::string release = contentOf(installedFolder() / "release.txt");
    return std::string(valueAt(split(release, '\n'), 1));  // after the version
}

std::optional<std::vector<ReleaseFile>> readFileList(std::string_view text)
{
    std::vector<ReleaseFile> files;
    if (text.empty()) return {};
    const std::vector<std::string_view> lines = split(text, '\n');
    for (const std::string_view wholeLine : lines | std::views::drop(1)) {  // after the checksum of kGameProgram
        const std::string line = withoutLineEnds(std::string(wholeLine));
        if (line.empty()) continue;
        const std::vector<std::string_view> cells = split(line, '\t');
        if (cells.size() < 2) return {};
        ReleaseFile file{std::string(cells[0]), std::string(cells[1])};
        std::ranges::replace(file.path, '\\', '/');
        constexpr size_t kMd5Length = 32;
        if (file.md5.size() != kMd5Length || !staysInside(file.path)) return {};
        // A new program is noticed by its release.txt, which has another version.
        if (file.path.size() >= kShortestPath && file.path != kGameProgram) files.push_back(std::move(file));
    }
    return files;
}

void addIfChanged(const ReleaseFile& file, const std::string& installedMd5, const std::string& patcher,
                  ReleaseNews& news)
{
    if (file.md5 == installedMd5) return;
    const std::string folder = patcher.substr(0, patcher.find('/') + 1);  // empty if the patcher lies in none
    const bool belongsToPatcher =
        !patcher.empty() && (file.path == patcher || (!folder.empty() && file.path.starts_with(folder)));
    if (belongsToPatcher) news.patcherFiles.push_back(file);
    else news.needsToUpdate = true;
}
