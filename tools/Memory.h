#pragma once

#include <fstream>
#include <string>

/// Returns a line of a process's status in megabytes: "VmRSS:" is the memory that it uses, "VmHWM:" the most so far.
inline double megabytes(const std::string& label, const std::string& process = "self")
{
    std::ifstream file("/proc/" + process + "/status");
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(label)) return std::stod(line.substr(label.size())) / 1024;
    return 0;
}
