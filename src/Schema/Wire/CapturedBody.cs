namespace QV.Wire;

/// <summary>
/// Identifies the content of a captured request, response or file: its protocol, and the records in it. The data
/// doesn't contain this information; the right interpretation is the one that reads all bytes without missing fields.
/// </summary>
public static class CapturedBody
{
    /// <param name="Others">Other records that match as well, since they have fields with the same ids and types.</param>
    public sealed record Part(Record Record, IReadOnlyList<RecordShape> Others);

    /// <param name="expected">The expected records, if known.</param>
    public static IReadOnlyList<Part> Read(byte[] body, params IReadOnlyList<RecordShape> expected)
    {
        TProtocolException? firstError = null;
        foreach (var (unpack, open) in Forms(body))
        {
            try { return Split(unpack(body), open, expected); }
            catch (TProtocolException error) { firstError ??= error; }
        }
        throw firstError!;
    }

    private static (Func<byte[], byte[]> Unpack, Func<byte[], TProtocol> Open)[] Forms(byte[] body) => body is [(byte)'{', ..]
        ? [(whole => whole, bytes => new TJSONProtocol(bytes))]
        : [(packed => TZlibTransport.Inflate(packed), bytes => new TTinyProtocol(bytes)), (whole => whole, bytes => new TTinyProtocol(bytes)),
            (whole => whole, bytes => new TCompactProtocol(bytes))];

    private static List<Part> Split(byte[] bytes, Func<byte[], TProtocol> open, IReadOnlyList<RecordShape> expected)
    {
        var parts = new List<Part>();
        do
        {
            IReadOnlyList<RecordShape> shapes = parts.Count < expected.Count ? [expected[parts.Count]] : Guess(open(bytes), isFirst: parts.Count == 0);
            var protocol = open(bytes);
            parts.Add(new(protocol.ReadRecord(shapes[0].Make()), [.. shapes.Skip(1)]));
            bytes = bytes[^protocol.Left..];
        }
        while (bytes.Length > 0);
        return parts;
    }

    /// <summary>
    /// Returns the records that have all fields found in the data and no other required fields, those with the fewest
    /// fields first.
    /// </summary>
    private static RecordShape[] Guess(TProtocol protocol, bool isFirst)
    {
        var found = new HashSet<(int, TType)>();
        protocol.ReadStructBegin();
        for (TType type; (type = protocol.ReadFieldBegin(out var id)) != TType.Stop; protocol.ReadFieldEnd())
        {
            found.Add((id, type));
            protocol.Skip(type);
        }
        // Responses are followed by a profile update.
        var fitting = Records.All.Where(shape => Fits(shape, found)).OrderBy(shape => isFirst || shape.Name != "QV.Profile.Player")
            .ThenBy(shape => shape.Fields.Count);
        return fitting.ToArray() is { Length: > 0 } shapes ? shapes : throw new TProtocolException(TProtocolException.Kind.InvalidData,
            $"no record has the fields {string.Join(", ", found.Select(field => $"{field.Item1} ({field.Item2})"))}");
    }

    private static bool Fits(RecordShape shape, HashSet<(int, TType)> found)
    {
        var fields = shape.Fields.Select(field => (field.Id, field.Kind)).ToHashSet();
        return found.IsSubsetOf(fields) && shape.Fields.All(field => !field.Required || found.Contains((field.Id, field.Kind)));
    }
}
