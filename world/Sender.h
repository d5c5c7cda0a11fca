#pragma once

#include <string>

class QByteArray;
class QHostAddress;

/// Returns the key by which a sender's requests are limited: the IPv4 address, or the network of an IPv6 address, as a
/// household has a whole network. For requests through a web server on this machine it is the address that the server
/// has appended to `forwardedFor`, the header X-Forwarded-For. Empty for this machine itself, which has no limits.
std::string senderOf(const QHostAddress& peer, const QByteArray& forwardedFor);
