#include "world/Sender.h"

#include <QHostAddress>

std::string senderOf(const QHostAddress& peer, const QByteArray& forwardedFor)
{
    QHostAddress sender = peer;
    // Only the last entry is the web server's; the sender may have written the others.
    if (peer.isLoopback() && !forwardedFor.isEmpty())
        sender = QHostAddress(QString::fromLatin1(forwardedFor.mid(forwardedFor.lastIndexOf(',') + 1).trimmed()));
    if (sender.isNull()) return "unknown";
    if (sender.isLoopback()) return {};
    bool isVersion4 = false;
    const quint32 version4 = sender.toIPv4Address(&isVersion4);
    if (isVersion4) return QHostAddress(version4).toString().toStdString();
    constexpr int kBytesOfANetwork = 8;
    Q_IPV6ADDR network = sender.toIPv6Address();
    std::fill(std::begin(network.c) + kBytesOfANetwork, std::end(network.c), quint8{0});
    return QHostAddress(network).toString().toStdString();
}
