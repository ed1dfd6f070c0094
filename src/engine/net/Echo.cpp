#include "engine/net/Echo.h"

#include <netdb.h>
#include <netinet/icmp6.h>
#include <netinet/in.h>
#include <netinet/ip_icmp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <memory>

#include "engine/Engine.h"
#include "engine/base/Clock.h"

namespace engine {

Echo::Echo(const std::string& address) : _sentAt(Engine::Clock().Microseconds()) {
    const addrinfo hints{.ai_flags = AI_NUMERICHOST};
    addrinfo* found = nullptr;
    if (getaddrinfo(address.c_str(), nullptr, &hints, &found) != 0) return;
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> target(found, freeaddrinfo);

    // The system fills in the identifier and the checksum, and hands over only answers to this socket.
    const bool isV6 = target->ai_family == AF_INET6;
    _socket = socket(target->ai_family, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC,
                     isV6 ? int(IPPROTO_ICMPV6) : int(IPPROTO_ICMP));
    const icmphdr echo{.type = uint8_t(isV6 ? ICMP6_ECHO_REQUEST : ICMP_ECHO)};
    if (_socket >= 0) sendto(_socket, &echo, sizeof echo, 0, target->ai_addr, target->ai_addrlen);
}

Echo::~Echo() {
    if (_socket >= 0) close(_socket);
}

bool Echo::IsDone() {
    uint8_t type = 0;
    if (_time == Duration() && _socket >= 0 && recv(_socket, &type, sizeof type, 0) > 0 &&
        (type == ICMP_ECHOREPLY || type == ICMP6_ECHO_REPLY)) {
        // A machine may answer itself faster than the clock counts.
        _time = {std::max<int64_t>((Engine::Clock().Microseconds() - _sentAt) * 10, 1)};
    }
    return _time > Duration();
}

}  // namespace engine
