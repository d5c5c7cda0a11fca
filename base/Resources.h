#pragma once

#include "base/Bytes.h"

#include <filesystem>
#include <map>
#include <vector>

/// The files of `assets/`, found by their path below it, in any case and with or without the ending:
/// "rules/buildings", "Texts/en/General.tsv".
class Resources {
public:
    /// The folder is read once; a file that comes later is not seen.
    explicit Resources(std::filesystem::path folder);

    /// What comes with this program: beside it when it is installed, else the folder of its code.
    static std::filesystem::path programFolder();
    /// The assets of this program, or what POMERIUM_ASSETS names.
    static std::filesystem::path defaultFolder();

    bool exist() const { return !m_files.empty(); }
    std::optional<std::filesystem::path> find(std::string_view name) const;
    /// What lies directly in a folder, in the order of the names.
    std::vector<std::filesystem::path> in(std::string_view folder) const;
    /// Nothing for a missing file; each is logged once.
    std::optional<std::string> text(std::string_view name) const;
    std::optional<Bytes> bytes(std::string_view name) const;

private:
    void add(const std::filesystem::path& folder);

    std::map<std::string, std::string> m_files;  // whole paths by their names in small letters
};
