#include "engine/io/Wire.h"

#include <algorithm>
#include <string>
#include <unistd.h>

/// The system keeps a name that begins with a zero apart from the files.
Wire::Address Wire::at(int port)
{
    const std::string name = std::to_string(getpid()) + "." + std::to_string(port);
    Address address;
    address.value.sa_family = AF_UNIX;
    const size_t length = std::min(name.size(), sizeof address.value.sa_data - 1);
    std::copy_n(name.begin(), length, address.value.sa_data + 1);
    address.size = socklen_t(sizeof address.value.sa_family + 1 + length);
    return address;
}
