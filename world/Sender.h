#pragma once

#include <string>

class QByteArray;
class QHostAddress;

/// Who sends a request, for limits: an address, or the network of an IPv6 address, as one household has all of that.
/// Behind a web server on this machine it is the address that the server has added to `forwardedFor`, the header
/// X-Forwarded-For. Empty for this machine itself, which has no limits.
std::string senderOf(const QHostAddress& peer, const QByteArray& forwardedFor);
