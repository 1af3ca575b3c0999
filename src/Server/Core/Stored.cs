using QV.Wire;

namespace QV.Server;

/// <summary>Records as the database keeps them.</summary>
internal static class Stored
{
    public static byte[] Write(Record record)
    {
        using var protocol = new TTinyProtocol();
        record.Write(protocol);
        return protocol.Written.ToArray();
    }

    /// <returns>The same record, with the stored fields filled in.</returns>
    public static T Read<T>(byte[] bytes, T into) where T : Record
    {
        into.Read(new TTinyProtocol(bytes));
        return into;
    }
}
