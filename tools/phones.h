// The check for phones reads this before each file, so that nothing leans on what Linux alone has.
#include <execinfo.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <time.h>
#include <unistd.h>

#undef SOCK_CLOEXEC
#undef SOCK_NONBLOCK
#pragma GCC poison SOCK_CLOEXEC SOCK_NONBLOCK accept4 backtrace pipe2

#undef CLOCK_BOOTTIME
#undef MSG_NOSIGNAL
#undef TCP_KEEPIDLE
#undef TCP_USER_TIMEOUT

// What iOS has in their place
#define SO_NOSIGPIPE 0x1022
#define TCP_KEEPALIVE 0x10
#define TCP_RXT_CONNDROPTIME 0x80
