/*
 * Collects the files below a folder in a sorted map from lower-case relative names to paths. The
 * constructor fills it, and all lookups use it without searching the disk again. find() and in()
 * rely on its order, which puts names with the same beginning next to each other. text() and
 * bytes() read the file anew on each call.
 */
#include "base/Resources.h"

#include "base/Log.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>

namespace fs = std::filesystem;

namespace {

// Changes only ASCII letters, whatever the locale; the bytes of other characters stay as they are.
std::string lowered(std::string_view text)
{
    std::string small(text);
    std::ranges::transform(small, small.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 'a' - 'A') : c; });
    return small;
}

}

Resources::Resources(fs::path folder)
{
    add(folder);
    // What the build makes of the assets lies in a folder of its own until the game is installed.
    const fs::path below = folder.lexically_relative(fs::path(SOURCE_FOLDER) / "assets");
    // For the folder "rules" in the source assets this adds "rules" in the built ones. A path that
    // starts with ".." lies outside of the assets and gets no such addition.
    if (!below.empty() && *below.begin() != "..") add(fs::path(BUILT_ASSETS) / below);
}

void Resources::add(const fs::path& folder)
{
    std::error_code error;
    // With an error code instead of exceptions, a missing folder just adds no files.
    for (fs::recursive_directory_iterator file(folder, error), end; !error && file != end; file.increment(error)) {
        if (!file->is_regular_file(error)) continue;
        // emplace() keeps an existing entry, so a file from the folder added first wins over a
        // later one of the same name.
        m_files.emplace(lowered(file->path().lexically_relative(folder).generic_string()), file->path().string());
    }
}

fs::path Resources::defaultFolder()
{
    const char* chosen = std::getenv("POMERIUM_ASSETS");
    return chosen ? fs::path(chosen) : programFolder() / "assets";
}

fs::path Resources::programFolder()
{
    std::error_code error;
    const fs::path program = fs::read_symlink("/proc/self/exe", error);
    const fs::path installed = program.parent_path() / "../share/pomerium";
    return !error && fs::is_directory(installed, error) ? installed : fs::path(SOURCE_FOLDER);
}

std::optional<fs::path> Resources::find(std::string_view name) const
{
    const std::string small = lowered(name);
    if (const auto exact = m_files.find(small); exact != m_files.end()) return exact->second;
    const size_t dot = small.size();  // the ending may be left out
    // "rules/buildings" finds "rules/buildings.tsv", but not "rules/buildings.old.tsv", whose last
    // dot lies further back.
    for (auto file = m_files.lower_bound(small + '.'); file != m_files.end() && file->first.starts_with(small + '.');
         ++file)
        if (file->first.rfind('.') == dot) return file->second;
    return std::nullopt;
}

std::vector<fs::path> Resources::in(std::string_view folder) const
{
    const std::string start = lowered(folder) + '/';
    std::vector<fs::path> files;
    for (auto file = m_files.lower_bound(start); file != m_files.end() && file->first.starts_with(start); ++file)
        if (file->first.find('/', start.size()) == std::string::npos) files.push_back(file->second);
    return files;
}

std::optional<std::string> Resources::text(std::string_view name) const
{
    if (const auto path = find(name)) {
        std::ifstream file(*path, std::ios::binary);
        std::string content{std::istreambuf_iterator<char>(file), {}};
        if (file) return content;
    }
    logOnce(LogLevel::Error, "Missing file: " + std::string(name));
    return std::nullopt;
}

std::optional<Bytes> Resources::bytes(std::string_view name) const
{
    const auto content = text(name);
    return content ? std::optional(Bytes(content->begin(), content->end())) : std::nullopt;
}
