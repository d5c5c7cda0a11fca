#include "client/account/Release.h"

#include "base/Resources.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <utility>

namespace fs = std::filesystem;

namespace {

constexpr std::string_view kGameProgram = "bin/pomerium";  // never compared; release.txt has its version
constexpr size_t kShortestPath = 5;                        // shorter ones are no files of the game

std::string readText(const fs::path& file)
{
    std::ifstream text(file);
    return {std::istreambuf_iterator<char>(text), {}};
}

bool staysInside(const fs::path& path)
{
    return path.is_relative() && std::ranges::none_of(path, [](const fs::path& part) { return part == ".."; });
}

}

fs::path installedFolder()
{
    const fs::path program = Resources::programFolder();
    return program.filename() == "pomerium" ? program.parent_path().parent_path() : program;  // in share/pomerium
}

std::string releaseServer()
{
    std::string address = readText(installedFolder() / "paths.txt");
    std::erase_if(address, [](char c) { return c == '\n' || c == '\r'; });
    constexpr std::string_view kList = "fileList.txt";
    if (const size_t position = address.find(kList); position != address.npos) address.erase(position, kList.size());
    return address;
}

std::string patcherProgram()
{
    std::ifstream release(installedFolder() / "release.txt");
    std::string version;
    std::string patcher;
    std::getline(release, version);
    std::getline(release, patcher);
    return patcher;
}

bool isSafeSource(std::string_view address)
{
    return address.starts_with("https://") || address.starts_with("http://127.0.0.1:") ||
           address.starts_with("http://127.0.0.1/");
}

std::optional<std::vector<ReleaseFile>> readFileList(std::string_view text)
{
    std::vector<ReleaseFile> files;
    bool isFirst = true;  // the first line is about the game's program
    while (!text.empty()) {
        const size_t end = std::min(text.find('\n'), text.size());
        std::string line(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
        std::erase(line, '\r');
        if (std::exchange(isFirst, false) || line.empty()) continue;
        const size_t tab = line.find('\t');
        if (tab == line.npos) return {};
        ReleaseFile file{line.substr(0, tab), line.substr(tab + 1, line.find('\t', tab + 1) - tab - 1)};
        std::ranges::replace(file.path, '\\', '/');
        constexpr size_t kMd5Length = 32;
        if (file.md5.size() != kMd5Length || !staysInside(file.path)) return {};
        if (file.path.size() >= kShortestPath && file.path != kGameProgram) files.push_back(std::move(file));
    }
    if (isFirst) return {};
    return files;
}

void addIfChanged(const ReleaseFile& file, const std::string& md5, const std::string& patcher, ReleaseNews& news)
{
    if (file.md5 == md5) return;
    const std::string folder = patcher.substr(0, patcher.find('/') + 1);
    const bool belongsToPatcher =
        !patcher.empty() && (file.path == patcher || (!folder.empty() && file.path.starts_with(folder)));
    if (belongsToPatcher) news.patcherFiles.push_back(file);
    else news.needsToUpdate = true;
}
