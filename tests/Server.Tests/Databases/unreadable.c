// Lets a program fail to read one place of a file, as on a bad sector.
// UNREADABLE names a text file with the file's inode, the position, and how many reads fail. Without that file, all reads succeed.
#define _GNU_SOURCE
#include <dlfcn.h>
#include <errno.h>
#include <stdio.h>
#include <stdlib.h>
#include <sys/stat.h>
#include <unistd.h>

static long inode, position, left = -1;

static int fails(int file, size_t length, off_t start)
{
    if (left < 0)
    {
        FILE *place = fopen(getenv("UNREADABLE"), "r");
        if (!place) return 0;
        if (fscanf(place, "%ld %ld %ld", &inode, &position, &left) != 3) left = -1;
        fclose(place);
    }
    struct stat status;
    if (left <= 0 || start > position || start + (off_t)length <= position || fstat(file, &status) || (long)status.st_ino != inode) return 0;
    left--;
    return 1;
}

ssize_t pread64(int file, void *buffer, size_t length, off_t start)
{
    static ssize_t (*next)(int, void *, size_t, off_t);
    if (!next) next = dlsym(RTLD_NEXT, "pread64");
    if (!fails(file, length, start)) return next(file, buffer, length, start);
    errno = EIO;
    return -1;
}

ssize_t pread(int file, void *buffer, size_t length, off_t start) { return pread64(file, buffer, length, start); }
