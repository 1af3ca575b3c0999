using System.Globalization;
using QV.Wire;

namespace QV;

/// <summary>An event with everything that the collector wants to know about its origin.</summary>
/// <param name="Schema">The schema of the record, which is also the name of its collection at the collector.</param>
/// <param name="Key">What the event belongs to: a player, a launch or a match of a guild war.</param>
/// <param name="Time">In seconds since 1970, on the server's clock.</param>
internal sealed record TallixEvent(Record Record, string Schema, string Key, int Sequence, double Time, int ConfigVersion,
    string? AdvertisingId, TallixClient Client)
{
    /// <summary>Longer texts are cut, since the collector refuses large files. In characters.</summary>
    private const int LongestText = 4000;

    /// <summary>Writes one flat JSON object: first the members of the record, then the dimensions of the client.</summary>
    public byte[] Write()
    {
        using var members = new EventProtocol();
        Record.Write(members);
        using var dimensions = new EventProtocol();
        dimensions.WriteStructBegin("");
        Put("cd01", ConfigVersion.ToString(CultureInfo.InvariantCulture));
        Put("v", "1");
        Put("sv", "1.0");
        Put("av", Client.Version);
        Put("aid", Schema);
        Put("uid", Key);
        Put("did", Client.Device);
        Put("cts", Time.ToString("G15", CultureInfo.InvariantCulture));
        Put("dos", Client.System);
        Put("dov", Client.SystemVersion);
        Put("dma", Client.Make);
        Put("dmo", Client.Model);
        Put("adi", AdvertisingId);
        dimensions.WriteFieldBegin("seq", TType.I32, 0);
        dimensions.WriteI32(Sequence);
        dimensions.WriteFieldStop();
        dimensions.WriteStructEnd();
        return [.. members.Written[..^1], (byte)',', .. dimensions.Written[1..]];

        void Put(string name, string? value)
        {
            if (value is null) return;
            dimensions.WriteFieldBegin(name, TType.String, 0);
            dimensions.WriteString(value);
        }
    }

    private sealed class EventProtocol : TSimpleJSONCompactProtocol
    {
        public override void WriteString(string value) => base.WriteString(value.Length <= LongestText ? value : value[..LongestText]);
    }
}
