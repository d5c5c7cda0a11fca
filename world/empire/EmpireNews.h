#pragma once

#include "base/Futures.h"
#include "model/empire/EmpireFile.h"

#include <set>

/// Writes the files about the empire. They are complete at regular intervals, and whenever something has gone that a
/// difference can't remove. The files in between hold only differences from the last complete one, so a new client
/// fetches both.
class EmpireNews {
public:
    struct Contents {
        int64_t number = 0;  // of the file
        bool isComplete = true;
        EmpireStatus status;
        /// A difference may leave out legions, names and seals that haven't changed since the last complete file.
        EmpireChanges changes;
        EmpireFile::Context context;
    };
    /// Begins the next file. `how`: std::launch::async writes it in a thread, as a complete one takes long.
    void begin(Contents contents, std::launch how);
    bool isWriting() const { return m_file.valid(); }
    bool isWritten() const { return isWriting() && isReady(m_file); }
    /// Returns the file that was begun, and waits for it if necessary.
    Bytes take() { return m_file.get(); }
    int64_t number() const { return m_number; }

    /// Returns whether a file of this number can be a difference.
    bool canBeDifference(int64_t number) const;
    /// Drops a file that is being written, and makes the next one complete.
    void forgetCompleteFile();

    /// What the last file showed of each player on the map.
    struct Shown {
        std::vector<int32_t> legionIDs;
        std::vector<Explorer> explorers;
    };
    std::map<int64_t, Shown> shownPlayers;
    std::set<int64_t> changedPlayers;  // since the last complete file

private:
    Bytes write(Contents contents);

    int64_t m_number = -1;  // of the last file that was begun
    // The last complete file
    int64_t m_completeNumber = -1;  // -1 = none
    Bytes m_image;
    EmpireChanges m_baseline;

    std::future<Bytes> m_file;  // the file that is being written; its thread uses the members above
};

/// The number of files from one complete file to the next.
constexpr int64_t kUpdatesPerCompleteFile = 30;  // one every ten seconds: five minutes
