using System.Buffers;
using System.IO.Compression;

namespace QV.Wire;

/// <summary>Compresses and decompresses messages. Despite its name, it uses raw DEFLATE without header or checksum.</summary>
public static class TZlibTransport
{
    private const int PieceSize = 64 << 10;

    public static byte[] Deflate(ReadOnlySpan<byte> bytes)
    {
        var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Optimal)) deflate.Write(bytes);
        return packed.ToArray();
    }

    /// <param name="limit">The maximum size of the result, as a protection against decompression bombs.</param>
    public static byte[] Inflate(byte[] packed, int limit = 256 << 20)
    {
        using var inflate = new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress);
        // Collects pooled buffers, so that a large message only allocates its final array.
        var pieces = new List<(byte[] Bytes, int Count)>();
        var total = 0;
        try
        {
            for (var isMore = true; isMore;)
            {
                var piece = ArrayPool<byte>.Shared.Rent(PieceSize);
                var count = inflate.ReadAtLeast(piece, piece.Length, throwOnEndOfStream: false);
                isMore = count == piece.Length;
                pieces.Add((piece, count));
                total += count;
                if (total > limit) throw new TProtocolException(TProtocolException.Kind.SizeLimit, $"the body unpacks to more than {limit} bytes");
            }
            var bytes = GC.AllocateUninitializedArray<byte>(total);
            var at = 0;
            foreach (var (piece, count) in pieces)
            {
                piece.AsSpan(0, count).CopyTo(bytes.AsSpan(at));
                at += count;
            }
            return bytes;
        }
        catch (InvalidDataException error)
        {
            throw new TProtocolException(TProtocolException.Kind.InvalidData, "the body is not a DEFLATE stream", error);
        }
        finally
        {
            foreach (var (piece, _) in pieces) ArrayPool<byte>.Shared.Return(piece);
        }
    }
}
