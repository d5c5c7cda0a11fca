/*
 * Handles the guest's key apart from other keys, which go to the keyring unchanged. If m_file is
 * set, that file holds it; otherwise the keyring does, under a name that includes m_server unless
 * this is empty. Reading falls back to the plain name, so removal clears that entry too, or an old
 * key would reappear.
 */
#include "app/GuestKey.h"

#include "base/Log.h"

#include <fstream>

static const std::string kGuest = "GuestAccountDeviceID";

bool GuestKey::isInFile(const std::string& key) const { return key == kGuest && !m_file.empty(); }

std::string GuestKey::nameOf(const std::string& key) const
{
    return key == kGuest && !m_server.empty() ? key + " " + m_server : key;
}

bool GuestKey::isKept(const std::string& key) const { return isInFile(key) || m_keyring.isKept(key); }

void GuestKey::read(const std::string& key, Found found)
{
    if (key != kGuest) return m_keyring.read(key, std::move(found));
    if (isInFile(key)) {
        std::string secret;
        if (std::ifstream file(m_file); std::getline(file, secret) && !secret.empty())
            return found(std::optional(secret));
        return m_keyring.read(key, std::move(found));  // where earlier programs kept it
    }
    m_keyring.read(nameOf(key), [this, key, found = std::move(found)](const StoredSecret& secret) {
        // An unreadable secret is reported, not taken for a missing one; only a missing one leads
        // to the plain name.
        if (secret || secret.isUnreadable) found(secret);
        else m_keyring.read(key, found);  // the same
    });
}

void GuestKey::write(const std::string& key, const std::string& secret)
{
    if (!isInFile(key)) return m_keyring.write(nameOf(key), secret);
    using std::filesystem::perms;
    std::ofstream file(m_file, std::ios::trunc);
    std::error_code error;
    // Done while the truncated file is still empty, before the secret goes in.
    std::filesystem::permissions(m_file, perms::owner_read | perms::owner_write, error);
    // Flushing makes a failed write visible to the check below.
    file << secret << '\n' << std::flush;
    if (!file) logError("The guest's key can't be written to " + m_file.string() + ".");
}

void GuestKey::remove(const std::string& key)
{
    if (isInFile(key)) {
        std::error_code error;
        std::filesystem::remove(m_file, error);
    }
    m_keyring.remove(key);
    if (nameOf(key) != key) m_keyring.remove(nameOf(key));
}
