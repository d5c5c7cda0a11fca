#include "world/Sender.h"

#include <QHostAddress>

#include <algorithm>
#include <ranges>

std::string senderOf(const QHostAddress& peer, const QByteArray& forwardedFor)
{
    QHostAddress sender = peer;
    // Only the last entry is the web server's; the sender may have written the others.
    if (peer.isLoopback() && !forwardedFor.isEmpty())
        sender = QHostAddress(QString::fromUtf8(forwardedFor.mid(forwardedFor.lastIndexOf(',') + 1).trimmed()));
    if (sender.isNull()) return "unknown";
    if (sender.isLoopback()) return {};
    bool isVersion4 = false;
    const quint32 version4 = sender.toIPv4Address(&isVersion4);
    if (isVersion4) return QHostAddress(version4).toString().toStdString();
    constexpr int kBytesOfANetwork = 8;
    Q_IPV6ADDR network = sender.toIPv6Address();
    std::ranges::fill(network.c | std::views::drop(kBytesOfANetwork), 0);
    return QHostAddress(network).toString().toStdString();
}
