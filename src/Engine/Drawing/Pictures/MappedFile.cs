using System.IO.MemoryMappedFiles;
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>A cached file that is mapped into memory. It ends with a checksum.</summary>
internal sealed unsafe class MappedFile : IDisposable
{
    private readonly MemoryMappedViewAccessor _view;
    private readonly byte* _start;
    private readonly int _length;

    public ReadOnlySpan<byte> Bytes => new(_start, _length);

    private MappedFile(MemoryMappedViewAccessor view, int length)
    {
        (_view, _length) = (view, length);
        _view.SafeMemoryMappedViewHandle.AcquirePointer(ref _start);
        _start += _view.PointerOffset;
    }

    /// <returns>Null if the file is damaged.</returns>
    public static MappedFile? TryOpen(string path, int length)
    {
        if (new FileInfo(path).Length != length + sizeof(uint)) return null;
        // The view stays valid without the file, which would otherwise count as open.
        using var file = MemoryMappedFile.CreateFromFile(path, FileMode.Open, mapName: null, capacity: 0, MemoryMappedFileAccess.Read);
        var mapped = new MappedFile(file.CreateViewAccessor(0, length + sizeof(uint), MemoryMappedFileAccess.Read), length);
        if (MemoryMarshal.Read<uint>(new ReadOnlySpan<byte>(mapped._start + length, sizeof(uint))) == ChecksumOf(mapped.Bytes)) return mapped;
        mapped.Dispose();
        return null;
    }

    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        using var file = File.Create(path);
        file.Write(bytes);
        file.Write(BitConverter.GetBytes(ChecksumOf(bytes)));
    }

    /// <summary>Returns an image with the file's pixels, which takes over this object.</summary>
    public SKImage ToImage(SKImageInfo size)
    {
        using var pixels = new SKPixmap(size, (nint)_start);
        return SKImage.FromPixels(pixels, static (_, file) => ((MappedFile)file).Dispose(), this);
    }

    public void Dispose()
    {
        _view.SafeMemoryMappedViewHandle.ReleasePointer();
        _view.Dispose();
    }

    private static uint ChecksumOf(ReadOnlySpan<byte> bytes)
    {
        var sum = uint.MaxValue;
        var words = MemoryMarshal.Cast<byte, ulong>(bytes);
        foreach (var word in words) sum = BitOperations.Crc32C(sum, word);
        foreach (var rest in bytes[(words.Length * sizeof(ulong))..]) sum = BitOperations.Crc32C(sum, rest);
        return sum;
    }
}
