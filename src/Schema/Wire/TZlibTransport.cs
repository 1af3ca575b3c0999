using System.IO.Compression;

namespace QV.Wire;

/// <summary>Raw DEFLATE without header or checksum, whatever the name suggests: the shell of every tiny body.</summary>
public static class TZlibTransport
{
    public static byte[] Deflate(ReadOnlySpan<byte> bytes)
    {
        var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Optimal)) deflate.Write(bytes);
        return packed.ToArray();
    }

    /// <param name="limit">More than this is taken for an attack.</param>
    public static byte[] Inflate(byte[] packed, int limit = 256 << 20)
    {
        var bytes = new MemoryStream(packed.Length * 4);
        using var inflate = new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress);
        var piece = new byte[81920];
        try
        {
            for (int count; (count = inflate.Read(piece)) > 0;)
            {
                if (bytes.Length + count > limit) throw new TProtocolException(TProtocolException.Kind.SizeLimit, $"the body unpacks to more than {limit} bytes");
                bytes.Write(piece, 0, count);
            }
        }
        catch (InvalidDataException error)
        {
            throw new TProtocolException(TProtocolException.Kind.InvalidData, "the body is no DEFLATE stream", error);
        }
        return bytes.ToArray();
    }
}
