#pragma once

#include "base/Lifetime.h"
#include "client/Pause.h"
#include "model/empire/EmpireFile.h"

#include <future>

class ClientContext;

/// Fetches the file with the state of the whole world, along with each update of a city. Most files only contain the
/// difference from an earlier one, so the last complete state is kept here.
class EmpireReader {
public:
    explicit EmpireReader(ClientContext& context) : m_context(context) {}

    std::string fileHost;
    /// Returns the type of a place on the world's map. The files omit the types but can't be read without them.
    std::function<ShardType(int32_t xyID)> typeOf = [](int32_t) { return ShardType{}; };

    /// Called for each file. `changes` is complete: it contains all known objects, not only new ones.
    std::function<void(const EmpireStatus& status, const EmpireChanges& changes)> arrived = [](const EmpireStatus&,
                                                                                               const EmpireChanges&) {};

    /// Called when a file is missing or couldn't be read.
    std::function<void()> failed = [] {};

    /// Fetches the file of that number, unless it is known already or another one is being fetched.
    void download(int32_t worldID, int64_t number);
    /// Takes over a file that has been read, or tries again to fetch a missing one. Called once a frame.
    void update();
    void resetCaches();

private:
    /// What a file says, together with its base.
    struct Content {
        EmpireFile::Parts parts;
        Bytes nextBase;  // the EmpireStatus in bytes that the next difference refers to
        EmpireStatus status;
        EmpireChanges baseChanges;  // if a base file had to be fetched
        EmpireChanges changes;
        bool hasBase = false;
        bool isGood = false;
    };

    void fetch(const std::string& path, std::function<void(std::string file)> use);
    /// Reads a file, after fetching its base if that is still missing.
    void takeFile(std::string file);
    void startReading(std::string file, std::string baseFile);
    static Content readFiles(const std::string& file, const std::string& baseFile, Bytes base,
                             EmpireFile::Context context);
    void takeOver(Content content);
    /// Returns the current state. `changes`: the difference from the last complete file.
    EmpireChanges addToLastComplete(EmpireChanges changes, int32_t version) const;
    void fail();

    ClientContext& m_context;
    int32_t m_worldID = -1;
    int64_t m_number = -1;  // of the file that is being fetched; -1 = none
    int64_t m_lastSuccessful = -1;
    int m_attempt = 0;
    Pause m_pause;  // between two attempts
    bool m_isAsking = false;

    Bytes m_base;               // the EmpireStatus in bytes that differences refer to
    int64_t m_baseNumber = -1;  // of the file that it comes from; -1 = unknown, as a difference has replaced it
    std::future<Content> m_reading;
    EmpireChanges m_lastComplete;  // the state in the last complete file
    Lifetime m_lifetime;           // of the visit: answers to an earlier one are dropped
};
