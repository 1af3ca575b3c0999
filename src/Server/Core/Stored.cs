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

    /// <summary>Records of earlier versions may lack fields that are required now. These get empty values.</summary>
    /// <returns>The same record, with the stored fields filled in.</returns>
    public static T Read<T>(byte[] bytes, T into) where T : Record
    {
        into.Read(new TTinyProtocol(bytes) { FillsMissingFields = true });
        return into;
    }
}
