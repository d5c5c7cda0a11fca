#pragma once

#include <sys/resource.h>

#include <csignal>

/// As long as this object exists, all writes of this process to files fail, as on a full disk.
class FullDisk {
public:
    FullDisk()
    {
        getrlimit(RLIMIT_FSIZE, &m_former);
        const rlimit none{0, m_former.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk()
    {
        setrlimit(RLIMIT_FSIZE, &m_former);
        std::signal(SIGXFSZ, m_formerHandler);
    }
    FullDisk(const FullDisk&) = delete;

private:
    rlimit m_former{};
    void (*const m_formerHandler)(int) = std::signal(SIGXFSZ, SIG_IGN);  // the signal would end the process
};
