#pragma once

#include "base/Lifetime.h"
#include "model/empire/EmpireFile.h"

#include <future>

class ClientContext;

/// Fetches the file that tells how the whole world stands, with each update of a city. Most files are only the
/// difference from an earlier one, so what is known is kept here and brought up to date.
class EmpireReader {
public:
    explicit EmpireReader(ClientContext& context) : m_context(context) {}

    std::string fileHost;
    /// What stands where, by the world's map; without it no place can be told from another.
    std::function<ShardType(int32_t xyID)> typeOf = [](int32_t) { return ShardType{}; };

    /// Told of each whole file. `changes` holds everybody who is known, not just who is new.
    std::function<void(const EmpireStatus& status, const EmpireChanges& changes)> arrived = [](const EmpireStatus&,
                                                                                               const EmpireChanges&) {};

    /// Told when a file has stayed away or couldn't be read.
    std::function<void()> failed = [] {};

    /// Asks for the world's file of that number, unless it is here already or another is on its way.
    void download(int32_t worldID, int64_t number);
    /// Takes over what has been read. Once a frame.
    void update();
    void resetCaches();

private:
    struct Read {
        EmpireFile::Parts parts;
        Bytes image;
        EmpireStatus status;
        EmpireChanges baseChanges;  // when a base had to be fetched first
        EmpireChanges changes;
        bool hasBase = false;
        bool isGood = false;
    };

    void fetch(const std::string& path, std::function<void(std::string file)> use);
    void takeFile(std::string file);
    void read(std::string file, std::string baseFile);
    static Read readFiles(const std::string& file, const std::string& baseFile, Bytes base,
                          EmpireFile::Context context);
    void takeOver(Read read);
    void merge(EmpireChanges changes, EmpireFile::Kind kind, int32_t version);
    void fail();

    ClientContext& m_context;
    int32_t m_worldID = -1;
    int64_t m_number = -1;  // on its way
    int64_t m_lastSuccessful = -1;
    int m_attempt = 0;
    int64_t m_nextAttempt = 0;  // by the clock
    bool m_isWaiting = false;
    int m_visit = 0;  // answers from before the last reset are dropped

    Bytes m_base;  // differences start from here
    std::future<Read> m_reading;
    EmpireChanges m_known;
    Lifetime m_lifetime;
};
