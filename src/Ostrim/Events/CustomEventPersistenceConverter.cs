namespace Quorvik.Ostrim;

/// <summary>Also stores whether the event's time is on the server's clock.</summary>
internal sealed class CustomEventPersistenceConverter : IJsonConverter
{
    private const string Data = "data", HasServerTimeOffset = "sto";

    public void ConvertToJson(TextWriter writer, object value, JsonSerializer serializer)
    {
        var customEvent = (CustomEvent)value;
        serializer.Write(writer, new Dictionary<string, object?> { [Data] = customEvent.Data, [HasServerTimeOffset] = customEvent.HasServerTimeOffset });
    }

    public object ConvertToObject(Dictionary<string, object?> dictionary, JsonSerializer serializer) =>
        dictionary.GetValueOrDefault(Data) is Dictionary<string, object?> data
            ? new CustomEvent(data) { HasServerTimeOffset = dictionary.GetValueOrDefault(HasServerTimeOffset) is true }
            : throw new ParserException("the event has no data");

    public bool CanConvert(Type type) => type.IsAssignableTo(typeof(CustomEvent));
}
