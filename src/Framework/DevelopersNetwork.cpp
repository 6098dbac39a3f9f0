#include "Framework/DevelopersNetwork.h"

#include <algorithm>
#include <arpa/inet.h>
#include <string>

std::optional<NetworkAddress> ReadAddress(std::string_view text) {
    NetworkAddress address;
    // The copy supplies the terminating zero that inet_pton needs and a string_view doesn't
    // promise.
    if (inet_pton(AF_INET, std::string{text}.c_str(), address.data()) != 1) return {};
    return address;
}

bool IsInHouseNetwork(std::span<const NetworkAddress> own, std::string_view theirs) {
    const auto network = ReadAddress(theirs);
    return network && std::ranges::any_of(own, [&](const NetworkAddress& address) {
               return address[0] == (*network)[0] && address[1] == (*network)[1];
           });
}
