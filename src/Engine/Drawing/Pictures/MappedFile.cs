using System.Buffers;
using System.IO.MemoryMappedFiles;
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>A cached file that is mapped into memory. It ends with a checksum.</summary>
internal sealed partial class MappedFile : IDisposable
{
    private const int DontNeed = 4, PieceSize = 64 * 1024;

    private static readonly TimeSpan ReleaseInterval = TimeSpan.FromSeconds(5);

    private readonly MemoryMappedViewAccessor _view;
    private readonly nint _start;
    private readonly int _length;

    public unsafe ReadOnlySpan<byte> Bytes => new((void*)_start, _length);

    private unsafe MappedFile(MemoryMappedViewAccessor view, int length)
    {
        (_view, _length) = (view, length);
        byte* start = null;
        _view.SafeMemoryMappedViewHandle.AcquirePointer(ref start);
        _start = (nint)start + (nint)_view.PointerOffset;
    }

    /// <returns>Null if the file is damaged.</returns>
    /// <exception cref="IOException">Also if the disk can't read it.</exception>
    public static MappedFile? TryOpen(string path, int length)
    {
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, bufferSize: 0);
        if (file.Length != length + sizeof(uint) || !IsWhole(file, length)) return null;
        // The view stays valid without the file, which would otherwise count as open.
        using var memory = MemoryMappedFile.CreateFromFile(file, mapName: null, capacity: 0, MemoryMappedFileAccess.Read, HandleInheritability.None,
            leaveOpen: true);
        return new(memory.CreateViewAccessor(0, length, MemoryMappedFileAccess.Read), length);
    }

    /// <summary>Doesn't read mapped memory, where a damaged sector of the disk would end the program.</summary>
    private static bool IsWhole(FileStream file, int length)
    {
        var piece = ArrayPool<byte>.Shared.Rent(PieceSize);
        try
        {
            var sum = uint.MaxValue;
            for (int rest = length, count; rest > 0; rest -= count)
            {
                count = Math.Min(rest, PieceSize);
                file.ReadExactly(piece, 0, count);
                sum = ChecksumOf(piece.AsSpan(0, count), sum);
            }
            file.ReadExactly(piece, 0, sizeof(uint));
            return BitConverter.ToUInt32(piece) == sum;
        }
        finally { ArrayPool<byte>.Shared.Return(piece); }
    }

    /// <summary>Reserves the room first. If the disk is full, no file remains.</summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        using var file = new FileStream(path, new FileStreamOptions
        {
            Mode = FileMode.Create,
            Access = FileAccess.Write,
            PreallocationSize = bytes.Length + sizeof(uint),
        });
        file.Write(bytes);
        file.Write(BitConverter.GetBytes(ChecksumOf(bytes)));
    }

    /// <summary>Returns an image with the file's pixels, which takes over this object.</summary>
    public SKImage ToImage(SKImageInfo size)
    {
        if (OperatingSystem.IsLinux()) _ = ReleasePages();
        using var pixels = new SKPixmap(size, _start);
        return SKImage.FromPixels(pixels, static (_, file) => ((MappedFile)file).Dispose(), this);
    }

    public void Dispose()
    {
        _view.SafeMemoryMappedViewHandle.ReleasePointer();
        _view.Dispose();
    }

    /// <summary>
    /// Returns the memory every few seconds, since the graphics driver has a copy of each picture that it draws. When it needs the pixels again, the
    /// system reads the file, usually from its own cache.
    /// </summary>
    private async Task ReleasePages()
    {
        using var timer = new PeriodicTimer(ReleaseInterval);
        do await timer.WaitForNextTickAsync();
        while (TryRelease());
    }

    /// <returns>False if the file is closed.</returns>
    private bool TryRelease()
    {
        var (handle, isOpen) = (_view.SafeMemoryMappedViewHandle, false);
        try
        {
            handle.DangerousAddRef(ref isOpen);
            _ = madvise(_start, (nuint)_length, DontNeed);
            return true;
        }
        catch (ObjectDisposedException) { return false; }
        finally
        {
            if (isOpen) handle.DangerousRelease();
        }
    }

    /// <param name="sum">The checksum of the bytes before these, which are a multiple of eight.</param>
    private static uint ChecksumOf(ReadOnlySpan<byte> bytes, uint sum = uint.MaxValue)
    {
        var words = MemoryMarshal.Cast<byte, ulong>(bytes);
        foreach (var word in words) sum = BitOperations.Crc32C(sum, word);
        foreach (var rest in bytes[(words.Length * sizeof(ulong))..]) sum = BitOperations.Crc32C(sum, rest);
        return sum;
    }

    [LibraryImport("libc")]
    private static partial int madvise(nint start, nuint length, int advice);
}
