#include "engine/io/Wire.h"

#include <algorithm>
#include <fcntl.h>
#include <string>
#include <unistd.h>

int Wire::open(int family)
{
    const int file = socket(family, SOCK_STREAM, 0);
    if (file >= 0)
        fcntl(file, F_SETFD, FD_CLOEXEC);
    return file;
}

/// Makes an address within this process. Its name begins with a zero byte, so that the system creates no file for it.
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
