using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.InteropServices;
using QV.Wire;

namespace QV.Server;

/// <summary>
/// Records as the database keeps them, with a checksum at the end. It also covers the owner and the kind, so that a record
/// under a damaged key is noticed. The columns with such records are listed in <see cref="DatabaseRepair"/>.
/// </summary>
internal static class Stored
{
    private const int ChecksumSize = sizeof(uint);

    /// <param name="owner">The id of the player or thing that the record belongs to.</param>
    /// <param name="kind">Tells the records of one owner apart.</param>
    public static byte[] Write(Record record, string owner, string kind)
    {
        using var protocol = new TTinyProtocol();
        record.Write(protocol);
        return AddChecksum(protocol.Written, owner, kind);
    }

    public static byte[] AddChecksum(ReadOnlySpan<byte> value, string owner, string kind)
    {
        var stored = new byte[value.Length + ChecksumSize];
        value.CopyTo(stored);
        BinaryPrimitives.WriteUInt32LittleEndian(stored.AsSpan(value.Length), Checksum(value, owner, kind));
        return stored;
    }

    /// <summary>Returns the bytes of a column. If damage has changed its type, returns no bytes, which count as damaged.</summary>
    public static byte[] BytesOf(object column) => column as byte[] ?? [];

    /// <returns>The same record, with the stored fields filled in.</returns>
    /// <exception cref="DamagedRecordException">The stored bytes have changed since they were written.</exception>
    /// <exception cref="TProtocolException">This release can't read them.</exception>
    public static T Read<T>(byte[] stored, string owner, string kind, T into) where T : Record =>
        IsIntact(stored, owner, kind) ? Read(stored, into) : throw new DamagedRecordException($"{kind} of {owner} is damaged");

    /// <summary>Databases of earlier versions have no checksums. Their records only have to be complete.</summary>
    public static bool IsIntact(byte[] stored, string owner, string kind)
    {
        var length = stored.Length - ChecksumSize;
        return length > 0 && BinaryPrimitives.ReadUInt32LittleEndian(stored.AsSpan(length)) == Checksum(stored.AsSpan(0, length), owner, kind)
            || IsComplete(stored);
    }

    /// <summary>Whether the bytes are one record, and nothing else.</summary>
    public static bool IsComplete(byte[] value)
    {
        var protocol = new TTinyProtocol(value);
        try
        {
            protocol.Skip(TType.Struct);
            return protocol.Left == 0;
        }
        catch (TProtocolException) { return false; }
    }

    /// <summary>Writes a record without a checksum, for example to send it.</summary>
    public static byte[] Write(Record record)
    {
        using var protocol = new TTinyProtocol();
        record.Write(protocol);
        return protocol.Written.ToArray();
    }

    /// <summary>Records of earlier versions may lack fields that are required now. These get empty values.</summary>
    /// <returns>The same record, with the fields of the bytes filled in.</returns>
    public static T Read<T>(byte[] bytes, T into) where T : Record
    {
        into.Read(new TTinyProtocol(bytes) { FillsMissingFields = true });
        return into;
    }

    private static uint Checksum(ReadOnlySpan<byte> value, string owner, string kind) =>
        Add(value, Add(MemoryMarshal.AsBytes(kind.AsSpan()), Add(MemoryMarshal.AsBytes(owner.AsSpan()), uint.MaxValue)));

    private static uint Add(ReadOnlySpan<byte> bytes, uint sum)
    {
        for (; bytes.Length >= sizeof(ulong); bytes = bytes[sizeof(ulong)..]) sum = BitOperations.Crc32C(sum, BinaryPrimitives.ReadUInt64LittleEndian(bytes));
        foreach (var value in bytes) sum = BitOperations.Crc32C(sum, value);
        return sum;
    }
}
