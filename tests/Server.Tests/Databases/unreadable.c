// Lets a program fail to read two places of files, as on bad sectors.
// UNREADABLE names a text file. For each place, it has a line with the file's inode, the position, and how many reads fail. Without it, all reads succeed.
#define _GNU_SOURCE
#include <dlfcn.h>
#include <errno.h>
#include <stdio.h>
#include <stdlib.h>
#include <sys/stat.h>
#include <sys/utsname.h>
#include <unistd.h>

static struct { long inode, position, left; } places[2];
static int is_known;

static int fails(int file, size_t length, off_t start)
{
    if (!is_known)
    {
        FILE *list = fopen(getenv("UNREADABLE"), "r");
        if (!list) return 0;
        for (int i = 0; i < 2 && fscanf(list, "%ld %ld %ld", &places[i].inode, &places[i].position, &places[i].left) == 3; i++);
        fclose(list);
        is_known = 1;
    }
    struct stat status;
    for (int i = 0; i < 2; i++)
    {
        long position = places[i].position;
        if (places[i].left <= 0 || start > position || start + (off_t)length <= position) continue;
        if (fstat(file, &status) || (long)status.st_ino != places[i].inode) continue;
        places[i].left--;
        return 1;
    }
    return 0;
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

ssize_t read(int file, void *buffer, size_t length)
{
    static ssize_t (*next)(int, void *, size_t);
    if (!next) next = dlsym(RTLD_NEXT, "read");
    if (!fails(file, length, lseek(file, 0, SEEK_CUR))) return next(file, buffer, length);
    errno = EIO;
    return -1;
}

// Without these, .NET reads files to copy them. On old systems, whose version is unknown here, it has no other way.
int uname(struct utsname *system) { errno = ENOSYS; return -1; }
ssize_t sendfile64(int target, int file, off_t *start, size_t length) { errno = ENOSYS; return -1; }
