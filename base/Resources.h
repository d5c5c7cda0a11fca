#pragma once

#include "base/Bytes.h"

#include <filesystem>
#include <map>
#include <vector>

/// The files of `assets/`, found by their relative path, in small or capital letters, with or without extension:
/// "rules/buildings", "Texts/en/General.tsv".
class Resources {
public:
    /// Reads the folder once; files that are added later aren't found.
    explicit Resources(std::filesystem::path folder);

    /// The folder of the program's data: next to the program if it is installed, otherwise the source folder.
    static std::filesystem::path programFolder();
    /// The program's assets, or the folder in the environment variable POMERIUM_ASSETS.
    static std::filesystem::path defaultFolder();
    /// The files of defaultFolder().
    static const Resources& ofProgram();

    bool exist() const { return !m_files.empty(); }
    std::optional<std::filesystem::path> find(std::string_view name) const;
    /// Returns the files directly in a folder, sorted by name.
    std::vector<std::filesystem::path> in(std::string_view folder) const;
    /// text() and bytes() return nothing for a missing or empty file, which is logged once.
    std::optional<std::string> text(std::string_view name) const;
    std::optional<Bytes> bytes(std::string_view name) const;

private:
    void add(const std::filesystem::path& folder);

    std::map<std::string, std::string> m_files;  // paths by their relative names in lower case
};
