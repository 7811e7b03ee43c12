#include "engine/io/FileLock.h"

#include "engine/io/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

FileLock::FileLock(const std::string& name)
    : file_(open((Files::writableFolder() + name).c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0644)),
      isHeld_(file_ >= 0 && flock(file_, LOCK_EX | LOCK_NB) == 0)
{
}

FileLock::~FileLock()
{
    if (file_ >= 0)
        close(file_);
}
